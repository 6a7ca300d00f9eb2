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

/// The road of the client through a match. It is the same for each, and so are these objects:
///
///     Stopped -> Connecting -> Connected -> WaitServerArena -> LoadingArena -> Arena -> EndOfMatch -> Stopping ->
///     Stopped
///
/// From anywhere on it a failure leads to Error, which tells the client flow, and a wish to Stopping.
namespace ConnectionStates {

/// Logs how the road is travelled, and tells those who build and end what belongs to a state.
template <class... Args> class ConnectionState : public State<ZanterNetworkManager, Args...> {
public:
  /// Raised after the state's own work.
  Event<> Entered, Exited;

private:
  using Base = State<ZanterNetworkManager, Args...>;
  void InternalCallEnter() override { Log("Enter"), Base::InternalCallEnter(), Entered.Raise(); }
  void InternalCallExit() override { Log("Exit"), Base::InternalCallExit(), Exited.Raise(); }
  void Log(std::string_view step) const {
    Logs::LogAlways(Logs::Cat::NETWORKFLOW, "[NetworkFlow] {0}.{1}()", this->Name(), step);
  }
};

/// Waits for a request to start.
class Stopped : public ConnectionState<> {
public:
  void RequestStart(bool wanted) { m_requestedStart = wanted; }

private:
  void Enter() override { m_requestedStart = false; }
  Transition Update() override;

  bool m_requestedStart = false;
};

/// Waits until the server accepts, or until it is clear that it won't.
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

/// Waits until the server has told who is there.
class Connected : public ConnectionState<> {
public:
  explicit Connected(NotificationManager& notifications);
  /// Drops what an earlier connection has left.
  void Forget() { m_listener.Clear(); }

private:
  Transition Update() override;

  NotificationListener m_listener;  // keeps what comes earlier, too
};

/// Waits until the server says where the match is played.
class WaitServerArena : public ConnectionState<> {
public:
  explicit WaitServerArena(NotificationManager& notifications);
  /// Drops what an earlier connection has left, or this match would be played in the arena of another.
  void Forget() { m_listener.Clear(); }

private:
  void Enter() override;
  Transition Update() override;

  NotificationListener m_listener;
};

/// Loads the arena, and then what everybody looks like.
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

/// The match. Listeners of `Entered` and `Exited` build and end it.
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

/// The players look back on the match, until the client flow stops the connection.
class EndOfMatch : public ConnectionState<> {
  void Enter() override;
};

/// Leaves the server, and the arena.
class Stopping : public ConnectionState<ZanterResult> {
  void Enter(ZanterResult result) override;
  Transition Update() override;
  void OnArenaSceneUnloaded(const std::string& sceneName, Loader::RequestType type, bool success);

  bool m_arenaSceneLoadedOrLoading = false;
  bool m_arenaUnloadRequested = false;
};

/// Tells the client flow what has gone wrong, and stops.
class Error : public ConnectionState<ZanterResult> {
  void Enter(ZanterResult result) override;
  Transition Update() override;

  ZanterResult m_Error;
};

/// Finds out whether datagrams get through at all. It lies beside the road: nothing leads here by itself.
class TestConnect : public ConnectionState<> {
public:
  std::vector<std::string> m_serverIps;  // without any, the test is passed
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
