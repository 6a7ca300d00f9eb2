#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/layout/Arrangement.h"

namespace Engine {

/// Draws a sprite or a whole texture, stretched to its element. If both are null, draws a plain box in the colour of
/// its tint.
class Image : public Graphic, public IPreferredSize {
public:
  Ref<Sprite> m_sprite;
  Ref<Texture> m_texture;
  bool m_keepProportions = false;

  /// Fraction of the picture that is shown, from 0 to 1, and the side at which it begins. For progress bars and
  /// cooldowns.
  float m_fill = 1;
  enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Radial };  // Radial: clockwise from the top
  FillFrom m_fillFrom = FillFrom::Left;

  void Draw(const RectTransform& transform, QuadList& quads) override;
  /// The preferred size is that of the sprite or texture in pixels. With m_keepProportions, the height depends on the
  /// width.
  float PreferredWidth() override { return TextureRect().Size().x; }
  float PreferredHeight(float width) override;
  static void Describe(Schema<Image>&);

private:
  Texture* Shown() const { return m_sprite ? m_sprite->m_texture.Get() : m_texture.Get(); }
  Rect TextureRect() const;
  void DrawWithBorders(const Rect& target, Colour32 tint, QuadList& quads) const;
  void DrawRadial(const Rect& target, Colour32 tint, QuadList& quads) const;
};

}  // namespace Engine
