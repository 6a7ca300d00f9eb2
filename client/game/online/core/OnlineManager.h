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

/// References to the parts of the program that the online modules use. All of them must outlive the online manager.
struct OnlineContext {
  World& m_world;
  const LaunchCommandLineParams& m_launchOptions;
  const VersionStampData& m_versionStamp;
  Callback<void()> m_requestMainScene;
};

/// Callbacks through which the online modules query the game client. The client flow sets them while it runs.
struct OnlineClient {
  /// Returns the credentials for a sign-in; called for each one. Without an e-mail address, the device itself is the
  /// player's account.
  Callback<QorServices::Credentials()> m_credentials;
  /// JSON data that is sent with the services' own events for the start of the game and the start of the player's
  /// session.
  Callback<std::string()> m_gameStart, m_playerStart;
  /// Returns the number of seconds since the player's last input.
  Callback<float()> m_inactiveSeconds;
};

/// Owns the online modules, and starts and stops them as the player signs in and out. Boot creates the only instance,
/// updates it every frame, and at first runs only the modules that need no sign-in. The client flow calls
/// RunAuthenticated to sign in.
///
/// All other code gets a module from its getter, which returns null unless the module runs. Don't store the pointer,
/// but call the getter at every use:
///
///     if (auto* parameters = manager.ParametersModule()) parameters->…
///
/// ConnectToModule notifies a listener when a module starts or stops.
class OnlineManager {
public:
  using RunningChangedHandler = Event<OnlineModule&, bool>::Listener;

  /// `local` is true if the program runs without online services.
  explicit OnlineManager(OnlineContext context, bool local = false);
  OnlineManager(const OnlineManager&) = delete;
  ~OnlineManager();
  /// Returns the program's only instance, which Boot owns. Null until the launch options are read.
  static OnlineManager* Current() { return s_current; }

  void Update();
  /// Starts the modules that need no sign-in, and stops all others.
  void RunDeauthenticated();
  /// Starts all modules. If the launch options request offline mode, does the same as RunDeauthenticated.
  void RunAuthenticated();
  /// Restarts the modules that failed to start, if the player is signed in. Update also does this some time after a
  /// failure.
  void StartFailedModules();
  OnlineClient m_client;
  /// Requests all modules to stop. Each stops after the modules that depend on it, which takes several frames. Can be
  /// called again in each of them.
  void StopSlowly();
  void StopImmediately();

  // State

  /// Returns whether no module is starting or stopping.
  bool IsStable() const;
  /// Returns whether the main scene is loaded. With `andStable`, additionally requires that no module is starting or
  /// stopping.
  bool IsRunning(bool andStable) const;
  bool IsStopped(bool andStable) const;
  bool IsWaitingForMainScene() const;
  /// Returns the module that runs exactly while the player is signed in. Unlike the getters below, it returns the
  /// module in any state.
  OnlineModule& AuthenticationBarrierModule() const;
  /// Returns whether the player is signed in.
  bool IsRunningAuthenticated(bool andStable) const;
  /// Returns the result of the last sign-in, or nullopt while it isn't known. With `forceError`, returns
  /// Module_Generic_NotAuthenticated instead of nullopt or Success.
  std::optional<ZanterResult::Code> GetAuthenticationResult(bool forceError) const;

  // These return null unless the module runs.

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

  /// Identifies a class of modules, including the classes derived from it.
  struct ModuleType {
    template <class T> static ModuleType Of() {
      return {typeid(T), [](const OnlineModule* module) { return dynamic_cast<const T*>(module) != nullptr; }};
    }
    std::type_index m_id;
    bool (*m_isInstance)(const OnlineModule*);
  };

  /// Calls the handler each time a module of exactly that class has started to run or is about to stop. The two flags
  /// additionally call it immediately for each module of the type that runs, or doesn't run. Returns false if the
  /// handler is empty or already connected.
  bool ConnectToModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                     bool triggerNowIfRunning, bool triggerNowIfNotRunning);
  /// Returns false if the handler wasn't connected. With `simulateRunningStop`, the handler is called a last time as
  /// if the module stopped.
  bool DisconnectFromModuleRunningChanged(ModuleType moduleType, const RunningChangedHandler& handler,
                                          bool simulateRunningStop);
  template <class T>
  bool ConnectToModule(const RunningChangedHandler& handler, bool triggerNowIfRunning, bool triggerNowIfNotRunning) {
    return ConnectToModuleRunningChanged(ModuleType::Of<T>(), handler, triggerNowIfRunning, triggerNowIfNotRunning);
  }
  template <class T> bool DisconnectFromModule(const RunningChangedHandler& handler, bool simulateRunningStop) {
    return DisconnectFromModuleRunningChanged(ModuleType::Of<T>(), handler, simulateRunningStop);
  }
  /// These connect and disconnect handlers for the player signing in and out.
  bool ConnectToAuthenticationModule(const RunningChangedHandler& handler, bool triggerNowIfRunning,
                                     bool triggerNowIfNotRunning);
  bool DisconnectFromAuthenticationModule(const RunningChangedHandler& handler, bool simulateRunningStop);

  /// Returns whether the first module of type T is starting, or has been requested to start.
  template <class T> bool IsStarting() const {
    const OnlineModule* module = Find(ModuleType::Of<T>());
    return module && module->IsStarting();
  }
  /// Returns the start result of the first module of type T, or Module_Generic_NoInstance if there is none.
  template <class T> std::optional<ZanterResult::Code> GetModuleInitResult(bool treatDisabledAsSuccess) const {
    const OnlineModule* module = Find(ModuleType::Of<T>());
    return module ? module->GetInitResult(treatDisabledAsSuccess) : ZanterResult::Code::Module_Generic_NoInstance;
  }

  // These are called by the modules.

  const OnlineContext& Context() const { return m_context; }
  /// Returns false if a launch option has switched the module off. A module that depends on the online parameters must
  /// also be switched on by the services.
  bool IsEnabled(const OnlineModule& module) const;

private:
  void AddAllModules(bool local);
  template <class T> T& AddModule(bool local, std::vector<OnlineModule::Dependency> dependencies);
  bool ModuleRequiresAuthentication(const OnlineModule& module) const;
  OnlineModule* Find(ModuleType moduleType) const;
  std::vector<OnlineModule*> StopOrder() const;
  void OnModuleRunningChanged(OnlineModule& module, bool running);

  static inline OnlineManager* s_current = nullptr;

  const OnlineContext m_context;
  double m_nextStartOfFailed = 0;                        // clock time in seconds
  std::vector<std::unique_ptr<OnlineModule>> m_Modules;  // sorted so that each follows its dependencies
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
