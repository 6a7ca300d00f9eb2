#include "client/online/core/LoggerModule.h"

#include "client/online/config/ParametersModule.h"
#include "client/online/core/OnlineManager.h"
#include "client/startup/config/LaunchCommandLineParams.h"
#include "client/startup/logging/ClientLogLevels.h"

namespace Zanter {

void LoggerModule::EnterInit() {
  Manager().ConnectToModule<ParametersModule>(Bind<&LoggerModule::OnParametersChanged>(this), true, false);
}

void LoggerModule::OnParametersChanged(OnlineModule& module, bool running) {
  if (!running) return;  // the levels stay
  const auto& parameters = static_cast<ParametersModule&>(module);
  ClientLogLevels::Apply(parameters.GetGroup(ClientLogLevels::Group),
                         Surroundings().m_launchOptions.m_LogLevelOverrides);
}

void LoggerModule::Cleanup() {
  Manager().DisconnectFromModule<ParametersModule>(Bind<&LoggerModule::OnParametersChanged>(this), false);
}

}  // namespace Zanter
