#pragma once
#include "engine/type/Member.h"

namespace Engine {

/// A listener that a content file adds to an event, such as `{ "call": "hinge/Light:Flash", "with": 2 }`. The function
/// receives the constant from the file or, if there is none, the arguments of the event.
struct ListenerFromFile {
  Ref<Object> m_target;
  const Member* m_function = nullptr;
  Value m_constant;

  void Run(std::span<const Value> eventArguments) const;
};

}  // namespace Engine
