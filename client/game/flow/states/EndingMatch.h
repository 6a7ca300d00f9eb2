#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Lasts a single update between Match and PostMatch, and closes the connection.
class ClientFlow::EndingMatch : public State<ClientFlow> {
public:
  void RequestLeave() { m_LeaveRequested = true; }

private:
  void Enter() override;
  Transition Update() override;
  void Exit() override;

  bool m_LeaveRequested = false;
};

}  // namespace Zanter
