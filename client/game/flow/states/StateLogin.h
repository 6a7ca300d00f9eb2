#pragma once
#include "client/game/flow/client/ClientFlow.h"

namespace Zanter {

/// Signs the player in.
class ClientFlow::StateLogin : public State<ClientFlow> {
  void Enter() override;
  Transition Update() override;
};

}  // namespace Zanter
