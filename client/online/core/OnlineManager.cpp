#include "client/online/core/OnlineManager.h"

#include "client/online/config/ConfigurationModule.h"
#include "client/online/config/ParametersModule.h"
#include "client/online/config/VersionModule.h"
#include "client/online/core/LoggerModule.h"
#include "client/online/core/MainModule.h"
#include "client/online/core/OnlineUtils.h"
#include "client/online/matchmaking/MatchmakingModule.h"
#include "client/online/matchmaking/PlaylistModule.h"
#include "client/online/services/QorservicesModule.h"
#include "client/startup/config/LaunchCommandLineParams.h"

#include <algorithm>

namespace Zanter {

OnlineManager::OnlineManager(OnlineSurroundings surroundings, bool local) : m_surroundings(std::move(surroundings)) {
  OnlineUtils::s_manager = this;
  AddAllModules(local);
}

OnlineManager::~OnlineManager() {
  StopImmediately();
  OnlineUtils::s_manager = nullptr;
}

/// The order in which they are ticked. Dependencies point upwards.
void OnlineManager::AddAllModules(bool local) {
  m_ConfigurationModule = &AddModule<Zanter::ConfigurationModule>(local, {});
  m_LoggerModule = &AddModule<Zanter::LoggerModule>(local, {*m_ConfigurationModule});
  m_MainModule = &AddModule<Zanter::MainModule>(local, {*m_LoggerModule});
  m_QorservicesModule = &AddModule<Zanter::QorservicesModule>(local, {*m_MainModule});
  m_ParametersModule = &AddModule<Zanter::ParametersModule>(local, {*m_QorservicesModule});
  m_VersionModule = &AddModule<Zanter::VersionModule>(local, {*m_ParametersModule});
  m_PlaylistModule = &AddModule<Zanter::PlaylistModule>(local, {*m_VersionModule});
  m_MatchmakingModule = &AddModule<Zanter::MatchmakingModule>(local, {*m_PlaylistModule});
}

template <class T> T& OnlineManager::AddModule(bool local, std::vector<OnlineModule::Dependency> dependencies) {
  auto module = std::make_unique<T>(*this);
  T& added = *module;
  m_Modules.push_back(std::move(module));
  m_ModuleNames.push_back(ClassName(added));
  added.Prepare(local, std::move(dependencies));
  return added;
}

// Runs ---------------------------------------------------------------------------------------------------------------

void OnlineManager::Update() {
  for (const auto& module : m_Modules) {
    try {
      module->Update();
    } catch (...) { ReportCaught(); }  // the others go on
  }
}

bool OnlineManager::ModuleRequiresAuthentication(const OnlineModule& module) const {
  return &module == m_QorservicesModule || module.IsDependentOn(*m_QorservicesModule, true);
}

bool OnlineManager::IsEnabled(const OnlineModule& module) const {
  const std::string name = ClassName(module);
  if (std::ranges::count(m_surroundings.m_launchOptions.m_DisabledModules, name)) return false;
  if (!module.IsDependentOn(*m_ParametersModule, false)) return true;
  return m_ParametersModule->IsRunning() && m_ParametersModule->IsModuleEnabled(name);
}

void OnlineManager::RunDeauthenticated() {
  for (const auto& module : m_Modules) {
    ModuleRequiresAuthentication(*module) ? module->RequestStop() : module->RequestStart();
  }
}

void OnlineManager::RunAuthenticated(QorServices::Credentials credentials) {
  m_QorservicesModule->SetCredentials(std::move(credentials));
  if (m_surroundings.m_launchOptions.m_Offline) {
    Logs::LogWarning(Logs::Cat::ONLINE, "Authenticated modules will not be started in an offline build.");
    return RunDeauthenticated();
  }
  for (const auto& module : m_Modules) module->RequestStart();
}

void OnlineManager::StopSlowly() {
  for (const auto& module : m_Modules) module->RequestStop();
}

void OnlineManager::StopImmediately() {
  for (auto module = m_Modules.rbegin(); module != m_Modules.rend(); ++module) {
    try {
      (*module)->StopImmediately();
    } catch (...) { ReportCaught(); }
  }
}

// State --------------------------------------------------------------------------------------------------------------

bool OnlineManager::IsStable() const {
  return std::ranges::all_of(m_Modules, [](const auto& module) { return module->IsStable(); });
}
bool OnlineManager::IsRunning(bool andStable) const { return m_MainModule->IsRunning() && (!andStable || IsStable()); }
bool OnlineManager::IsStopped(bool andStable) const { return !m_MainModule->IsRunning() && (!andStable || IsStable()); }
bool OnlineManager::IsRunningAuthenticated(bool andStable) const {
  return m_VersionModule->IsRunning() && (!andStable || IsStable());
}

std::optional<ZanterResult::Code> OnlineManager::GetAuthenticationResult(bool forceError) const {
  using Code = ZanterResult::Code;
  const std::optional<Code> result = m_VersionModule->GetInitResult();
  const bool isError = result && *result != Code::Success;
  return forceError && !isError ? Code::Module_Generic_NotAuthenticated : result;
}

// Modules ------------------------------------------------------------------------------------------------------------

template <class T> static T* IfRunning(T* module) { return module->IsRunning() ? module : nullptr; }

ConfigurationModule* OnlineManager::ConfigurationModule() const { return IfRunning(m_ConfigurationModule); }
LoggerModule* OnlineManager::LoggerModule() const { return IfRunning(m_LoggerModule); }
MainModule* OnlineManager::MainModule() const { return IfRunning(m_MainModule); }
QorservicesModule* OnlineManager::QorservicesModule() const { return IfRunning(m_QorservicesModule); }
ParametersModule* OnlineManager::ParametersModule() const { return IfRunning(m_ParametersModule); }
VersionModule* OnlineManager::VersionModule() const { return IfRunning(m_VersionModule); }
PlaylistModule* OnlineManager::PlaylistModule() const { return IfRunning(m_PlaylistModule); }
MatchmakingModule* OnlineManager::MatchmakingModule() const { return IfRunning(m_MatchmakingModule); }

OnlineModule* OnlineManager::Find(std::string_view className) const {
  const auto found = std::ranges::find(m_ModuleNames, className);
  return found == m_ModuleNames.end() ? nullptr : m_Modules[size_t(found - m_ModuleNames.begin())].get();
}

bool OnlineManager::Connect(std::string_view className, const RunningChangedHandler& handler, bool triggerNowIfRunning,
                            bool triggerNowIfNotRunning) {
  OnlineModule* module = Find(className);
  if (!module || !handler || module->RunningChanged.Has(handler)) return false;
  module->RunningChanged.Add(handler);
  const bool isRunning = module->IsRunning();
  if (isRunning ? triggerNowIfRunning : triggerNowIfNotRunning) handler(*module, isRunning);
  return true;
}

bool OnlineManager::Disconnect(std::string_view className, const RunningChangedHandler& handler,
                               bool simulateRunningStop) {
  OnlineModule* module = Find(className);
  if (!module || !module->RunningChanged.Remove(handler)) return false;
  if (simulateRunningStop) handler(*module, false);
  return true;
}

}  // namespace Zanter
