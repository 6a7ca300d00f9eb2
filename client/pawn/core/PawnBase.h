#pragma once
#include "client/netcode/ticks/ControlInputClass.h"
#include "client/netcode/ticks/GameTime.h"

#include <string>

namespace Zanter {

/// A body that a player or a bot steers. Its brain fills the command, its network component calls it.
class PawnBase {
public:
  PawnBase() = default;
  PawnBase(const PawnBase&) = delete;
  virtual ~PawnBase() = default;

  virtual void OnUpdate(float /*deltaTime*/) {}
  virtual void OnCommandTick(const GameTime& /*commandTime*/) {}
  virtual void OnLateUpdate(float /*deltaTime*/) {}

  /// Chosen by its player: show it without markup, and never as a format.
  virtual const std::string& GetName() const = 0;
  virtual uint8_t GetTeamId() const { return 0; }

  ControlInputClass m_ControlInput;  // of the tick that is simulated
};

}  // namespace Zanter
