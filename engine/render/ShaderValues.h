#pragma once
#include "engine/data/NameId.h"
#include "engine/math/Colour.h"
#include "engine/math/Mat4.h"
#include "engine/math/Vec2.h"
#include "engine/object/Object.h"

#include <variant>
#include <vector>

namespace Engine {

class GpuBuffer;
class Texture;

/// What a shader can be given by name. Colours are as in a picture; the engine's shaders turn them into light.
using ShaderValue =
    std::variant<float, int32_t, Vec2, Vec3, Vec4, Colour, Mat4, Ref<Texture>, Ref<GpuBuffer>, std::vector<Vec4>>;

/// A few named values.
class ShaderValues {
public:
  void Set(NameId name, const ShaderValue& value);
  void Remove(NameId name);
  void Clear() { m_values.clear(); }
  bool IsEmpty() const { return m_values.empty(); }
  /// None when it wasn't set.
  const ShaderValue* Find(NameId name) const;

private:
  std::vector<std::pair<NameId, ShaderValue>> m_values;
};

}  // namespace Engine
