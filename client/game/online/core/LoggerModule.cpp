#include "client/game/online/core/LoggerModule.h"

#include "base/logging/ClientLogLevels.h"
#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"

namespace Zanter {

std::string_view LoggerModule::GetLogLevelParameterGroupName() { return ParametersModule::SpaceGroup_ClientLogLevels; }

void LoggerModule::EnterInit() {
  Manager().ConnectToModule<ParametersModule>(Bind<&LoggerModule::OnModuleChanged>(this), true, false);
}

/// The log levels are kept when the player signs out.
void LoggerModule::OnModuleChanged(OnlineModule& parameters, bool running) {
  static_cast<ParametersModule&>(parameters)
      .EventGroupUpdated(GetLogLevelParameterGroupName(), Bind<&LoggerModule::OnParameterGroupUpdated>(this), running);
}

void LoggerModule::OnParameterGroupUpdated(std::string_view, const Quillon::JsonValue& values) {
  ClientLogLevels::Apply(values, Context().m_launchOptions.m_LogLevelOverrides);
}

void LoggerModule::Cleanup() {
  Manager().DisconnectFromModule<ParametersModule>(Bind<&LoggerModule::OnModuleChanged>(this), true);
}

}  // namespace Zanter
