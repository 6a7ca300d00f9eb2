#include "engine/canvas/drawing/Image.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

/// Returns the largest area with these proportions that fits into `area`, centred.
Rect Fitting(const Rect& rect, Vec2 proportions) {
  if (!(proportions.x > 0 && proportions.y > 0)) return rect;
  const Vec2 size = proportions * Min(rect.Size().x / proportions.x, rect.Size().y / proportions.y);
  return {rect.Centre() - size / 2, rect.Centre() + size / 2};
}

/// Converts a position in the picture, from 0 to 1 with y up, to a pixel of the texture, whose rows go down.
Vec2 OnTextureAt(const Rect& on, Vec2 part) { return on.At({part.x, 1 - part.y}); }

}  // namespace

Rect Image::OnTexture() const {
  if (m_sprite) return m_sprite->OnTexture();
  return {{}, m_texture ? Vec2{float(m_texture->Width()), float(m_texture->Height())} : Vec2()};
}

float Image::PreferredHeight(float width) {
  const Vec2 size = OnTexture().Size();
  return m_keepProportions && size.x > 0 ? size.y * width / size.x : size.y;
}

void Image::Draw(const RectTransform& transform, QuadList& quads) {
  const Colour32 tint = m_tint * Shade();
  const Rect on = OnTexture(), at = m_keepProportions ? Fitting(transform.Inside(), on.Size()) : transform.Inside();
  const float fill = Clamp01(m_fill);
  if (fill == 0) return;
  if (fill == 1 && m_sprite && m_sprite->m_borders.SquaredLength() > 0) return DrawWithBorders(at, tint, quads);
  if (fill < 1 && m_fillFrom == FillFrom::Radial) return DrawRadial(at, tint, quads);
  Vec2 from{0, 0}, to{1, 1};
  if (m_fillFrom == FillFrom::Left) to.x = fill;
  if (m_fillFrom == FillFrom::Right) from.x = 1 - fill;
  if (m_fillFrom == FillFrom::Bottom) to.y = fill;
  if (m_fillFrom == FillFrom::Top) from.y = 1 - fill;
  const Vec2 lower = OnTextureAt(on, from), upper = OnTextureAt(on, to);
  quads.Add({at.At(from), at.At(to)}, tint, Shown(), {{lower.x, upper.y}, {upper.x, lower.y}});
}

/// Draws a nine-slice: nine parts, of which the corners keep their size.
void Image::DrawWithBorders(const Rect& at, Colour32 tint, QuadList& quads) const {
  const Rect on = OnTexture();
  const Vec4 borders = m_sprite->m_borders;
  const Vec2 size = at.Size();
  const float squeeze =
      Min(1, Min(size.x / Max(borders.x + borders.z, 1e-3f), size.y / Max(borders.y + borders.w, 1e-3f)));
  const Vec4 drawn = borders * squeeze;
  const float x[] = {at.m_min.x, at.m_min.x + drawn.x, at.m_max.x - drawn.z, at.m_max.x};
  const float y[] = {at.m_min.y, at.m_min.y + drawn.y, at.m_max.y - drawn.w, at.m_max.y};
  const float u[] = {on.m_min.x, on.m_min.x + borders.x, on.m_max.x - borders.z, on.m_max.x};
  const float v[] = {on.m_max.y, on.m_max.y - borders.y, on.m_min.y + borders.w, on.m_min.y};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{{x[column], y[row]}, {x[column + 1], y[row + 1]}};
      if (part.IsEmpty()) continue;
      quads.Add(part, tint, Shown(), {{u[column], v[row + 1]}, {u[column + 1], v[row]}});
    }
  }
}

/// Draws the clockwise fill in slices of up to two eighths of a turn, from the centre to the edge.
void Image::DrawRadial(const Rect& at, Colour32 tint, QuadList& quads) const {
  const Rect on = OnTexture();
  // Returns where the clock's hand meets the edge after this many eighths of a turn, as a fraction of the area.
  const auto edge = [](float eighths) {
    const float angle = eighths * Pi / 4, x = Sin(angle), y = Cos(angle);
    return Vec2{0.5f, 0.5f} + Vec2{x, y} / (2 * Max(Abs(x), Abs(y)));
  };
  const auto corner = [&](Vec2 part) { return QuadVertex{at.At(part), OnTextureAt(on, part), tint}; };
  const float whole = Clamp01(m_fill) * 8;
  for (float eighth = 0; eighth < whole; eighth += 2) {
    const float end = Min(eighth + 2, whole), middle = Min(eighth + 1, whole);
    quads.m_pieces.push_back(
        {{corner({0.5f, 0.5f}), corner(edge(eighth)), corner(edge(middle)), corner(edge(end))}, Shown()});
  }
}

void Image::Describe(Schema<Image>& s) {
  s.Fields<&Image::m_sprite, &Image::m_texture, &Image::m_keepProportions, &Image::m_fill, &Image::m_fillFrom>();
}

}  // namespace Engine
