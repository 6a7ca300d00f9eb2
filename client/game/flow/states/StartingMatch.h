#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Joins the game server and loads the arena. It has its own state machine for these steps.
class ClientFlow::StartingMatch : public State<ClientFlow, bool>, public StateMachineOwner {
public:
  StartingMatch();
  void RequestLeave();
  /// Restarts or stops the time limit. It applies while the client joins the server, which may not respond, and starts
  /// again when the arena loads.
  void EnableArenaLoadingTimeoutCountdown(bool enable);

private:
  /// Waits until the connection of the previous match has been closed.
  class WaitNetworkFlow : public State<StartingMatch, bool> {
    void Enter(bool isRematch) override;
    Transition Update() override;
    bool m_isRematch = false;
  };
  class StartingNetworkFlow : public State<StartingMatch, bool> {
    void Enter(bool isRematch) override;
    Transition Update() override;
    bool m_hasBegun = false;
  };
  class Ready : public State<StartingMatch> {
    void Enter() override;
  };
  class Aborted : public State<StartingMatch> {
    void Enter() override;
  };

  void Enter(bool isRematch) override;
  Transition Update() override;
  void Exit() override { m_InnerStateMachine.Shutdown(); }

  bool HasTimedOut() const;
  ZanterNetworkManager& Network() const { return Owner()->Network(); }

  Zanter::StateMachine m_InnerStateMachine{this};
  WaitNetworkFlow m_waitNetworkFlow;
  StartingNetworkFlow m_startingNetworkFlow;
  Ready m_ready;
  Aborted m_aborted;
  bool m_isArenaLoading = false;
  std::optional<double> m_arenaLoadingStartTime;  // seconds of real time; nullopt while there is no time limit
};

}  // namespace Zanter
