#pragma once
#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "engine/render/ShaderValues.h"

#include <memory>

namespace Engine {

class DrawQueue;
class Material;

/// Base class of everything that cameras draw. The layer of its node decides which cameras do. A derived class
/// implements Measure and Draw.
class Drawable : public Component {
public:
  Drawable();
  ~Drawable() override;

  /// Returns the bounding box in world space.
  const Bounds& GetBounds() const;

  /// Returns the material of a submesh. If there are fewer materials than submeshes, the remaining ones use the last.
  Ref<Material> GetMaterial(int submesh = 0) const;
  void SetMaterial(Ref<Material> material, int submesh = 0);
  const std::vector<Ref<Material>>& Materials() const { return m_materials; }
  void SetMaterials(std::vector<Ref<Material>> materials) { m_materials = std::move(materials); }
  /// Returns a material that only this object uses, so it can be modified. The first call copies the current material.
  Material& OwnMaterial(int submesh = 0);
  /// Overrides a value of the material for this object. This is cheaper than a material of its own.
  void SetValue(NameId name, const ShaderValue& value) { m_values.Set(name, value); }
  const ShaderValue* FindValue(NameId name) const { return m_values.Find(name); }

  bool m_castsShadow = true;
  /// Range of distances from the camera, in metres, within which the object is shown; m_shownTo 0: no limit. Models at
  /// the same position with adjacent ranges are levels of detail (LOD).
  float m_shownFrom = 0, m_shownTo = 0;

  static void Describe(Schema<Drawable>&);

protected:
  /// Returns the bounding box in world space.
  virtual Bounds Measure() const = 0;
  /// Adds the object to the queue of a view that may see it.
  virtual void Draw(DrawQueue& queue) const = 0;
  const ShaderValues* Overrides() const { return &m_values; }
  /// Call this if the size changes while the node doesn't move.
  void InvalidateBounds() { m_isMeasured = false; }

  void WhenEnabled() override;
  void WhenMoved() override { m_isMeasured = false; }
  void WhenDisabled() override;

private:
  friend class Renderer;
  bool IsShownAt(float distance) const { return distance >= m_shownFrom && (m_shownTo <= 0 || distance < m_shownTo); }

  std::vector<Ref<Material>> m_materials;
  std::vector<std::unique_ptr<Material>> m_ownMaterials;
  ShaderValues m_values;
  mutable Bounds m_bounds;
  mutable bool m_isMeasured = false;
  size_t m_index = 0;  // index in the renderer's list
};

}  // namespace Engine
