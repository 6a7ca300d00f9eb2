#include "client/game/online/core/OnlineManager.h"

#include "client/game/online/config/ConfigurationModule.h"
#include "client/game/online/config/GeolocationModule.h"
#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/config/VersionModule.h"
#include "client/game/online/core/LoggerModule.h"
#include "client/game/online/core/MainModule.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/online/matchmaking/PlaylistModule.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/profile/StatsModule.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/online/social/GroupModule.h"
#include "client/game/online/social/ModerationModule.h"
#include "client/game/online/social/NewsModule.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/game/telemetry/analytics/AnalyticsModule.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {

OnlineManager::OnlineManager(OnlineContext context, bool local) : m_context(std::move(context)) {
  s_current = this;
  AddAllModules(local);
}

OnlineManager::~OnlineManager() {
  StopImmediately();
  s_current = nullptr;
}

/// Modules are updated in this order. Each only depends on modules above it.
void OnlineManager::AddAllModules(bool local) {
  m_ConfigurationModule = &AddModule<Zanter::ConfigurationModule>(local, {});
  m_LoggerModule = &AddModule<Zanter::LoggerModule>(local, {*m_ConfigurationModule});
  m_MainModule = &AddModule<Zanter::MainModule>(local, {*m_LoggerModule});
  m_QorservicesModule = &AddModule<Zanter::QorservicesModule>(local, {*m_MainModule});
  m_ParametersModule = &AddModule<Zanter::ParametersModule>(local, {*m_QorservicesModule});
  m_VersionModule = &AddModule<Zanter::VersionModule>(local, {*m_ParametersModule});
  m_PlaylistModule = &AddModule<Zanter::PlaylistModule>(local, {*m_VersionModule});
  m_GeolocationModule = &AddModule<Zanter::GeolocationModule>(local, {*m_VersionModule});
  m_PlayerModule = &AddModule<Zanter::PlayerModule>(local, {*m_VersionModule});
  m_GroupModule = &AddModule<Zanter::GroupModule>(local, {*m_VersionModule});
  m_PlayerSlotModule = &AddModule<Zanter::PlayerSlotModule>(local, {*m_VersionModule});
  m_ModerationModule = &AddModule<Zanter::ModerationModule>(local, {*m_VersionModule});
  m_StatsModule = &AddModule<Zanter::StatsModule>(local, {*m_VersionModule});
  m_NewsModule = &AddModule<Zanter::NewsModule>(local, {*m_VersionModule});
  const auto location = OnlineModule::WeakDependency(*m_GeolocationModule);
  m_AnalyticsModule = &AddModule<Zanter::AnalyticsModule>(local, {*m_VersionModule, location});
  m_MatchmakingModule = &AddModule<Zanter::MatchmakingModule>(local, {*m_PlaylistModule, location});
}

template <class T> T& OnlineManager::AddModule(bool local, std::vector<OnlineModule::Dependency> dependencies) {
  auto module = std::make_unique<T>(*this);
  T& added = *module;
  m_Modules.push_back(std::move(module));
  added.RunningChanged.Add(Bind<&OnlineManager::OnModuleRunningChanged>(this));
  added.Prepare(local, std::move(dependencies));
  return added;
}

// Starting, updating and stopping

void OnlineManager::Update() {
  for (const auto& module : m_Modules) {
    try {
      module->Update();
    } catch (...) { LogCurrentException(); }  // the other modules must continue
  }
  const double now = m_context.m_world.GetClock().Now();
  if (!IsRunningAuthenticated(true)) {
    m_nextStartOfFailed = now + double(ServiceTimeouts::RestartDelay);
  } else if (now >= m_nextStartOfFailed) {
    StartFailedModules();
  }
}

void OnlineManager::StartFailedModules() {
  if (!m_VersionModule->IsRunning()) return;
  for (const auto& module : m_Modules) {
    if (module->GetInitResult(true).value_or(ZanterResult::Code::Success) != ZanterResult::Code::Success) {
      module->RequestStart();
    }
  }
}

bool OnlineManager::ModuleRequiresAuthentication(const OnlineModule& module) const {
  return &module == m_QorservicesModule || module.IsDependentOn(*m_QorservicesModule, true);
}

bool OnlineManager::IsEnabled(const OnlineModule& module) const {
  const std::string name = ClassName(module);
  if (std::ranges::count(m_context.m_launchOptions.m_DisabledModules, name)) return false;
  if (!module.IsDependentOn(*m_ParametersModule, false)) return true;
  return m_ParametersModule->IsRunning() && m_ParametersModule->IsModuleEnabled(name);
}

void OnlineManager::RunDeauthenticated() {
  for (const auto& module : m_Modules) {
    ModuleRequiresAuthentication(*module) ? module->RequestStop() : module->RequestStart();
  }
}

void OnlineManager::RunAuthenticated() {
  if (m_context.m_launchOptions.m_Offline) {
    Logs::LogWarning(Logs::Cat::ONLINE, "Authenticated modules will not be started in an offline build.");
    return RunDeauthenticated();
  }
  for (const auto& module : m_Modules) module->RequestStart();
}

void OnlineManager::StopSlowly() {
  for (const auto& module : m_Modules) module->RequestStop();
}

void OnlineManager::StopImmediately() {
  for (OnlineModule* module : StopOrder()) {
    try {
      module->StopImmediately();
    } catch (...) { LogCurrentException(); }
  }
}

