#pragma once
#include "base/core/StateMachine.h"
#include "base/logging/Logs.h"
#include "base/results/ZanterResult.h"
#include "client/game/online/core/ServiceTimeouts.h"
#include "engine/event/Event.h"
#include "engine/type/Names.h"

#include <algorithm>
#include <optional>
#include <span>
#include <typeinfo>

namespace Zanter {

class OnlineManager;
struct OnlineContext;

/// One feature that uses the online services or prepares their use, such as signing in, playlists or matchmaking. The
/// online manager owns and updates all modules. A module starts once the modules that it depends on run, and stops
/// after the modules that depend on it.
///
/// A derived class overrides the steps that it needs. By default each step does nothing and succeeds:
///
///     class PlaylistModule : public OnlineModule {
///     public:
///       explicit PlaylistModule(OnlineManager& manager)
///           : OnlineModule(manager, ZanterResult::Code::Module_Playlist_Disabled) {}
///
///     private:
///       void EnterInit() override;
///       Transition UpdateInit(float deltaTime) override;   // returns Continue until the response is there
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
  /// Creates a dependency on a module that is useful but not required: this module waits while the other one is
  /// starting, and starts even if that fails.
  static Dependency WeakDependency(OnlineModule& module) { return {module, false}; }

  /// Stores the result of an asynchronous call until the module reads it.
  template <class T> struct CallResultWrapper {
    std::optional<T> m_Result;
    bool HasResult() const { return m_Result.has_value(); }
  };

  /// `disabled` is the first result code of the block that each module owns. It means that the module is switched off.
  /// The next code means that its start timed out.
  OnlineModule(OnlineManager& manager, Code disabled);
  OnlineModule(const OnlineModule&) = delete;
  virtual ~OnlineModule() = default;

  /// Must be called once. Until then the module ignores requests. `local` is true if the program runs without online
  /// services.
  void Prepare(bool local, std::vector<Dependency> dependencies);
  void Update() { m_StateMachine.Update(); }

  // Requests. The next calls of Update carry them out.

  void RequestStart() { RequestChange(ModuleRequest::Start); }
  void RequestStop() { RequestChange(ModuleRequest::Stop); }
  /// Combines the request with a pending one: a stop and a start become a restart, a start and a stop cancel each
  /// other.
  void RequestChange(ModuleRequest request);
  /// Stops and cleans up within this call, from any state.
  void StopImmediately();

  // State

  /// Raised with this module, and whether it runs now.
  Event<OnlineModule&, bool> RunningChanged;

  /// Returns the name of the current state, such as "Running", or an empty string before Prepare.
  std::string GetState() const;
  /// Returns "None", "Starting", "Stopping" or "Restarting".
  std::string_view GetRequest() const;
  /// Number of attempts to start so far.
  uint32_t InitSequenceId() const { return m_InitSequenceId; }

  bool IsStarting() const;
  bool IsStopping() const;
  bool IsInitializing() const { return IsIn(m_Init); }
  /// Returns whether the module runs and no request is pending. A module that is about to stop no longer counts as
  /// running.
  bool IsRunning() const { return IsIn(m_Running) && !HasRequest(); }
  bool IsStopped() const { return (IsIn(m_Idle) || IsIn(m_InitError)) && !HasRequest(); }
  /// Returns whether the module has begun to start and has not been cleaned up since.
  bool IsCommitted() const { return IsInOneOf(m_Init, m_Running, m_TeardownDependents, m_Teardown); }
  bool IsStable() const { return IsRunning() || IsStopped(); }

  /// Returns the result of the last start, or nullopt while it isn't known. If a dependency prevented the start,
  /// returns the result of that dependency.
  std::optional<Code> GetInitResult(bool treatDisabledAsSuccess = false) const;
  /// Returns the first failure among the strong dependencies, or nullopt while the result of one of them isn't known.
  std::optional<Code> GetDependencyInitResult(bool treatDisabledAsSuccess) const;
  Code GetInitErrorDisabled() const { return m_disabled; }
  Code GetInitErrorTimeout() const { return Code(int32_t(m_disabled) + 1); }

  /// Returns whether this module depends on the other, directly or through further modules. With `onlyStrong`, follows
  /// strong dependencies only.
  bool IsDependentOn(const OnlineModule& module, bool onlyStrong) const {
    return DependsOn([&](const OnlineModule& other) { return &other == &module; }, onlyStrong);
  }
  /// Returns whether this module depends on a module of exactly the class T.
  template <class T> bool IsDependentOn(bool onlyStrong) const {
    return DependsOn([](const OnlineModule& other) { return typeid(other) == typeid(T); }, onlyStrong);
  }
  bool AreAllDependentsListed(std::span<OnlineModule* const> modules) const;

  /// Returns the name, state and request, such as "PlaylistModule Running None".
  virtual std::string ToString() const;

  // Logging. Each line begins with the name of the module.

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
  /// Also logs the id and the name of the result code.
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
  const OnlineContext& Context() const;
  bool IsLocal() const { return m_Local; }

  // UpdateInit and UpdateTeardown return one of these, or Continue while they aren't done.
  static constexpr Transition Continue{};
  Transition Initialized() { return {&m_Running}; }
  Transition NotInitialized(Code error) { return m_InitError.TransitionTo(error); }
  Transition Teardowned() { return m_Idle.TransitionTo(true); }

  // Steps that a derived class can override. Delays are in seconds of game time.
  virtual float GetInitMaxDelay() const { return ServiceTimeouts::Start; }
  virtual float GetTeardownMaxDelay() const { return ServiceTimeouts::End; }
  /// Returns false if the module is switched off.
  virtual bool CanInit() const;
  virtual void EnterInit() {}
  virtual Transition UpdateInit(float /*deltaTime*/) { return Initialized(); }
  /// Called in place of UpdateInit once a stop was requested, so that an unresponsive service can't delay it. Returns
  /// false until the module can stop.
  virtual bool AbandonInit() { return true; }
  virtual void ExitInit() {}
  virtual void EnterRunning() {}
  /// Returns false if the module can't continue to run and must stop.
  virtual bool UpdateRunning(float /*deltaTime*/) { return true; }
  virtual void ExitRunning() {}
  virtual void EnterTeardown() {}
  virtual Transition UpdateTeardown(float /*deltaTime*/) { return Teardowned(); }
  virtual void ExitTeardown() {}
  /// Releases everything that the start created, even if the start wasn't completed.
  virtual void Cleanup() {}
  /// Called immediately when a request is made, before Update carries it out.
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
  bool HasTimedOut() const;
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
  CallbackState<bool> m_Idle{"Idle"};  // the value is whether there is something to clean up
  CallbackState<> m_InitDependencies{"InitDependencies"}, m_Init{"Init"}, m_Running{"Running"},
      m_TeardownDependents{"TeardownDependents"}, m_Teardown{"Teardown"};
  CallbackState<Code> m_InitError{"InitError"};
  std::vector<Dependency> m_BootDependencies;  // modules that this one needs
  std::vector<Dependency> m_BootDependents;    // modules that need this one
  ModuleRequest m_ModuleRequest = ModuleRequest::None;
  double m_WaitExpirationTime = 0;
  uint32_t m_InitSequenceId = 0;
  bool m_CanInit = false;
  bool m_isAbandoningInit = false;
  Code m_error = Code::Module_Generic_Error;  // result of the last start that failed
};

}  // namespace Zanter
