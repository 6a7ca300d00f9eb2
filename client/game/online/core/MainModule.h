#pragma once
#include "client/game/online/core/OnlineModule.h"

namespace Zanter {

/// Starts to run once the main scene is loaded. All modules that need the services depend on it.
class MainModule : public OnlineModule {
public:
  explicit MainModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Main_Disabled) {}

private:
  float GetInitMaxDelay() const override { return 120; }
  void EnterInit() override;
  Transition UpdateInit(float deltaTime) override;
};

}  // namespace Zanter
