#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Shows an error until the player has read it. Its severity determines whether the menus or a new sign-in follow. If
/// the player doesn't react, the state ends by itself after a while. Only an error of severity Shutdown stays.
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
