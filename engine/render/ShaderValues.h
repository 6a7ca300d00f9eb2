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

/// Types of values that a shader can get by name. Colours are in sRGB; the engine's shaders convert them to linear
/// light.
using ShaderValue =
    std::variant<float, int32_t, Vec2, Vec3, Vec4, Colour, Mat4, Ref<Texture>, Ref<GpuBuffer>, std::vector<Vec4>>;

/// A set of named values for shaders.
class ShaderValues {
public:
  void Set(NameId name, const ShaderValue& value);
  void Clear() { m_values.clear(); }
  bool IsEmpty() const { return m_values.empty(); }
  /// Returns null if the value isn't set.
  const ShaderValue* Find(NameId name) const;

private:
  std::vector<std::pair<NameId, ShaderValue>> m_values;
};

}  // namespace Engine
