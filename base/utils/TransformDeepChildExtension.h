#pragma once
#include "engine/object/Node.h"

namespace Zanter {

struct TransformDeepChildExtension {
  /// Finds the first node below the parent with exactly this name, depth first. Returns null if not found. It is used
  /// to find a skater's bones, whatever the hierarchy of the skeleton.
  static Engine::Node* FindDeepChild(const Engine::Node& parent, std::string_view name) {
    for (const auto& child : parent.Children()) {
      if (child->Name() == name) return child.get();
      if (Engine::Node* found = FindDeepChild(*child, name)) return found;
    }
    return nullptr;
  }
};

}  // namespace Zanter
