#include "client/game/ui_toolkit/graphics/MeshEffects.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Orvix {
namespace {

bool HasRoom(const Rect& rect) { return Abs(rect.Size().x) >= 1 && Abs(rect.Size().y) >= 1; }

/// Returns the x coordinate of a point after the rectangle was slanted. `slope` is the horizontal shift per unit of
/// height. The slanted shape is then narrowed to the width of the rectangle.
float Skewed(Vec2 point, float slope, const Rect& rect) {
  return (1 - Abs(slope * rect.Size().y / rect.Size().x)) * point.x + slope * point.y;
}

}  // namespace

void MeshEffect::Change(QuadList& quads, const RectTransform& transform) {
  if (IsEnabled()) ModifyMesh(quads, transform.LocalRect());
}

void UISkew::ModifyMesh(QuadList& quads, const Rect& rect) {
  if (!HasRoom(rect)) return;
  const float slope = Tan(m_skewAngle * RadiansPerDegree);
  ForEachVertex(quads, [&](QuadVertex& vertex) { vertex.m_position.x = Skewed(vertex.m_position, slope, rect); });
}

void UISkew::Describe(Schema<UISkew>& s) { s.Fields<&UISkew::m_skewAngle>(); }

void UIDistort::ModifyMesh(QuadList& quads, const Rect& rect) {
  if (!HasRoom(rect)) return;
  const float left = Tan(m_leftAngle * RadiansPerDegree), right = Tan(m_rightAngle * RadiansPerDegree);
  ForEachVertex(quads, [&](QuadVertex& vertex) {
    const float across = (vertex.m_position.x - rect.m_min.x) / rect.Size().x;
    vertex.m_position.x =
        Skewed(vertex.m_position, left, rect) * (1 - across) + Skewed(vertex.m_position, right, rect) * across;
  });
}

void UIDistort::Describe(Schema<UIDistort>& s) { s.Fields<&UIDistort::m_leftAngle, &UIDistort::m_rightAngle>(); }

void UISkewQuad::ModifyMesh(QuadList& quads, const Rect& rect) {
  if (!HasRoom(rect) || quads.m_pieces.size() != 1) return;
  const Vec2 positions[] = {m_bottomLeft, m_bottomRight, m_topRight, m_topLeft};
  for (size_t i = 0; i < 4; ++i) quads.m_pieces[0].m_quad[i].m_position = rect.At(positions[i]);
}

void UISkewQuad::Describe(Schema<UISkewQuad>& s) {
  s.Fields<&UISkewQuad::m_topLeft, &UISkewQuad::m_topRight, &UISkewQuad::m_bottomLeft, &UISkewQuad::m_bottomRight>();
}

void UIRotate::Rotate(QuadList& quads, const Rect& rect, RotateBy rotateBy, bool preserveUV) {
  const int quarters = int(rotateBy);
  if (quarters < 0 || quarters > 3) throw std::out_of_range("there is no such rotation");
  const bool isSideways = quarters % 2 == 1;
  if (isSideways && (rect.m_min.x == 0 || rect.m_min.y == 0)) return;
  const float ratio = isSideways ? rect.m_min.x / rect.m_min.y : 1;
  ForEachVertex(quads, [&](QuadVertex& vertex) {
    for (int i = 0; i < quarters; ++i) {
      vertex.m_position = {vertex.m_position.y * ratio, -vertex.m_position.x / ratio};
      if (preserveUV) vertex.m_uv = {vertex.m_uv.y, 1 - vertex.m_uv.x};
    }
  });
}

void UIRotate::Describe(Schema<UIRotate>& s) { s.Fields<&UIRotate::m_rotateBy>(); }

void UIFlip::ModifyMesh(QuadList& quads, const Rect&) {
  const Vec2 mirror{m_flipX ? -1.0f : 1.0f, m_flipY ? -1.0f : 1.0f};
  ForEachVertex(quads, [&](QuadVertex& vertex) { vertex.m_position = Scale(vertex.m_position, mirror); });
}

void UIFlip::Describe(Schema<UIFlip>& s) { s.Fields<&UIFlip::m_flipX, &UIFlip::m_flipY>(); }

}  // namespace Velk::Corvale::Orvix
