#pragma once
#include "engine/math/Vec3.h"
#include "shared/netcode/ticks/ControlInputClass.h"
#include "shared/netcode/ticks/GameTime.h"

#include <string>

namespace Zanter {

/// A body that a player or a bot steers. Its brain fills the command, its network component calls it.
class PawnBase {
public:
  PawnBase() = default;
  PawnBase(const PawnBase&) = delete;
  virtual ~PawnBase() = default;

  void OnUpdateInterface(float deltaTime) { OnUpdateInternal(deltaTime); }
  void OnCommandTickInterface(const GameTime& commandTime) { OnCommandTickInternal(commandTime); }
  void OnLateUpdateInterface(float deltaTime) { OnLateUpdateInternal(deltaTime); }
  void OnAnimatorIK() { OnUpdateIKInternal(); }

  /// Chosen by its player: show it without markup, and never as a format.
  virtual const std::string& GetName() const = 0;
  virtual uint8_t GetTeamId() const { return 0; }
  /// Of a pawn that the physics moves, in m/s.
  virtual Vec3 GetVelocity() const = 0;

  ControlInputClass m_ControlInput;  // of the tick that is simulated

protected:
  virtual void OnUpdateInternal(float /*deltaTime*/) {}
  virtual void OnCommandTickInternal(const GameTime& /*commandTime*/) {}
  virtual void OnLateUpdateInternal(float /*deltaTime*/) {}
  virtual void OnUpdateIKInternal() {}
};

}  // namespace Zanter
