#include "server/WalkMap.h"

#include "engine/physics/CollisionWorld.h"

namespace Zanter::Server {
namespace {

// Metres. Skaters are a little thinner than this, so they don't scrape along the walls.
constexpr float Radius = 0.45f, Height = 1.8f, Step = 0.3f, MostDrop = 1.5f;

bool HasRoom(const CollisionWorld& world, Vec3 ground) {
  std::vector<ColliderId> found;
  world.Overlap(Shape::OfCapsule(Radius, Height), ground + Vec3::Up * (Step + Height / 2), {}, found);
  return found.empty();
}

}  // namespace

WalkMap::WalkMap(const CollisionWorld& world, const Bounds& area)
    : m_corner(area.m_min), m_width(int(area.Size().x)), m_depth(int(area.Size().z)) {
  m_heights.assign(size_t(m_width) * size_t(m_depth), 0);
  for (int square = 0; square < Count(); ++square) {
    Vec3 above = CentreOf(square);
    above.y = area.m_max.y;
    const auto ground = world.CastRay({above, -Vec3::Up}, area.Size().y);
    const bool isFree = ground && HasRoom(world, ground->m_point);
    m_heights[size_t(square)] = isFree ? ground->m_point.y : Blocked;
  }
}

int WalkMap::SquareAt(Vec3 point) const {
  const Vec3 place = point - m_corner;
  const bool isInside = place.x >= 0 && place.z >= 0 && place.x < float(m_width) && place.z < float(m_depth);
  return isInside ? int(place.z) * m_width + int(place.x) : Nowhere;
}

Vec3 WalkMap::CentreOf(int square) const {
  return {m_corner.x + float(square % m_width) + 0.5f, m_heights[size_t(square)],
          m_corner.z + float(square / m_width) + 0.5f};
}

template <class F> void WalkMap::EachNeighbour(int square, F visit) const {
  const int column = square % m_width;
  if (column > 0) visit(square - 1);
  if (column < m_width - 1) visit(square + 1);
  if (square >= m_width) visit(square - m_width);
  if (square + m_width < Count()) visit(square + m_width);
}

bool WalkMap::CanStep(int from, int to) const {
  const float rise = m_heights[size_t(to)] - m_heights[size_t(from)];
  return IsFree(from) && IsFree(to) && rise <= Step && rise >= -MostDrop;
}

/// From the goal outwards, so that one search serves every place.
void WalkMap::FindWays(int goal, Ways& ways) const {
  ways.assign(m_heights.size(), NoWay);
  ways[size_t(goal)] = 0;
  std::vector<int> reached{goal};
  for (size_t i = 0; i < reached.size(); ++i) {
    const int square = reached[i];
    EachNeighbour(square, [&](int neighbour) {
      if (ways[size_t(neighbour)] != NoWay || !CanStep(neighbour, square)) return;
      ways[size_t(neighbour)] = uint16_t(ways[size_t(square)] + 1);
      reached.push_back(neighbour);
    });
  }
}

int WalkMap::Next(int square, const Ways& ways) const {
  int next = square;
  EachNeighbour(square, [&](int neighbour) {
    if (ways[size_t(neighbour)] < ways[size_t(next)] && CanStep(square, neighbour)) next = neighbour;
  });
  return next;
}

}  // namespace Zanter::Server
