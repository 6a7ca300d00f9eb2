#pragma once
#include "engine/type/Member.h"

namespace Engine {

/// A call that a file lists for an event. The function gets the constant that stands in the file or, without one, what
/// the event was raised with.
struct FileCall {
  Ref<Object> m_target;
  const Member* m_function = nullptr;
  Value m_constant;

  void Run(std::span<const Value> raisedWith) const;
};

}  // namespace Engine
