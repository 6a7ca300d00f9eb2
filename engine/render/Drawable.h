#pragma once
#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "engine/render/ShaderValues.h"

#include <memory>

namespace Engine {

class DrawQueue;
class Material;

/// Something that cameras can see, on the layer of its node. Derive from it to draw something new: tell where it is,
/// and put it into the queue of each view that may see it.
class Drawable : public Component {
public:
  Drawable();
  ~Drawable() override;

  /// In the world.
  const Bounds& GetBounds() const;

  /// The material of a part. Parts without one take the last in the list.
  Ref<Material> GetMaterial(int part = 0) const;
  void SetMaterial(Ref<Material> material, int part = 0);
  const std::vector<Ref<Material>>& Materials() const { return m_materials; }
  void SetMaterials(std::vector<Ref<Material>> materials) { m_materials = std::move(materials); }
  /// One that is this object's alone, for who wants to change it. At first it is a copy of what it has.
  Material& OwnMaterial(int part = 0);
  /// Goes before the material's value of this name. Cheaper than a material of its own.
  void SetValue(NameId name, const ShaderValue& value) { m_values.Set(name, value); }
  const ShaderValue* FindValue(NameId name) const { return m_values.Find(name); }
  void RemoveValue(NameId name) { m_values.Remove(name); }

  bool m_castsShadow = true;
  /// It is shown from one distance to the other; 0: to the horizon. A detailed and a simple model can share a place.
  float m_shownFrom = 0, m_shownTo = 0;

  static void Describe(Schema<Drawable>&);

protected:
  virtual Bounds Measure() const = 0;
  virtual void Draw(DrawQueue& queue) const = 0;
  const ShaderValues* OwnValues() const { return &m_values; }
  /// For what changes its size without moving.
  void ForgetBounds() { m_isMeasured = false; }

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
  size_t m_place = 0;  // in the renderer's list
};

}  // namespace Engine
