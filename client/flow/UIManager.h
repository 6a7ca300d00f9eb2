#pragma once
#include "client/startup/boot/Loader.h"

namespace Zanter {

/// Shows what belongs to the present state of the client flow.
class UIManager {
public:
  /// Opens the menus behind the loading cover.
  void Initialize();
  void Update() {}
  void Shutdown() {}

private:
  void OnMenuSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
};

}  // namespace Zanter
