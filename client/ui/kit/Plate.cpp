#include "client/ui/kit/Plate.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

/// Draws a shape as nested strips between copies of its outline, each a little further inside. The outermost strip is
/// one pixel wide and fades out, which smooths the edge.
class PlatePainter {
public:
  PlatePainter(const Plate& plate, const Rect& rect, QuadList& quads)
      : m_plate(plate), m_rect(rect), m_quads(quads), m_shade(plate.Shade()) {
    m_halfPixel = 0.5f / Max(std::sqrt(Abs(quads.m_onScreen.Determinant())), 1e-3f);
  }

  /// `box` is the shape before it is slanted.
  void Box(const Rect& box) {
    if (box.IsEmpty()) return;
    const float radius = Min(m_plate.m_corner, HalfOf(box));
    const int steps = radius > 0 ? std::clamp(int(std::sqrt(radius / m_halfPixel)), 2, 16) : 0;
    const int perCorner = steps + 1;
    Strips(4 * perCorner, HalfOf(box), [&](int i, float inset) {
      const int corner = i / perCorner % 4;  // counter-clockwise, starting at the upper right
      const Vec2 side{corner == 0 || corner == 3 ? 1.f : -1.f, corner < 2 ? 1.f : -1.f};
      const float in = steps ? Max(radius, inset) : inset;
      const float angle = (float(corner) + float(i % perCorner) / float(std::max(steps, 1))) * Pi / 2;
      return box.Centre() + Scale(box.Size() / 2 - Vec2{in, in}, side) + Vec2{Cos(angle), Sin(angle)} * (in - inset);
    });
  }

  /// Draws a part of a disc or ring, clockwise from the top. `turns` is 1 for a full circle.
  void Arc(float turns) {
    const int steps = int(64 * turns) + 1;
    Strips(steps, HalfOf(m_rect), [&](int i, float inset) {
      const float angle = 2 * Pi * turns * float(i) / float(steps);
      return m_rect.Centre() + Vec2{Sin(angle), Cos(angle)} * (HalfOf(m_rect) - inset);
    });
  }

private:
  static float HalfOf(const Rect& rect) { return Min(rect.Size().x, rect.Size().y) / 2; }

  /// `pointAt(i, inset)` returns the points 0 to `count` of an outline. `maxInset` is the inset at which the outline
  /// has no area left.
  template <class F> void Strips(int count, float maxInset, F pointAt) {
    const float width = m_plate.m_outline > 0 ? m_plate.m_outline : maxInset + m_halfPixel;
    const float insets[] = {-m_halfPixel, m_halfPixel, Max(width - m_halfPixel, m_halfPixel), width + m_halfPixel};
    const float opacities[] = {0, 1, 1, 0};
    const auto vertex = [&](int i, int ring) {
      return VertexAt(pointAt(i, Min(insets[ring], maxInset)), opacities[ring]);
    };
    for (int ring = 0; ring < (m_plate.m_outline > 0 ? 3 : 2); ++ring) {
      for (int i = 0; i < count; ++i) {
        m_quads.m_pieces.push_back(
            {{vertex(i, ring), vertex(i + 1, ring), vertex(i + 1, ring + 1), vertex(i, ring + 1)}, nullptr});
      }
    }
  }

  QuadVertex VertexAt(Vec2 at, float opacity) const {
    at.x += (at.y - m_rect.Centre().y) * m_plate.m_skew;
    const int axis = m_plate.m_vertical;
    const float along = InverseLerp(m_rect.m_min[axis], m_rect.m_max[axis], at[axis]);
    const Colour tint = Lerp(m_plate.m_tint, m_plate.m_endTint.value_or(m_plate.m_tint), along) * m_shade;
    return {at, {}, tint.WithAlpha(tint.a * opacity)};
  }

  const Plate& m_plate;
  const Rect m_rect;
  QuadList& m_quads;
  const Colour m_shade;
  float m_halfPixel;  // in canvas units
};

Rect FilledPart(const Rect& box, float fill, Image::FillFrom from) {
  using enum Image::FillFrom;
  return {box.At({from == Right ? 1 - fill : 0, from == Top ? 1 - fill : 0}),
          box.At({from == Left ? fill : 1, from == Bottom ? fill : 1})};
}

}  // namespace

float Plate::ShownFill() {
  const double now = GetWorld().GetTime().RealTotal();
  const float step = m_fillSpeed > 0 && m_shownAt >= 0 ? m_fillSpeed * float(now - m_shownAt) : 1;
  m_shownAt = now;
  return m_shownFill += Clamp((m_fill > 0 ? Min(m_fill, 1) : 0) - m_shownFill, -step, step);
}

void Plate::Draw(const RectTransform& transform, QuadList& quads) {
  if (m_sprite) return Image::Draw(transform, quads);
  const float fill = ShownFill();
  if (fill <= 0) return;
  PlatePainter painter(*this, transform.LocalRect(), quads);
  if (m_fillFrom == FillFrom::Radial) return painter.Arc(fill);

  const Vec2 overhang{Abs(m_skew) * transform.Size().y / 2, 0};
  const Rect box{transform.LocalRect().m_min + overhang, transform.LocalRect().m_max - overhang};
  if (m_segments <= 1) return painter.Box(FilledPart(box, fill, m_fillFrom));
  const float pitch = (box.Size().x + m_gap) / float(m_segments);
  const Rect first{box.m_min, {box.m_min.x + pitch - m_gap, box.m_max.y}};
  for (float i = 0; i < Round(fill * float(m_segments)); ++i) painter.Box(first.Moved({i * pitch, 0}));
}

void Plate::Describe(Schema<Plate>& schema) {
  schema.Fields<&Plate::m_skew, &Plate::m_corner, &Plate::m_outline, &Plate::m_endTint, &Plate::m_vertical,
                &Plate::m_segments, &Plate::m_gap, &Plate::m_fillSpeed>();
}

}  // namespace Zanter
