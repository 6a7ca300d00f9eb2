#pragma once
#include <string>

namespace Engine {

/// A component that dumps say more of than its class: what it shows, what it is set to.
class IDebugText {
public:
  virtual ~IDebugText() = default;
  /// A few words, never a secret: `"Play"`, `on`, `0.5`. Nothing is told of an empty text.
  virtual std::string DebugText() const = 0;
};

}  // namespace Engine
