#include "engine/canvas/drawing/Image.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/render/Texture.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

/// Returns the largest rectangle with these proportions that fits into `rect`, centred.
Rect Fitting(const Rect& rect, Vec2 proportions) {
  if (!(proportions.x > 0 && proportions.y > 0)) return rect;
  const Vec2 size = proportions * Min(rect.Size().x / proportions.x, rect.Size().y / proportions.y);
  return {rect.Centre() - size / 2, rect.Centre() + size / 2};
}

/// Converts a position in the picture, from 0 to 1 with y up, to texture coordinates, whose rows go down.
Vec2 UvAt(const Rect& textureRect, Vec2 position) { return textureRect.At({position.x, 1 - position.y}); }

}  // namespace

Rect Image::TextureRect() const {
  if (m_sprite) return m_sprite->TextureRect();
  return {{}, m_texture ? Vec2{float(m_texture->Width()), float(m_texture->Height())} : Vec2()};
}

float Image::PreferredHeight(float width) {
  const Vec2 size = TextureRect().Size();
  return m_keepProportions && size.x > 0 ? size.y * width / size.x : size.y;
}

void Image::Draw(const RectTransform& transform, QuadList& quads) {
  const Colour32 tint = m_tint * Shade();
  const Rect source = TextureRect();
  const Rect target = m_keepProportions ? Fitting(transform.LocalRect(), source.Size()) : transform.LocalRect();
  const float fill = Clamp01(m_fill);
  if (fill == 0) return;
  if (fill == 1 && m_sprite && m_sprite->m_borders.SquaredLength() > 0) return DrawWithBorders(target, tint, quads);
  if (fill < 1 && m_fillFrom == FillFrom::Radial) return DrawRadial(target, tint, quads);
  Vec2 from{0, 0}, to{1, 1};
  if (m_fillFrom == FillFrom::Left) to.x = fill;
  if (m_fillFrom == FillFrom::Right) from.x = 1 - fill;
  if (m_fillFrom == FillFrom::Bottom) to.y = fill;
  if (m_fillFrom == FillFrom::Top) from.y = 1 - fill;
  const Vec2 lower = UvAt(source, from), upper = UvAt(source, to);
  quads.Add({target.At(from), target.At(to)}, tint, Shown(), {{lower.x, upper.y}, {upper.x, lower.y}});
}

/// Draws a nine-slice: nine parts, of which the corners keep their size.
void Image::DrawWithBorders(const Rect& target, Colour32 tint, QuadList& quads) const {
  const Rect source = TextureRect();
  const Vec4 borders = m_sprite->m_borders;
  const Vec2 size = target.Size();
  const float shrink =
      Min(1, Min(size.x / Max(borders.x + borders.z, 1e-3f), size.y / Max(borders.y + borders.w, 1e-3f)));
  const Vec4 drawn = borders * shrink;
  const float x[] = {target.m_min.x, target.m_min.x + drawn.x, target.m_max.x - drawn.z, target.m_max.x};
  const float y[] = {target.m_min.y, target.m_min.y + drawn.y, target.m_max.y - drawn.w, target.m_max.y};
  const float u[] = {source.m_min.x, source.m_min.x + borders.x, source.m_max.x - borders.z, source.m_max.x};
  const float v[] = {source.m_max.y, source.m_max.y - borders.y, source.m_min.y + borders.w, source.m_min.y};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{{x[column], y[row]}, {x[column + 1], y[row + 1]}};
      if (part.IsEmpty()) continue;
      quads.Add(part, tint, Shown(), {{u[column], v[row + 1]}, {u[column + 1], v[row]}});
    }
  }
}

/// Draws the clockwise fill in slices of up to two eighths of a turn, from the centre to the edge.
void Image::DrawRadial(const Rect& target, Colour32 tint, QuadList& quads) const {
  const Rect source = TextureRect();
  // Returns where the clock's hand meets the edge after this many eighths of a turn, as a fraction of the rectangle.
  const auto edge = [](float eighth) {
    const float angle = eighth * Pi / 4, x = Sin(angle), y = Cos(angle);
    return Vec2{0.5f, 0.5f} + Vec2{x, y} / (2 * Max(Abs(x), Abs(y)));
  };
  const auto vertex = [&](Vec2 position) { return QuadVertex{target.At(position), UvAt(source, position), tint}; };
  const float eighths = Clamp01(m_fill) * 8;
  for (float eighth = 0; eighth < eighths; eighth += 2) {
    const float end = Min(eighth + 2, eighths), middle = Min(eighth + 1, eighths);
    quads.m_pieces.push_back(
        {{vertex({0.5f, 0.5f}), vertex(edge(eighth)), vertex(edge(middle)), vertex(edge(end))}, Shown()});
  }
}

void Image::Describe(Schema<Image>& s) {
  s.Fields<&Image::m_sprite, &Image::m_texture, &Image::m_keepProportions, &Image::m_fill, &Image::m_fillFrom>();
}

}  // namespace Engine
