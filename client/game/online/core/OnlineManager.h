#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "services/IFacade.h"

#include <map>
#include <memory>
#include <typeindex>

namespace Engine {
class World;
}

namespace Zanter {

class AnalyticsModule;
class ConfigurationModule;
class GeolocationModule;
class GroupModule;
class LaunchCommandLineParams;
class LoggerModule;
class MainModule;
class MatchmakingModule;
class ModerationModule;
class NewsModule;
class ParametersModule;
class PlayerModule;
class PlayerSlotModule;
class PlaylistModule;
class QorservicesModule;
class StatsModule;
class VersionModule;
class VersionStampData;

/// What the online modules need of the program around them.
struct OnlineSurroundings {
  World& m_world;
  const LaunchCommandLineParams& m_launchOptions;
  const VersionStampData& m_versionStamp;
  Call<void()> m_requestMainScene;
};

/// What the online modules ask the client that is played. The client flow answers while it runs.
struct OnlineClient {
  /// Asked at each sign-in. Without an e-mail address, the device itself is the player's account.
  Call<QorServices::Credentials()> m_credentials;
  /// What the services' own events report of the start of the program, and of the player's: JSON.
  Call<std::string()> m_gameStart, m_playerStart;
  /// Seconds since the player did anything.
  Call<float()> m_inactiveSeconds;
};

/// Owns the online modules, which come and go as the player signs in and out. Boot has the only one, ticks it every
/// frame, and runs it deauthenticated at first; the client flow runs it authenticated to sign in.
///
/// Everybody else reaches a module through its getter, which gives none unless the module runs. So ask at every use:
///
///     if (auto* parameters = manager.ParametersModule()) parameters->…
///
/// or let ConnectToModule tell you when it comes and goes.
class OnlineManager {
public:
  using RunningChangedHandler = Event<OnlineModule&, bool>::Listener;

  /// `local`: the program runs without online services.
  explicit OnlineManager(OnlineSurroundings surroundings, bool local = false);
  OnlineManager(const OnlineManager&) = delete;
  ~OnlineManager();
  /// The program's only one, which is Boot's; none before the launch options are read.
  static OnlineManager* Current() { return s_current; }

  void Update();
  /// Starts what needs no sign-in; everything else stops.
  void RunDeauthenticated();
  /// Starts everything, unless the launch options say that the client stays offline.
  void RunAuthenticated();
  /// Starts the modules that have failed to, if the player is signed in. Happens by itself some time after a failure.
  void StartFailedModules();
  OnlineClient m_client;
  /// Each module ends after those that need it, which takes some frames. May be called again in each of them.
  void StopSlowly();
  void StopImmediately();

  // State ------------------------------------------------------------------------------------------------------------

  /// No module is on its way up or down.
  bool IsStable() const;
  /// Whether the main scene is there.
  bool IsRunning(bool andStable) const;
  bool IsStopped(bool andStable) const;
  bool IsWaitingForMainScene() const;
  /// The player is signed in while this one runs. It is given whatever its state.
  OnlineModule& AuthenticationBarrierModule() const;
  /// Whether the player is signed in.
  bool IsRunningAuthenticated(bool andStable) const;
  /// What came of signing in; none while that isn't known. With `forceError`, whatever isn't an error counts as not
  /// being signed in.
  std::optional<ZanterResult::Code> GetAuthenticationResult(bool forceError) const;

  // Modules, none unless they run ------------------------------------------------------------------------------------

  Zanter::ConfigurationModule* ConfigurationModule() const;
  Zanter::LoggerModule* LoggerModule() const;
  Zanter::MainModule* MainModule() const;
  Zanter::QorservicesModule* QorservicesModule() const;
  Zanter::ParametersModule* ParametersModule() const;
  Zanter::VersionModule* VersionModule() const;
  Zanter::PlaylistModule* PlaylistModule() const;
  Zanter::GeolocationModule* GeolocationModule() const;
  Zanter::PlayerModule* PlayerModule() const;
  Zanter::GroupModule* GroupModule() const;
  Zanter::PlayerSlotModule* PlayerSlotModule() const;
  Zanter::ModerationModule* ModerationModule() const;
  Zanter::StatsModule* StatsModule() const;
  Zanter::NewsModule* NewsModule() const;
  Zanter::AnalyticsModule* AnalyticsModule() const;
  Zanter::MatchmakingModule* MatchmakingModule() const;

