#pragma once
#include "engine/geometry/SweptBox.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Engine {

/// Finds the boxes that a swept box touches. It is built at once and stays as it is; a box is known by its place in the
/// list.
///
/// The nodes lie in the order of a walk through the tree, and each knows where its subtree ends. So a search runs
/// straight through the list and needs no stack.
class BoundsTree {
public:
  void Build(std::span<const Bounds> boxes);

  /// Calls `found(box)` for each. The swept box may become shorter on the way.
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
    uint32_t m_end;  // of its subtree
    Vec3 m_half;
    uint32_t m_box;
  };
  void Add(std::span<uint32_t> order, std::span<const Bounds> boxes);

  std::vector<Node> m_nodes;
};

}  // namespace Engine
