#pragma once
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"

// Short ways from screens and panels to what the UI manager owns.
namespace Zanter {

/// None once the UI manager has shut down, which screens outlive.
template <class T> T* FindUiController() {
  return Main::Instance ? Main::Instance->UIManager().GetUiController<T>() : nullptr;
}

inline MenuFlow& GetMenuFlow() { return Main::Instance->UIManager().MenuFlow(); }

/// Requests the screen if the menu flow may go there now.
inline bool TryGoToScreen(ScreenType type) {
  const bool canGo = GetMenuFlow().CanGoToScreen(type);
  if (canGo) GetMenuFlow().GoToScreen(type);
  return canGo;
}

}  // namespace Zanter
