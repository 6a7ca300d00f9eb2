#pragma once
#include "engine/render/Drawable.h"

namespace Engine {

class Sprite;

/// Shows a sprite in the world: upright on its node, facing backwards along it. Its material's picture is the sprite's.
class SpriteModel : public Drawable {
public:
  Ref<Sprite> GetSprite() const { return m_sprite; }
  void SetSprite(Ref<Sprite> sprite);

  static void Describe(Schema<SpriteModel>&);

private:
  void WhenWoken() override { SetSprite(m_sprite); }
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override;
  /// (0, 0) is the lower left corner, (1, 1) the upper right.
  Vec3 PointAt(Vec2 corner) const;

  Ref<Sprite> m_sprite;
  float m_pixelsPerMetre = 100;
};

}  // namespace Engine
