#include "client/game/online/config/ConfigurationModule.h"

#include "base/settings/Settings.h"
#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/content/Files.h"
#include "engine/net/HttpClient.h"
#include "engine/world/World.h"

namespace Zanter {

void ConfigurationModule::EnterInit() {
  m_values.emplace();
  const Files& dataFolder = *Context().m_world.Get<Files>();
  const bool usesFile = IsLocal() || Context().m_launchOptions.m_LocalConfiguration;
  m_isValid = !usesFile || m_values->LoadLocalFile(dataFolder);
  if (!usesFile) Logs::LogInfo(Logs::Cat::ONLINE, "No local configuration loaded.");
  if (!usesFile && dataFolder.Has(ConfigurationSource::LocalFile)) {
    Logs::LogWarning(Logs::Cat::ONLINE, "{0} isn't used. The option -configurationlocal uses it.",
                     ConfigurationSource::LocalFile);
  }
  HttpClient::s_certificateCheck = OnCertificateValidation;
  Manager().ConnectToModule<ParametersModule>(Bind<&ConfigurationModule::OnModuleChanged>(this), true, false);
}

Transition ConfigurationModule::UpdateInit(float) {
  return m_isValid ? Initialized() : NotInitialized(Code::Module_Configuration_InitNoValues);
}

/// The values are no longer used as soon as the module is asked to stop.
void ConfigurationModule::OnRequestChanged() {
  if (m_values) m_values->SetRunning(IsRunning());
}

/// The values are kept when the player signs out.
void ConfigurationModule::OnModuleChanged(OnlineModule& parameters, bool running) {
  const auto handler = Bind<&ConfigurationModule::OnParameterGroupUpdated>(this);
  for (const std::string_view group : Settings::ParameterGroups) {
    static_cast<ParametersModule&>(parameters).EventGroupUpdated(group, handler, running);
  }
}

void ConfigurationModule::OnParameterGroupUpdated(std::string_view groupName, const Quillon::JsonValue& values) {
  m_values->SetOnlineValues(groupName.substr(Settings::ParametersPrefix.size()), values);
}

void ConfigurationModule::Cleanup() {
  Manager().DisconnectFromModule<ParametersModule>(Bind<&ConfigurationModule::OnModuleChanged>(this), true);
  m_values.reset();
  HttpClient::s_certificateCheck = nullptr;
}

/// The check ends at the first error, so there is only one status for the whole chain.
bool ConfigurationModule::OnCertificateValidation(const CertificateChain& chain) {
  constexpr Logs::Cat online = Logs::Cat::ONLINE;
  const auto& [elements, error, errorText, faultyElement] = chain;
  if (!error) return true;
  Logs::LogError(online, "SSL Cert Validation: {0} Chain Count: {1} Status Count: {2}", errorText, elements.size(), 1);
  Logs::LogWarning(online, "SSL Certificate: {0}",
                   elements.empty() ? "<NULL>" : elements[0].m_subject + " -- " + elements[0].m_issuer);
  for (size_t i = 0; i < elements.size(); ++i) {
    const bool isFaulty = i == faultyElement;
    Logs::LogWarning(online, "SSL Cert Element: {0} -- {1} -- {2}", elements[i].m_subject, isFaulty ? error : 0,
                     elements[i].m_issuer);
    if (isFaulty) Logs::LogWarning(online, "SSL Cert Element Status: {0} - {1}", error, errorText);
  }
  Logs::LogWarning(online, "SSL Cert Chain Status: {0} - {1}", error, errorText);
  return false;
}

}  // namespace Zanter
