// The basic shapes of the screens.
#include <functional>
#include "engine/text/Format.h"
#include "generator/common/Output.h"

namespace Generator {
namespace {

/// Returns how far a point is outside of an arrowhead that points up, in pixels of a cell.
float DistanceToArrowhead(Vec2 p) {
  p.x = Abs(p.x);
  constexpr Vec2 Tip{0, 24}, Corner{19, -23}, Notch{0, -15};
  const auto toEdge = [p](Vec2 from, Vec2 to) {
    const Vec2 segment = to - from;
    return Distance(p, from + segment * Clamp01(Dot(p - from, segment) / segment.SquaredLength()));
  };
  const auto isLeftOf = [p](Vec2 from, Vec2 to) {
    return (to.x - from.x) * (p.y - from.y) > (to.y - from.y) * (p.x - from.x);
  };
  const float distance = Min(toEdge(Tip, Corner), toEdge(Corner, Notch));
  return isLeftOf(Corner, Tip) && isLeftOf(Notch, Corner) ? -distance : distance;
}

/// Writes white shapes to one texture: boxes that can be stretched, and signs.
void WriteSprites(Output& out) {
  constexpr int cell = 64, across = 4;
  constexpr float radius = 12;
  // These functions return how far a point is outside of the shape. (0, 0) is the middle of a cell, and y points up.
  const auto box = [](Vec2 p) {
    const Vec2 beyond = Vec2{Abs(p.x), Abs(p.y)} - Vec2{31, 31} + Vec2{radius, radius};
    return Max(beyond, {}).Length() + Min(Max(beyond.x, beyond.y), 0) - radius;
  };
  const auto line = [](Vec2 p, Vec2 from, Vec2 to) {
    const Vec2 segment = to - from;
    return Distance(p, from + segment * Clamp01(Dot(p - from, segment) / segment.SquaredLength()));
  };
  struct Shape {
    const char* m_name;
    std::function<float(Vec2)> m_distance;
    int m_borders = 0;
    float m_edge = 0;  // width of the dark outline, which stays dark when the shape is tinted
  };
  const Shape shapes[] = {
      {"box", box, 16},
      {"frame", [&](Vec2 p) { return Abs(box(p) + 2) - 1.5f; }, 16},
      {"disc", [](Vec2 p) { return p.Length() - 31; }},
      {"ring", [](Vec2 p) { return Abs(p.Length() - 29) - 2; }},
      {"tick",
       [&](Vec2 p) {
         return Min(line(p, {-20, 0}, {-6, -15}), line(p, {-6, -15}, {20, 16})) - 5;
       }},
      {"arrow",
       [&](Vec2 p) {
         return Min(line(p, {-18, 9}, {0, -9}), line(p, {0, -9}, {18, 9})) - 4;
       }},
      {"arrowhead", DistanceToArrowhead, 0, 7},
  };
  out.WriteTexture(
      "interface", cell * across,
      [&](int x, int y) {
        const int row = (cell * across - 1 - y) / cell, index = row * across + x / cell;
        if (size_t(index) >= std::size(shapes)) return Colour::White.WithAlpha(0);
        const Vec2 p{float(x % cell) + 0.5f - cell / 2, float(y % cell) + 0.5f - cell / 2};
        const float distance = shapes[index].m_distance(p), edge = shapes[index].m_edge;
        const Colour colour = edge > 0 ? Lerp(Colour::Black, Colour::White, Clamp01(0.5f - distance)) : Colour::White;
        return colour.WithAlpha(Clamp01(0.5f - distance + edge));
      },
      ", \"filter\": \"Bilinear\"");
  for (int i = 0; i < int(std::size(shapes)); ++i) {
    const auto& [name, distance, borders, edge] = shapes[i];
    out.Write(std::string("Sprites/") + name + ".json",
              Format("{{ \"type\": \"Sprite\", \"texture\": \"Textures/interface\", \"corner\": [{0}, {1}], "
                     "\"size\": [{2}, {2}], \"borders\": [{3}, {3}, {3}, {3}] }}\n",
                     i % across * cell, i / across * cell, cell, borders));
  }
}

}  // namespace

void Generate(Output& out) { WriteSprites(out); }

}  // namespace Generator
