#pragma once
#include "engine/object/Component.h"

namespace Engine {

/// Sets opacity and input for an element and everything inside it.
class Group final : public Component {
public:
  float m_opacity = 1;
  bool m_takesInput = true;    // false: nothing inside can be used, but it still blocks the pointer
  bool m_stopsPointer = true;  // false: the pointer passes through to what is behind

  /// Returns false if a group of the node or of a node above it blocks input.
  static bool TakesInput(const Node& node);
  static void Describe(Schema<Group>&);
};

/// Clips the content of its element to the element's rectangle.
class Clip : public Component {
public:
  static void Describe(Schema<Clip>&) {}
};

}  // namespace Engine
