#pragma once
#include "engine/object/Component.h"

namespace Engine {

/// Rules for an element and all that is in it.
class Group final : public Component {
public:
  float m_opacity = 1;
  bool m_takesInput = true;    // false: nothing in it can be used, but it still stands in the way
  bool m_stopsPointer = true;  // false: the pointer goes through to what is behind

  /// What the groups of a node and above it say together.
  static bool TakesInput(const Node& node);
  static void Describe(Schema<Group>&);
};

/// Cuts off whatever of its element's content leaves the element.
class Clip : public Component {
public:
  static void Describe(Schema<Clip>&) {}
};

}  // namespace Engine