/// Returns the modules in an order in which each comes after all modules that depend on it.
std::vector<OnlineModule*> OnlineManager::StopOrder() const {
  std::vector<OnlineModule*> order;
  while (order.size() < m_Modules.size()) {
    for (const auto& module : m_Modules) {
      const bool isNext = !std::ranges::count(order, module.get()) && module->AreAllDependentsListed(order);
      if (isNext) order.push_back(module.get());
    }
  }
  return order;
}

// State

bool OnlineManager::IsStable() const {
  return std::ranges::all_of(m_Modules, [](const auto& module) { return module->IsStable(); });
}
bool OnlineManager::IsRunning(bool andStable) const { return m_MainModule->IsRunning() && (!andStable || IsStable()); }
bool OnlineManager::IsStopped(bool andStable) const { return !m_MainModule->IsRunning() && (!andStable || IsStable()); }
bool OnlineManager::IsWaitingForMainScene() const { return m_MainModule->IsInitializing(); }
OnlineModule& OnlineManager::AuthenticationBarrierModule() const { return *m_VersionModule; }
bool OnlineManager::IsRunningAuthenticated(bool andStable) const {
  return m_VersionModule->IsRunning() && (!andStable || IsStable());
}

std::optional<ZanterResult::Code> OnlineManager::GetAuthenticationResult(bool forceError) const {
  using Code = ZanterResult::Code;
  const std::optional<Code> result = m_VersionModule->GetInitResult();
  const bool isError = result && *result != Code::Success;
  return forceError && !isError ? Code::Module_Generic_NotAuthenticated : result;
}

// Modules

template <class T> static T* IfRunning(T* module) { return module->IsRunning() ? module : nullptr; }

ConfigurationModule* OnlineManager::ConfigurationModule() const { return IfRunning(m_ConfigurationModule); }
LoggerModule* OnlineManager::LoggerModule() const { return IfRunning(m_LoggerModule); }
MainModule* OnlineManager::MainModule() const { return IfRunning(m_MainModule); }
QorservicesModule* OnlineManager::QorservicesModule() const { return IfRunning(m_QorservicesModule); }
ParametersModule* OnlineManager::ParametersModule() const { return IfRunning(m_ParametersModule); }
VersionModule* OnlineManager::VersionModule() const { return IfRunning(m_VersionModule); }
PlaylistModule* OnlineManager::PlaylistModule() const { return IfRunning(m_PlaylistModule); }
GeolocationModule* OnlineManager::GeolocationModule() const { return IfRunning(m_GeolocationModule); }
PlayerModule* OnlineManager::PlayerModule() const { return IfRunning(m_PlayerModule); }
GroupModule* OnlineManager::GroupModule() const { return IfRunning(m_GroupModule); }
PlayerSlotModule* OnlineManager::PlayerSlotModule() const { return IfRunning(m_PlayerSlotModule); }
ModerationModule* OnlineManager::ModerationModule() const { return IfRunning(m_ModerationModule); }
StatsModule* OnlineManager::StatsModule() const { return IfRunning(m_StatsModule); }
NewsModule* OnlineManager::NewsModule() const { return IfRunning(m_NewsModule); }
AnalyticsModule* OnlineManager::AnalyticsModule() const { return IfRunning(m_AnalyticsModule); }
MatchmakingModule* OnlineManager::MatchmakingModule() const { return IfRunning(m_MatchmakingModule); }

OnlineModule* OnlineManager::Find(ModuleType moduleType) const {
  const auto found =
      std::ranges::find_if(m_Modules, [&](const auto& module) { return moduleType.m_isInstance(module.get()); });
  return found == m_Modules.end() ? nullptr : found->get();
}

// Events about modules

bool OnlineManager::ConnectToModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                                  bool triggerNowIfRunning, bool triggerNowIfNotRunning) {
  auto& handlers = m_ModuleTypeRunningChangeHandlers[moduleType.m_id];
  if (!handler || handlers.Has(handler)) return false;
  handlers.Add(handler);
  for (const auto& module : m_Modules) {
    const bool isRunning = module->IsRunning();
    const bool isWanted = isRunning ? triggerNowIfRunning : triggerNowIfNotRunning;
    if (isWanted && moduleType.m_isInstance(module.get())) handler(*module, isRunning);
  }
  return true;
}

bool OnlineManager::DisconnectFromModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                                       bool simulateRunningStop) {
  if (!m_ModuleTypeRunningChangeHandlers[moduleType.m_id].Remove(handler)) return false;
  for (const auto& module : m_Modules) {
    if (simulateRunningStop && moduleType.m_isInstance(module.get())) handler(*module, false);
  }
  return true;
}

bool OnlineManager::ConnectToAuthenticationModule(const RunningChangedHandler& handler, bool triggerNowIfRunning,
                                                  bool triggerNowIfNotRunning) {
  return ConnectToModule<Zanter::VersionModule>(handler, triggerNowIfRunning, triggerNowIfNotRunning);
}

bool OnlineManager::DisconnectFromAuthenticationModule(const RunningChangedHandler& handler, bool simulateRunningStop) {
  return DisconnectFromModule<Zanter::VersionModule>(handler, simulateRunningStop);
}

void OnlineManager::OnModuleRunningChanged(OnlineModule& module, bool running) {
  m_ModuleTypeRunningChangeHandlers[typeid(module)].Raise(module, running);
}

}  // namespace Zanter
