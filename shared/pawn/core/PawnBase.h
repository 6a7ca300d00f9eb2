#pragma once
#include "engine/math/Vec3.h"
#include "shared/netcode/ticks/ControlInputClass.h"
#include "shared/netcode/ticks/GameTime.h"

#include <string>

namespace Zanter {

/// Base class of everything that a player or a bot controls. The brain fills in the command, and the network component
/// calls the update functions.
class PawnBase {
public:
  PawnBase() = default;
  PawnBase(const PawnBase&) = delete;
  virtual ~PawnBase() = default;

  void OnUpdateInterface(float deltaTime) { OnUpdateInternal(deltaTime); }
  void OnCommandTickInterface(const GameTime& commandTime) { OnCommandTickInternal(commandTime); }
  void OnLateUpdateInterface(float deltaTime) { OnLateUpdateInternal(deltaTime); }
  void OnAnimatorIK() { OnUpdateIKInternal(); }

  /// The name is chosen by the player. Display it without markup, and never use it as a format string.
  virtual const std::string& GetName() const = 0;
  virtual uint8_t GetTeamId() const { return 0; }
  /// Velocity in m/s, for pawns that are moved by the physics engine.
  virtual Vec3 GetVelocity() const = 0;

  ControlInputClass m_ControlInput;  // command of the tick that is being simulated

protected:
  virtual void OnUpdateInternal(float /*deltaTime*/) {}
  virtual void OnCommandTickInternal(const GameTime& /*commandTime*/) {}
  virtual void OnLateUpdateInternal(float /*deltaTime*/) {}
  virtual void OnUpdateIKInternal() {}
};

}  // namespace Zanter
