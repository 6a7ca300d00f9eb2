#pragma once
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"

// Shortcuts from screens and panels to objects that the UI manager owns.
namespace Zanter {

/// Returns null after the UI manager has shut down, because screens outlive it.
template <class T> T* FindUiController() {
  return Main::Instance ? Main::Instance->UIManager().GetUiController<T>() : nullptr;
}

inline MenuFlow& GetMenuFlow() { return Main::Instance->UIManager().MenuFlow(); }

/// Does nothing in the UI test scene, which has no menu flow.
inline void GoBackInMenuFlow() {
  if (Main::Instance) GetMenuFlow().Back();
}

/// Requests the screen if the menu flow can go there now. Returns whether it could.
inline bool TryGoToScreen(ScreenType type) {
  const bool canGo = GetMenuFlow().CanGoToScreen(type);
  if (canGo) GetMenuFlow().GoToScreen(type);
  return canGo;
}

}  // namespace Zanter
