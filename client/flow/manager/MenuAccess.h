#pragma once
#include "client/flow/manager/MenuFlow.h"
#include "client/flow/manager/UIManager.h"
#include "client/startup/boot/Main.h"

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