  /// A class of modules, and with it those that derive from it.
  struct ModuleType {
    template <class T> static ModuleType Of() {
      return {typeid(T), [](const OnlineModule* module) { return dynamic_cast<const T*>(module) != nullptr; }};
    }
    std::type_index m_id;
    bool (*m_isInstance)(const OnlineModule*);
  };

  /// Calls the handler when the module of exactly that class has started to run and when it is about to stop. With the
  /// flags it is also called now, for each module of the type that runs or doesn't. False when it is connected already.
  bool ConnectToModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                     bool triggerNowIfRunning, bool triggerNowIfNotRunning);
  /// False when the handler wasn't connected. `simulateRunningStop` tells it a last time that the module stops.
  bool DisconnectFromModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                          bool simulateRunningStop);
  template <class T>
  bool ConnectToModule(const RunningChangedHandler& handler, bool triggerNowIfRunning, bool triggerNowIfNotRunning) {
    return ConnectToModuleRunningChanged(ModuleType::Of<T>(), handler, triggerNowIfRunning, triggerNowIfNotRunning);
  }
  template <class T> bool DisconnectFromModule(const RunningChangedHandler& handler, bool simulateRunningStop) {
    return DisconnectFromModuleRunningChanged(ModuleType::Of<T>(), handler, simulateRunningStop);
  }
  /// The same for signing in and out.
  bool ConnectToAuthenticationModule(const RunningChangedHandler& handler, bool triggerNowIfRunning,
                                     bool triggerNowIfNotRunning);
  bool DisconnectFromAuthenticationModule(const RunningChangedHandler& handler, bool simulateRunningStop);

  /// Whether the first module that is a T is on its way up, or has just been asked to start.
  template <class T> bool IsStarting() const {
    const OnlineModule* module = Find(ModuleType::Of<T>());
    return module && module->IsStarting();
  }
  /// Of the first module that is a T.
  template <class T> std::optional<ZanterResult::Code> GetModuleInitResult(bool treatDisabledAsSuccess) const {
    const OnlineModule* module = Find(ModuleType::Of<T>());
    return module ? module->GetInitResult(treatDisabledAsSuccess) : ZanterResult::Code::Module_Generic_NoInstance;
  }

  // For the modules --------------------------------------------------------------------------------------------------

  const OnlineSurroundings& Surroundings() const { return m_surroundings; }
  /// False when a launch option has switched the module off, and when the services haven't switched it on: they have a
  /// say in all that depends on their parameters.
  bool IsEnabled(const OnlineModule& module) const;

private:
  void AddAllModules(bool local);
  template <class T> T& AddModule(bool local, std::vector<OnlineModule::Dependency> dependencies);
  bool ModuleRequiresAuthentication(const OnlineModule& module) const;
  OnlineModule* Find(ModuleType moduleType) const;
  std::vector<OnlineModule*> StopOrder() const;
  void OnModuleRunningChanged(OnlineModule& module, bool running);

  static inline OnlineManager* s_current = nullptr;

  const OnlineSurroundings m_surroundings;
  double m_nextStartOfFailed = 0;                        // by the clock
  std::vector<std::unique_ptr<OnlineModule>> m_Modules;  // each after those that it depends on
  std::map<std::type_index, Event<OnlineModule&, bool>> m_ModuleTypeRunningChangeHandlers;
  Zanter::ConfigurationModule* m_ConfigurationModule = nullptr;
  Zanter::LoggerModule* m_LoggerModule = nullptr;
  Zanter::MainModule* m_MainModule = nullptr;
  Zanter::QorservicesModule* m_QorservicesModule = nullptr;
  Zanter::ParametersModule* m_ParametersModule = nullptr;
  Zanter::VersionModule* m_VersionModule = nullptr;
  Zanter::PlaylistModule* m_PlaylistModule = nullptr;
  Zanter::GeolocationModule* m_GeolocationModule = nullptr;
  Zanter::PlayerModule* m_PlayerModule = nullptr;
  Zanter::GroupModule* m_GroupModule = nullptr;
  Zanter::PlayerSlotModule* m_PlayerSlotModule = nullptr;
  Zanter::ModerationModule* m_ModerationModule = nullptr;
  Zanter::StatsModule* m_StatsModule = nullptr;
  Zanter::NewsModule* m_NewsModule = nullptr;
  Zanter::AnalyticsModule* m_AnalyticsModule = nullptr;
  Zanter::MatchmakingModule* m_MatchmakingModule = nullptr;
};

}  // namespace Zanter
