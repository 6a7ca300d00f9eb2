#pragma once
#include "base/core/StateMachine.h"
#include "base/logging/Logs.h"
#include "base/results/ZanterResult.h"
#include "client/game/online/core/ServiceLimits.h"
#include "engine/event/Event.h"
#include "engine/type/Names.h"

#include <algorithm>
#include <optional>
#include <span>
#include <typeinfo>

namespace Zanter {

class OnlineManager;
struct OnlineSurroundings;

/// One thing that the client does with the online services, or needs before it can: signing in, playlists, matchmaking.
/// The online manager owns all modules and ticks them. A module starts once those that it depends on run, and stops
/// after those that depend on it.
///
/// A module supplies the steps that are its own; each has a default that does nothing and succeeds:
///
///     class PlaylistModule : public OnlineModule {
///     public:
///       explicit PlaylistModule(OnlineManager& manager)
///           : OnlineModule(manager, ZanterResult::Code::Module_Playlist_Disabled) {}
///
///     private:
///       void EnterInit() override;
///       Transition UpdateInit(float deltaTime) override;   // Continue until the answer is there, then Initialized()
///       void Cleanup() override;
///     };
class OnlineModule : public StateMachineOwner {
public:
  using Code = ZanterResult::Code;
  enum class ModuleRequest : uint8_t { None, Start, Stop, Restart };

  struct Dependency {
    Dependency(OnlineModule& module, bool strong = true) : m_Module(&module), m_Strong(strong) {}
    bool Weak() const { return !m_Strong; }
    OnlineModule* m_Module;
    bool m_Strong;
  };
  /// The module waits for a weak dependency that is starting, but gets along without it.
  static Dependency WeakDependency(OnlineModule& module) { return {module, false}; }

  /// Where a call leaves its result for the module to pick up.
  template <class T> struct CallResultWrapper {
    std::optional<T> m_Result;
    bool HasResult() const { return m_Result.has_value(); }
  };

  /// Each module owns a block of result codes: the first says that it is switched off, the second that its start took
  /// too long.
  OnlineModule(OnlineManager& manager, Code disabled);
  OnlineModule(const OnlineModule&) = delete;
  virtual ~OnlineModule() = default;

  /// Once; until then the module ignores requests. `local`: the program runs without online services.
  void Prepare(bool local, std::vector<Dependency> dependencies);
  void Update() { m_StateMachine.Update(); }

  // Requests: they are carried out by the next updates ---------------------------------------------------------------

  void RequestStart() { RequestChange(ModuleRequest::Start); }
  void RequestStop() { RequestChange(ModuleRequest::Stop); }
  /// Requests add up: a stop and a start make a restart, a start and a stop make none.
  void RequestChange(ModuleRequest request);
  /// Leaves everything as it is and cleans up.
  void StopImmediately();

  // State ------------------------------------------------------------------------------------------------------------

  /// With the module and whether it runs now.
  Event<OnlineModule&, bool> RunningChanged;

  /// "Running"; empty before Prepare.
  std::string GetState() const;
  /// "None", "Starting", "Stopping" or "Restarting".
  std::string_view GetRequest() const;
  /// How often it has tried to start.
  uint32_t InitSequenceId() const { return m_InitSequenceId; }

  bool IsStarting() const;
  bool IsStopping() const;
  bool IsInitializing() const { return IsIn(m_Init); }
  /// Nothing is asked of it, either: one that is about to stop doesn't count any more.
  bool IsRunning() const { return IsIn(m_Running) && !HasRequest(); }
  bool IsStopped() const { return (IsIn(m_Idle) || IsIn(m_InitError)) && !HasRequest(); }
  /// It has begun something that needs cleaning up.
  bool IsCommitted() const { return IsInOneOf(m_Init, m_Running, m_TeardownDependents, m_Teardown); }
  bool IsStable() const { return IsRunning() || IsStopped(); }

  /// What came of the last start, and none while that isn't known. When a dependency was the reason, it is that one's
  /// result.
  std::optional<Code> GetInitResult(bool treatDisabledAsSuccess = false) const;
  /// The first failure among the strong dependencies; none while that of one isn't known.
  std::optional<Code> GetDependencyInitResult(bool treatDisabledAsSuccess) const;
  Code GetInitErrorDisabled() const { return m_disabled; }
  Code GetInitErrorTimeout() const { return Code(int32_t(m_disabled) + 1); }

  /// Directly or through others. With `onlyStrong`, the way there leads over strong dependencies only.
  bool IsDependentOn(const OnlineModule& module, bool onlyStrong) const {
    return DependsOn([&](const OnlineModule& other) { return &other == &module; }, onlyStrong);
  }
  /// On a module of exactly that class.
  template <class T> bool IsDependentOn(bool onlyStrong) const {
    return DependsOn([](const OnlineModule& other) { return typeid(other) == typeid(T); }, onlyStrong);
  }
  bool AreAllDependentsListed(std::span<OnlineModule* const> modules) const;

  /// "PlaylistModule Running None"
  virtual std::string ToString() const;

  // Log lines begin with the module's name ---------------------------------------------------------------------------

