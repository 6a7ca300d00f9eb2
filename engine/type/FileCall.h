#pragma once
#include "engine/type/Member.h"

namespace Engine {

/// A call that a content file lists for an event. The function receives the constant from the file or, if there is
/// none, the arguments of the event.
struct FileCall {
  Ref<Object> m_target;
  const Member* m_function = nullptr;
  Value m_constant;

  void Run(std::span<const Value> raisedWith) const;
};

}  // namespace Engine
