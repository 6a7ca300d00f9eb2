#pragma once
#include "client/online/core/OnlineModule.h"
#include "services/IFacade.h"

#include <memory>

namespace Engine {
class World;
}

namespace Zanter {

class ConfigurationModule;
class LaunchCommandLineParams;
class LoggerModule;
class MainModule;
class MatchmakingModule;
class ParametersModule;
class PlaylistModule;
class QorservicesModule;
class VersionModule;
class VersionStampData;

/// What the online modules need of the program around them.
struct OnlineSurroundings {
  World& m_world;
  const LaunchCommandLineParams& m_launchOptions;
  const VersionStampData& m_versionStamp;
  Call<void()> m_requestMainScene;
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

  void Update();
  /// Starts what needs no sign-in; everything else stops.
  void RunDeauthenticated();
  /// Starts everything, unless the launch options say that the client stays offline. Without an e-mail address the
  /// device itself is the player's account.
  void RunAuthenticated(QorServices::Credentials credentials = {});
  /// Each module ends after those that need it, which takes some frames. May be called again in each of them.
  void StopSlowly();
  void StopImmediately();

  // State ------------------------------------------------------------------------------------------------------------

  /// No module is on its way up or down.
  bool IsStable() const;
  /// Whether the main scene is there.
  bool IsRunning(bool andStable) const;
  bool IsStopped(bool andStable) const;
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
  Zanter::MatchmakingModule* MatchmakingModule() const;

  /// Calls the handler when the module has started to run and when it is about to stop; with the flags also now, if the
  /// module runs or doesn't. False when the handler is connected already.
  template <class T>
  bool ConnectToModule(const RunningChangedHandler& handler, bool triggerNowIfRunning, bool triggerNowIfNotRunning) {
    return Connect(TypeName<T>(), handler, triggerNowIfRunning, triggerNowIfNotRunning);
  }
  /// False when the handler wasn't connected. `simulateRunningStop` tells it a last time that the module stops.
  template <class T> bool DisconnectFromModule(const RunningChangedHandler& handler, bool simulateRunningStop) {
    return Disconnect(TypeName<T>(), handler, simulateRunningStop);
  }
  template <class T> std::optional<ZanterResult::Code> GetModuleInitResult(bool treatDisabledAsSuccess) const {
    const OnlineModule* module = Find(TypeName<T>());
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
  OnlineModule* Find(std::string_view className) const;
  bool Connect(std::string_view className, const RunningChangedHandler& handler, bool triggerNowIfRunning,
               bool triggerNowIfNotRunning);
  bool Disconnect(std::string_view className, const RunningChangedHandler& handler, bool simulateRunningStop);

  const OnlineSurroundings m_surroundings;
  std::vector<std::unique_ptr<OnlineModule>> m_Modules;  // each after those that it depends on
  std::vector<std::string> m_ModuleNames;                // at the same places: some are looked for in every frame
  Zanter::ConfigurationModule* m_ConfigurationModule = nullptr;
  Zanter::LoggerModule* m_LoggerModule = nullptr;
  Zanter::MainModule* m_MainModule = nullptr;
  Zanter::QorservicesModule* m_QorservicesModule = nullptr;
  Zanter::ParametersModule* m_ParametersModule = nullptr;
  Zanter::VersionModule* m_VersionModule = nullptr;
  Zanter::PlaylistModule* m_PlaylistModule = nullptr;
  Zanter::MatchmakingModule* m_MatchmakingModule = nullptr;
};

}  // namespace Zanter
