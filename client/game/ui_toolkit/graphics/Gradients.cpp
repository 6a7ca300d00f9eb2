#include "client/game/ui_toolkit/graphics/Gradients.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {
namespace {

Colour32 Tinted(Colour32 tint, Colour by) {
  return Colour{float(tint.r), float(tint.g), float(tint.b), float(tint.a)} * (1.0f / 255) * by;
}

Colour LerpColours(Colour from, Colour to, float fraction) {
  const Colour a = from * (1 - fraction), b = to * fraction;
  return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
}

}  // namespace

void GradientEffect::ModifyMesh(QuadList& quads, const Rect& rect) {
  if (rect.IsEmpty()) return;
  constexpr Vec2 OnQuad[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  const Vec2 size = rect.Size();
  size_t count = 0;
  ForEachVertex(quads, [&](QuadVertex& vertex) {
    const Vec2 from = vertex.m_position - rect.m_min;
    const Colour colour = m_span == Span::Element ? ColourAt({from.x / size.x, from.y / size.y}, size)
                                                  : ColourAt(OnQuad[count++ % 4], {1, 1});
    vertex.m_tint = Tinted(vertex.m_tint, colour);
  });
}

Colour UIGradient::ColourAt(Vec2 position, Vec2 size) const {
  Vec2 direction{Sin(m_angle * RadiansPerDegree), Cos(m_angle * RadiansPerDegree)};
  if (!m_ignoreRatio) direction = Vec2{direction.x, direction.y * size.y / size.x}.Normalized();
  return Lerp(m_color2, m_color1, 0.5f + Dot(direction, position - Vec2{0.5f, 0.5f}));
}

void UIGradient::Describe(Schema<UIGradient>& s) {
  s.Fields<&UIGradient::m_angle, &UIGradient::m_color1, &UIGradient::m_color2, &UIGradient::m_ignoreRatio>();
}

Colour UICornersGradient::ColourAt(Vec2 position, Vec2) const {
  return LerpColours(LerpColours(m_bottomLeftColor, m_bottomRightColor, position.x),
                     LerpColours(m_topLeftColor, m_topRightColor, position.x), position.y);
}

void UICornersGradient::Describe(Schema<UICornersGradient>& s) {
  using Self = UICornersGradient;
  s.Fields<&Self::m_bottomLeftColor, &Self::m_bottomRightColor, &Self::m_topLeftColor, &Self::m_topRightColor>();
}

void UIMultiGradient::FindRows() {
  m_rows.clear();
  for (const auto& key : m_colorGradient.m_colours) m_rows.push_back(key.m_time);
  for (const auto& key : m_colorGradient.m_alphas) m_rows.push_back(key.m_time);
  std::ranges::sort(m_rows);
  if (m_rows.empty() || m_rows.back() < 1) m_rows.push_back(1);
}

void UIMultiGradient::ModifyMesh(QuadList& quads, const Rect& rect) {
  if (quads.m_pieces.empty()) return;
  Texture* texture = quads.m_pieces.front().m_texture;
  const Rect onTexture{quads.m_pieces.front().m_quad[0].m_uv, quads.m_pieces.back().m_quad[2].m_uv};
  const auto vertex = [&](float x, float y) { return QuadVertex{rect.At({x, y}), {x, y}, m_colorGradient.At(y)}; };

  FindRows();
  quads.m_pieces.clear();
  for (size_t i = 1; i < m_rows.size(); ++i) {
    const float below = m_rows[i - 1], above = m_rows[i];
    quads.m_pieces.push_back({{vertex(0, below), vertex(1, below), vertex(1, above), vertex(0, above)}, texture});
  }
  UIRotate::Rotate(quads, rect, m_rotateBy, true);
  ForEachVertex(quads, [&](QuadVertex& each) { each.m_uv = onTexture.At(each.m_uv); });
}

void UIMultiGradient::Describe(Schema<UIMultiGradient>& s) {
  s.Fields<&UIMultiGradient::m_colorGradient, &UIMultiGradient::m_rotateBy>();
}

void UITextAnimWave::EachFrame() { m_position -= m_speed * GetWorld().GetTime().Delta(); }

void UITextAnimWave::ModifyMesh(QuadList& quads, const Rect&) {
  if (m_length == 0 || m_spacing == 0) return;
  ForEachVertex(quads, [&](QuadVertex& vertex) {
    const float angle = Min(float(std::fmod(std::abs(m_position + vertex.m_position.x / m_length), m_spacing)), 2 * Pi);
    vertex.m_position.y += (1 - Cos(angle)) * m_height;
    if (m_setColor) vertex.m_tint = m_colorGradient.At(angle / (2 * Pi));
  });
}

void UITextAnimWave::Describe(Schema<UITextAnimWave>& s) {
  using Self = UITextAnimWave;
  s.Fields<&Self::m_height, &Self::m_speed, &Self::m_length, &Self::m_spacing, &Self::m_setColor,
           &Self::m_colorGradient>();
}

}  // namespace Velk::Corvale::Orvix
