#pragma once
#include "base/json/JsonValue.h"
#include "client/game/online/core/OnlineModule.h"

namespace Zanter {

/// Applies the log levels that the online services set, so that they can change what a released client logs.
class LoggerModule : public OnlineModule {
public:
  explicit LoggerModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Logger_Disabled) {}

  static std::string_view GetLogLevelParameterGroupName();

private:
  void EnterInit() override;
  void Cleanup() override;
  void OnModuleChanged(OnlineModule& parameters, bool running);
  void OnParameterGroupUpdated(std::string_view groupName, const Quillon::JsonValue& values);
};

}  // namespace Zanter
