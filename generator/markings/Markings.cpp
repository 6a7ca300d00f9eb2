// Letters, rings and arrows on the floor of an arena.
#include "engine/geometry/Shapes.h"
#include "generator/common/Noise.h"
#include "generator/common/Output.h"

namespace Generator {
namespace {

/// Writes white shapes on a transparent background, for paint on floors and walls.
void WriteMarkings(Output& out) {
  /// Lines between points, like strokes of a pen. All coordinates are between -1 and 1.
  using Stroke = std::vector<Vec2>;
  const auto distanceTo = [](const Stroke& stroke, Vec2 p) {
    float nearest = 9;
    for (size_t i = 1; i < stroke.size(); ++i) {
      const Vec2 from = stroke[i - 1], segment = stroke[i] - from;
      nearest = Min(nearest, Distance(p, from + segment * Clamp01(Dot(p - from, segment) / segment.SquaredLength())));
    }
    return nearest;
  };
  const auto arc = [](Vec2 centre, float radius, float from, float to) {
    Stroke stroke;
    Shapes::AddArc(stroke, centre, radius, from, to, 24);
    return stroke;
  };
  const auto write = [&](const std::string& name, const std::vector<Stroke>& strokes, float width) {
    out.WriteTexture(
        name, Size,
        [&](int x, int y) {
          const Vec2 p{(float(x) + 0.5f) / Size * 2 - 1, (float(y) + 0.5f) / Size * 2 - 1};
          float nearest = 9;
          for (const Stroke& stroke : strokes) nearest = Min(nearest, distanceTo(stroke, p));
          const float worn = 0.9f + 0.2f * Grain(x, y, 16, 4, 12);
          return Colour::White.WithAlpha(Clamp01((width / 2 - nearest) * Size / 2 + 0.5f) * Clamp01(worn));
        },
        ", \"wrap\": \"Clamp\"");
  };
  const Stroke ring = arc({}, 0.9f, 0, 360);
  write("ring", {ring}, 0.1f);
  write("zone-a", {ring, {{-0.35f, -0.45f}, {0, 0.45f}, {0.35f, -0.45f}}, {{-0.22f, -0.12f}, {0.22f, -0.12f}}}, 0.13f);
  Stroke upper = arc({0.05f, 0.22f}, 0.22f, 90, -90), lower = arc({0.08f, -0.22f}, 0.22f, 90, -90);
  upper.insert(upper.begin(), {-0.25f, 0.44f});
  lower.insert(lower.begin(), {-0.25f, 0});
  lower.insert(lower.end(), {{-0.25f, -0.44f}, {-0.25f, 0.44f}});
  write("zone-b", {ring, upper, lower}, 0.13f);
  write("zone-c", {ring, arc({0.05f, 0}, 0.42f, 50, 310)}, 0.13f);
  write("arrow", {{{-0.5f, -0.2f}, {0, 0.3f}, {0.5f, -0.2f}}}, 0.25f);
  out.WriteTexture("stripes", Size, [&](int x, int y) {
    return Colour::White.WithAlpha(Clamp01(float(Size / 8) - Abs(float((x + y) % (Size / 2) - Size / 4))));
  });
}

/// Writes decals: leaked liquids, and marks where skaters have braked.
void WriteStains(Output& out) {
  constexpr int size = 256;
  const auto write = [&](const char* name, auto opacityAt) {
    out.WriteTexture(
        name, size,
        [&](int x, int y) {
          const Vec2 p = (Vec2{float(x), float(y)} + Vec2::One / 2) * (2.0f / size) - Vec2::One;
          return Colour::White.WithAlpha(Clamp01(opacityAt(p, Grain(2 * x, 2 * y, 4, 5, 21))) *
                                         Clamp01(5 * (1 - p.Length())));
        },
        ", \"wrap\": \"Clamp\"");
  };
  write("stain", [](Vec2 p, float grain) { return Clamp01(6 * (0.6f - p.Length() + 0.7f * grain)) * (0.75f + grain); });
  write("skid", [](Vec2 p, float grain) {
    const float fromArc = Abs(Distance(p, {1.6f, 0}) - 1.65f);
    return Clamp01(2 - 45 * Abs(fromArc - 0.12f)) * (0.6f + 1.5f * grain);
  });
}

}  // namespace

void Generate(Output& out) {
  WriteMarkings(out);
  WriteStains(out);
}

}  // namespace Generator
