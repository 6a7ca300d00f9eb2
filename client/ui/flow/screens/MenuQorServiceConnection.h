#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Zanter {

/// The first screen. Signs the player in once each time it opens. If a popup is open that says why the player was
/// signed out, or asks whether to quit, it waits until the popup is closed.
class MenuQorServiceConnection : public SimpleScreen {
private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnUpdate(float deltatime) override;
  bool BackInternal() override;

  bool m_hasConnected = false;
};

}  // namespace Zanter
