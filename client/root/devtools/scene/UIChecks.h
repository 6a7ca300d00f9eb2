#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/text/Format.h"
#include "engine/world/Routine.h"

#include <functional>
#include <stdexcept>

namespace Zanter {

// Helpers for automated checks of the UI.

class DTestException : public std::runtime_error {
public:
  /// If there are no arguments, the text is used unchanged, so it may contain braces.
  template <class... A>
  explicit DTestException(std::string_view format, const A&... arguments)
      : std::runtime_error(sizeof...(A) == 0 ? std::string(format) : Format(format, arguments...)) {}
};

namespace Tests {

class CoroutineRunner : public SceneTool {
public:
  /// Runs the routine on its own node, which survives changes of the scene and is destroyed after `onComplete` has been
  /// called. `onComplete` may be empty.
  static void ExecuteCoroutine(World& world, std::function<Routine()> factory, std::function<void()> onComplete);

private:
  Routine Execute(std::function<Routine()> factory, std::function<void()> onComplete);
};

/// Finds active nodes by name. Each function throws a DTestException if the node isn't found.
struct Locator {
  static Node& FindGo(World& world, std::string_view name);
  static Node& FindButtonGo(World& world, std::string_view name);
  static TextInput& FindInputField(World& world, std::string_view name);
};

}  // namespace Tests

}  // namespace Zanter
