#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// The player looks back on the match, until he wants to leave it.
class ClientFlow::PostMatch : public State<ClientFlow> {
public:
  void RequestLeave() { m_LeaveRequested = true; }

private:
  void Enter() override;
  Transition Update() override;

  bool m_LeaveRequested = false;
};

}  // namespace Zanter
