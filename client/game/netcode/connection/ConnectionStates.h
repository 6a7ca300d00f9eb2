#pragma once
#include <atomic>
#include <thread>
#include "base/core/StateMachine.h"
#include "base/events/HubSubscriber.h"
#include "base/events/HubSubscriptions.h"
#include "base/results/ZanterResult.h"
#include "client/game/netcode/connection/NotificationListener.h"
#include "client/game/startup/scenes/Loader.h"

namespace Zanter {

class NotificationManager;
class ZanterNetworkManager;
struct SpawnInfoMessageData;

/// The states of the client's connection from the start to the end of a match. The same state objects are used for
/// every match.
///
///     Stopped -> Connecting -> Connected -> WaitServerArena -> LoadingArena -> Arena -> EndOfMatch -> Stopping ->
///     Stopped
///
/// In any state, a failure leads to Error, which reports it to the client flow, and a request to disconnect leads to
/// Stopping.
namespace ConnectionStates {

/// Base of all states. Logs when the state is entered and left, and raises events, so that other classes can create and
/// destroy what they need during the state.
template <class... Args> class ConnectionState : public State<ZanterNetworkManager, Args...> {
public:
  /// Raised after the state's own Enter or Exit.
  Event<> Entered, Exited;

private:
  using Base = State<ZanterNetworkManager, Args...>;
  void InternalCallEnter() override { Log("Enter"), Base::InternalCallEnter(), Entered.Raise(); }
  void InternalCallExit() override { Log("Exit"), Base::InternalCallExit(), Exited.Raise(); }
  void Log(std::string_view step) const {
    Logs::LogAlways(Logs::Cat::NETWORKFLOW, "[NetworkFlow] {0}.{1}()", this->Name(), step);
  }
};

/// Waits for a request to connect.
class Stopped : public ConnectionState<> {
public:
  void RequestStart(bool wanted) { m_requestedStart = wanted; }

private:
  void Enter() override { m_requestedStart = false; }
  Transition Update() override;

  bool m_requestedStart = false;
};

/// Waits until the server accepts the client, or until the attempt has failed.
class Connecting : public ConnectionState<> {
public:
  void SetConnected() { m_isConnected = true; }
  void Fail(Transition transition) { m_failureTransition = transition; }

private:
  void Enter() override;
  Transition Update() override;

  Transition m_failureTransition;
  bool m_isConnected = false;
};

/// Waits until the server reports the connected players.
class Connected : public ConnectionState<> {
public:
  explicit Connected(NotificationManager& notifications);
  /// Drops messages of an earlier connection.
  void Forget() { m_listener.Clear(); }

private:
  Transition Update() override;

  NotificationListener m_listener;  // also keeps messages that arrive before this state is entered
};

/// Waits until the server names the arena of the match.
class WaitServerArena : public ConnectionState<> {
public:
  explicit WaitServerArena(NotificationManager& notifications);
  /// Drops messages of an earlier connection. Otherwise this match would load the arena of the earlier one.
  void Forget() { m_listener.Clear(); }

private:
  void Enter() override;
  Transition Update() override;

  NotificationListener m_listener;
};

/// Loads the arena, and then the models of all players.
class LoadingArena : public ConnectionState<> {
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void SetHurried(bool isHurried);
  void OnArenaSceneLoaded(const std::string& sceneName, Loader::RequestType type, bool success);
  void OnPresetsAndPartsLoaded(SpawnInfoMessageData& pawn);

  bool m_isArenaMissing = false;
  size_t m_onPresetsAndPartsLoadedCounter = 0;
};

/// The match is running. It is created and destroyed by listeners of `Entered` and `Exited`.
class Arena : public ConnectionState<>, public HubSubscriber {
public:
  bool IsReady() const { return m_ready; }

private:
  void Enter() override;
  Transition Update() override;
  void Exit() override;
  void OnAllPlayersReady() { m_ready = true; }
  void OnMatchEndedEvent();

  HubSubscriptions m_hub;
  bool m_ready = false;
  bool m_reachedEndOfMatch = false;
};

/// Shows the results of the match until the client flow stops the connection.
class EndOfMatch : public ConnectionState<> {
  void Enter() override;
};

/// Disconnects from the server and unloads the arena.
class Stopping : public ConnectionState<ZanterResult> {
  void Enter(ZanterResult result) override;
  Transition Update() override;
  void OnArenaSceneUnloaded(const std::string& sceneName, Loader::RequestType type, bool success);

  bool m_arenaSceneLoadedOrLoading = false;
  bool m_arenaUnloadRequested = false;
};

/// Reports the error to the client flow, then continues with Stopping.
class Error : public ConnectionState<ZanterResult> {
  void Enter(ZanterResult result) override;
  Transition Update() override;

  ZanterResult m_Error;
};

/// Tests whether UDP packets reach the servers. No other state leads to this one.
class TestConnect : public ConnectionState<> {
public:
  std::vector<std::string> m_serverIps;  // if empty, the test passes
  uint16_t m_serverPort = 7000;
  int m_receiveTimeout = 5000;  // milliseconds
  int m_retry = 5;

private:
  void Enter() override;
  Transition Update() override;
  void Exit() override { m_testConnectThread = {}; }
  void Begin();
  bool Ping(const std::string& address, const std::stop_token& stop) const;

  bool m_hasBegun = false;
  std::atomic<bool> m_testConnectSucceeded = false, m_testConnectCompleted = false;
  std::jthread m_testConnectThread;
};

class Unconnectable : public State<ZanterNetworkManager> {};

struct All {
  explicit All(NotificationManager& notifications) : m_connected(notifications), m_waitServerArena(notifications) {}

  Stopped m_stopped;
  Connecting m_connecting;
  Connected m_connected;
  WaitServerArena m_waitServerArena;
  LoadingArena m_loadingArena;
  Arena m_arena;
  EndOfMatch m_endOfMatch;
  Stopping m_stopping;
  Error m_error;
  TestConnect m_testConnect;
  Unconnectable m_unconnectable;
};

}  // namespace ConnectionStates
}  // namespace Zanter
