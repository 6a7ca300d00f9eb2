#pragma once
#include "engine/object/Node.h"

namespace Engine {

/// Finds a node by its path, or by its name anywhere below `node`. Null if not found. Animations refer to nodes in this
/// way.
inline Node* FindBelow(const Node& node, std::string_view name) {
  if (Node* found = node.Child(name)) return found;
  for (const auto& child : node.Children()) {
    if (Node* found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

}  // namespace Engine
