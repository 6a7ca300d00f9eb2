#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// No player is signed in. Waits for a request to sign in.
class ClientFlow::Booting : public State<ClientFlow, ClientFlow::BootingContext> {
public:
  BootingContext LastBootingContext() const { return m_lastBootingContext; }

private:
  void Enter(BootingContext bootingContext) override;
  Transition Update() override;

  BootingContext m_lastBootingContext = BootingContext::None;
};

}  // namespace Zanter
