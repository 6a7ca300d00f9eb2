#pragma once
#include "client/online/core/OnlineModule.h"

namespace Zanter {

/// Lets the online services change what a live client logs.
class LoggerModule : public OnlineModule {
public:
  explicit LoggerModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Logger_Disabled) {}

private:
  void EnterInit() override;
  void Cleanup() override;
  void OnParametersChanged(OnlineModule& parameters, bool running);
};

}  // namespace Zanter
