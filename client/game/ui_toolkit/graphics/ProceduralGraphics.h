#pragma once
#include "engine/canvas/drawing/Image.h"
#include "engine/object/Node.h"

namespace Engine {
class Particles;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// An image that draws the triangles of its sprite, if it has any. Their points are stored as fractions of the
/// element's size.
class UIScalableVectorGraphic : public Image {
public:
  void Draw(const RectTransform& transform, QuadList& quads) override;
};

/// Draws a particle effect as part of the canvas, seen along the z axis. The effect isn't visible to cameras.
class UIParticleRenderer : public Graphic {
public:
  Ref<Node> m_particleTemplate;
  float m_scale = 0.5f;  // fraction of the element's width and height that corresponds to one metre

  /// Restarts the effect and removes all existing particles.
  void Reset();
  void Draw(const RectTransform& transform, QuadList& quads) override;
  static void Describe(Schema<UIParticleRenderer>&);

protected:
  void WhenStarted() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void WhenDestroyed() override { Destroy(m_effect); }

private:
  Ref<Node> m_effect;  // placed at the world's origin, so that it doesn't move with the element
  std::vector<Ref<Particles>> m_particleSystem;
};

class UISpinner : public Component {
public:
  Vec3 m_spinSpeed{0, 0, -180};  // in degrees per second
  static void Describe(Schema<UISpinner>&);

protected:
  void EachFrame() override;
};

}  // namespace Velk::Corvale::Orvix
