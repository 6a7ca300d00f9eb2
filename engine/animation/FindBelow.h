#pragma once
#include "engine/object/Node.h"

namespace Engine {

/// How animations name nodes: by a path, or by the name of one anywhere below.
inline Node* FindBelow(const Node& node, std::string_view name) {
  if (Node* found = node.Child(name)) return found;
  for (const auto& child : node.Children()) {
    if (Node* found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

}  // namespace Engine
