#pragma once
#include "engine/math/Bounds.h"

#include <cstdint>
#include <vector>

namespace Engine {
class CollisionWorld;
}

namespace Zanter::Server {
using namespace Engine;

/// Where one can skate in an arena, in squares of a metre, so that bots find their way around what stands there.
class WalkMap {
public:
  static constexpr int Nowhere = -1;
  static constexpr uint16_t NoWay = 0xFFFF;
  using Ways = std::vector<uint16_t>;  // for each square, how many steps it is to the goal

  WalkMap(const CollisionWorld& world, const Bounds& area);

  int Count() const { return int(m_heights.size()); }
  /// Nowhere, outside of the area.
  int SquareAt(Vec3 point) const;
  Vec3 CentreOf(int square) const;
  bool IsFree(int square) const { return m_heights[size_t(square)] > Blocked; }

  void FindWays(int goal, Ways& ways) const;
  /// The neighbour that is nearer to the goal; the square itself when there is none.
  int Next(int square, const Ways& ways) const;

private:
  static constexpr float Blocked = -1e6f;

  template <class F> void EachNeighbour(int square, F visit) const;
  bool CanStep(int from, int to) const;

  Vec3 m_corner;
  int m_width, m_depth;
  std::vector<float> m_heights;  // of the ground, row by row
};

}  // namespace Zanter::Server
