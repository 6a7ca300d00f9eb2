#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Something has gone wrong. Waits until the player has read what, and goes on by the error's severity: to the menus,
/// or to a new sign-in. Without a player it goes on by itself after a while.
class ClientFlow::StateError : public State<ClientFlow, ErrorInfo> {
public:
  const ErrorInfo& Error() const { return m_error; }
  void Reset();

private:
  void Enter(ErrorInfo errorInfo) override;
  Transition Update() override;
  void Exit() override { m_error = ErrorInfo::None; }

  ErrorInfo m_error;
  bool m_ResetRequested = false;
  Transition m_PostResetState;
  float m_ErrorStateTimer = 0;
};

}  // namespace Zanter
