#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Shows the results of the match until the player leaves.
class ClientFlow::PostMatch : public State<ClientFlow> {
public:
  void RequestLeave() { m_LeaveRequested = true; }

private:
  void Enter() override;
  Transition Update() override;

  bool m_LeaveRequested = false;
};

}  // namespace Zanter
