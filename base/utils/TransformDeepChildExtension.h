#pragma once
#include "engine/object/Node.h"

namespace Zanter {

struct TransformDeepChildExtension {
  /// The first node below the parent that has exactly that name, depth first; none without one. So the bones of a
  /// skater are found, wherever its skeleton has them.
  static Engine::Node* FindDeepChild(const Engine::Node& parent, std::string_view name) {
    for (const auto& child : parent.Children()) {
      if (child->Name() == name) return child.get();
      if (Engine::Node* found = FindDeepChild(*child, name)) return found;
    }
    return nullptr;
  }
};

}  // namespace Zanter
