#pragma once
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/layout/Arrangement.h"

namespace Engine {

/// A sprite or a whole texture, stretched over its element. Without either it is a plain box of its tint.
class Image : public Graphic, public IPreferredSize {
public:
  Ref<Sprite> m_sprite;
  Ref<Texture> m_texture;
  bool m_keepProportions = false;

  /// The part that is shown, as for bars and cooldowns, and from where it grows.
  float m_fill = 1;
  enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clock };  // Clock: round, clockwise from the top
  FillFrom m_fillFrom = FillFrom::Left;

  void Draw(const Rect& rect, QuadList& quads) override;
  /// As in the file.
  float PreferredWidth() override { return OnTexture().Size().x; }
  float PreferredHeight(float width) override;
  static void Describe(Schema<Image>&);

private:
  Texture* Shown() const { return m_sprite ? m_sprite->m_texture.Get() : m_texture.Get(); }
  Area OnTexture() const;
  void DrawWithBorders(const Area& at, Colour32 tint, QuadList& quads) const;
  void DrawClock(const Area& at, Colour32 tint, QuadList& quads) const;
};

}  // namespace Engine
