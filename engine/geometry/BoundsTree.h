#pragma once
#include "engine/geometry/SweptBox.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

/// A bounding volume hierarchy (BVH) that finds all boxes touched by a swept box. It can't be modified after it was
/// built. Boxes are identified by their index in the list passed to Build.
///
/// The nodes are stored in depth-first order, and each knows where its subtree ends. So a search is a loop over the
/// list, without a stack.
class BoundsTree {
public:
  void Build(std::span<const Bounds> boxes);

  /// Calls `found(index)` for each box that is touched. The callback may shorten the swept box during the search.
  template <class Found> void Search(const SweptBox& swept, Found found) const {
    for (uint32_t i = 0; i < m_nodes.size();) {
      const Node& node = m_nodes[i];
      if (!swept.Touches(node.m_centre, node.m_half)) {
        i = node.m_end;
        continue;
      }
      if (node.m_box != Inner) found(node.m_box);
      ++i;
    }
  }

private:
  static constexpr uint32_t Inner = ~0u;
  struct Node {
    Vec3 m_centre;
    uint32_t m_end;  // index of the node after its subtree
    Vec3 m_half;
    uint32_t m_box;
  };
  void Add(std::span<uint32_t> order, std::span<const Bounds> boxes);

  std::vector<Node> m_nodes;
};

}  // namespace Engine
