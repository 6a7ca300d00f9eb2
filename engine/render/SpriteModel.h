#pragma once
#include "engine/render/Drawable.h"

namespace Engine {

class Sprite;

/// Shows a sprite in world space. It stands on its node and faces the node's backward direction. The sprite's texture
/// is set as the material's `colourMap`.
class SpriteModel : public Drawable {
public:
  void SetSprite(Ref<Sprite> sprite);

  static void Describe(Schema<SpriteModel>&);

private:
  void WhenWoken() override { SetSprite(m_sprite); }
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override;
  /// Returns a point of the sprite in world space: (0, 0) is its lower left corner, (1, 1) the upper right one.
  Vec3 PointAt(Vec2 corner) const;

  Ref<Sprite> m_sprite;
  float m_pixelsPerMetre = 100;
};

}  // namespace Engine
