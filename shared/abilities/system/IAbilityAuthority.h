#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {

class RangedAttackAbility;
class SimpleAttackAbility;
class TeleportAbility;
struct CollisionPhaseData;

/// Lets abilities affect the arena and other pawns. Only a server has an implementation: clients play the same
/// abilities for timing and visuals, and receive the results in snapshots. Functions are called inside the owner's
/// tick, before the owner moves.
class IAbilityAuthority {
public:
  /// Called in every tick of a collision phase.
  virtual void Swing(SimpleAttackAbility& attack, const CollisionPhaseData& phase) = 0;
  /// Called once for each shot, including each one of a trail. The cost is already paid.
  virtual void Shoot(RangedAttackAbility& attack) = 0;
  /// `destination` is on walkable ground, and no door is in the way.
  virtual void Teleport(TeleportAbility& ability, Engine::Vec3 destination) = 0;

protected:
  ~IAbilityAuthority() = default;
};

}  // namespace Zanter
