#include "client/online/config/ConfigurationModule.h"

#include "client/online/config/ParametersModule.h"
#include "client/online/core/OnlineManager.h"
#include "client/startup/config/LaunchCommandLineParams.h"
#include "client/startup/settings/Settings.h"
#include "engine/content/Files.h"
#include "engine/world/World.h"

namespace Zanter {

void ConfigurationModule::EnterInit() {
  m_values.emplace();
  if (IsLocal() || Surroundings().m_launchOptions.m_LocalConfiguration) {
    m_isValid = m_values->LoadLocalFile(*Surroundings().m_world.Get<Files>());
  } else {
    Log("No local configuration loaded.");
    m_isValid = true;
  }
  Manager().ConnectToModule<ParametersModule>(Bind<&ConfigurationModule::OnParametersChanged>(this), true, false);
}

Transition ConfigurationModule::UpdateInit(float) {
  return m_isValid ? Initialized() : NotInitialized(Code::Module_Configuration_InitNoValues);
}

void ConfigurationModule::OnParametersChanged(OnlineModule& module, bool running) {
  if (!running) return;  // the values stay
  const auto& parameters = static_cast<ParametersModule&>(module);
  for (const std::string_view group : Settings::ParameterGroups) {
    m_values->SetOnlineValues(group.substr(Settings::ParametersPrefix.size()), parameters.GetGroup(group));
  }
}

void ConfigurationModule::Cleanup() {
  Manager().DisconnectFromModule<ParametersModule>(Bind<&ConfigurationModule::OnParametersChanged>(this), false);
  m_values.reset();
}

}  // namespace Zanter
