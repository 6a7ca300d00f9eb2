#pragma once
#include <string>

namespace Engine {

/// Implemented by components that add their state to debug dumps, such as the text that they show.
class IDebugText {
public:
  virtual ~IDebugText() = default;
  /// A few words, such as `"Play"`, `on` or `0.5`. Must not contain secrets. If empty, the dump shows only the class.
  virtual std::string DebugText() const = 0;
};

}  // namespace Engine
