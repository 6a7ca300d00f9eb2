#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/text/Format.h"
#include "engine/world/Routine.h"

#include <functional>
#include <stdexcept>

namespace Zanter {

// For automated checks of the UI.

class DTestException : public std::runtime_error {
public:
  /// Without arguments the text stays as it is, braces and all.
  template <class... A>
  explicit DTestException(std::string_view format, const A&... arguments)
      : std::runtime_error(sizeof...(A) == 0 ? std::string(format) : Format(format, arguments...)) {}
};

namespace Tests {

class CoroutineRunner : public SceneTool {
public:
  /// On a node of its own, which outlives changes of scene and goes after `onComplete`. That may be empty.
  static void ExecuteCoroutine(World& world, std::function<Routine()> factory, std::function<void()> onComplete);

private:
  Routine Execute(std::function<Routine()> factory, std::function<void()> onComplete);
};

/// Finds active nodes by name. Each throws a DTestException when there is no such thing.
struct Locator {
  static Node& FindGo(World& world, std::string_view name);
  static Node& FindButtonGo(World& world, std::string_view name);
  static TextInput& FindInputField(World& world, std::string_view name);
};

}  // namespace Tests

}  // namespace Zanter