  template <class... A> void Log(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::INFO, message, arguments...);
  }
  template <class... A> void LogWarning(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::WARNING, message, arguments...);
  }
  template <class... A> void LogError(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::ERROR, message, arguments...);
  }
  template <class... A> void LogAlways(std::string_view message, const A&... arguments) const {
    LogAt(Logs::Level::ALWAYS, message, arguments...);
  }
  /// The line also carries the code's id and name.
  template <class... A> void LogErrorCode(Code code, std::string_view message, const A&... arguments) const {
    ZanterResult(code).LogError(Logs::Cat::ONLINE, "[{0}] - {1}", ClassName(*this), Format(message, arguments...));
  }
  template <class... A> void LogAt(Logs::Level level, std::string_view message, const A&... arguments) const {
    if (!Logs::IsLogLevelActive(Logs::Cat::ONLINE, level)) return;
    const std::string text = sizeof...(A) ? Format(message, arguments...) : std::string(message);
    Logs::Log(Logs::Cat::ONLINE, level, "[{0}] - {1}", ClassName(*this), text);
  }

  OnlineManager& Manager() const { return m_manager; }

protected:
  const OnlineSurroundings& Surroundings() const;
  bool IsLocal() const { return m_Local; }

  // What UpdateInit and UpdateTeardown answer, beside Continue
  static constexpr Transition Continue{};
  Transition Initialized() { return {&m_Running}; }
  Transition NotInitialized(Code error) { return m_InitError.TransitionTo(error); }
  Transition Teardowned() { return m_Idle.TransitionTo(true); }

  // The module's own steps. Times are seconds of the game.
  virtual float GetInitMaxDelay() const { return ServiceLimits::Start; }
  virtual float GetTeardownMaxDelay() const { return ServiceLimits::End; }
  /// False: it is switched off.
  virtual bool CanInit() const;
  virtual void EnterInit() {}
  virtual Transition UpdateInit(float /*deltaTime*/) { return Initialized(); }
  /// In place of UpdateInit once a stop was asked for, so that no silent service holds it up. False: not yet.
  virtual bool AbandonInit() { return true; }
  virtual void ExitInit() {}
  virtual void EnterRunning() {}
  /// False: it can't go on.
  virtual bool UpdateRunning(float /*deltaTime*/) { return true; }
  virtual void ExitRunning() {}
  virtual void EnterTeardown() {}
  virtual Transition UpdateTeardown(float /*deltaTime*/) { return Teardowned(); }
  virtual void ExitTeardown() {}
  /// Releases what the start made, however far it came.
  virtual void Cleanup() {}
  /// At once, inside the request.
  virtual void OnRequestChanged() {}

private:
  enum class Check { Wait, Ready, Failed };

  bool IsIn(const State<>& state) const { return m_StateMachine.IsIn(state); }
  template <class... S> bool IsInOneOf(const S&... states) const { return (IsIn(states) || ...); }
  bool HasRequest() const { return m_ModuleRequest != ModuleRequest::None; }
  bool IsPrepared() const { return m_StateMachine.Current() != nullptr; }
  template <class F> bool DependsOn(F isWanted, bool onlyStrong) const {
    return std::ranges::any_of(m_BootDependencies, [&](const Dependency& dependency) {
      if (isWanted(*dependency.m_Module)) return true;
      return (dependency.m_Strong || !onlyStrong) && dependency.m_Module->DependsOn(isWanted, onlyStrong);
    });
  }
  Check CheckDependencies() const;
  Check CheckDependents() const;
  void SetDeadline(float seconds);
  bool IsTooLate() const;
  float DeltaTime() const;

  void EnterIdle(bool cleanup);
  Transition UpdateIdle();
  void EnterInitDependencies();
  Transition UpdateInitDependencies();
  void EnterInitSelf();
  Transition UpdateInitSelf();
  void EnterRunningBase();
  Transition UpdateRunningBase();
  void ExitRunningBase();
  void EnterTeardownDependents();
  Transition UpdateTeardownDependents();
  void EnterTeardownSelf();
  Transition UpdateTeardownSelf();
  void EnterInitError(Code error);
  Transition UpdateInitError();

  OnlineManager& m_manager;
  const Code m_disabled;
  bool m_Local = true;
  StateMachine m_StateMachine{this};
  CallbackState<bool> m_Idle{"Idle"};  // whether there is something to clean up
  CallbackState<> m_InitDependencies{"InitDependencies"}, m_Init{"Init"}, m_Running{"Running"},
      m_TeardownDependents{"TeardownDependents"}, m_Teardown{"Teardown"};
  CallbackState<Code> m_InitError{"InitError"};
  std::vector<Dependency> m_BootDependencies;  // those that this one needs
  std::vector<Dependency> m_BootDependents;    // those that need this one
  ModuleRequest m_ModuleRequest = ModuleRequest::None;
  double m_WaitExpirationTime = 0;
  uint32_t m_InitSequenceId = 0;
  bool m_CanInit = false;
  bool m_isAbandoningInit = false;
  Code m_error = Code::Module_Generic_Error;  // of the last start that failed
};

}  // namespace Zanter
