#pragma once
#include "engine/math/Vec3.h"

namespace Zanter {

class RangedAttackAbility;
class SimpleAttackAbility;
class TeleportAbility;
struct CollisionPhaseData;

/// What abilities do to the arena and to other pawns. Only a server has one: clients play the same abilities for their
/// timing and looks, and learn the results from snapshots. It is called inside the owner's tick, before the owner
/// moves.
class IAbilityAuthority {
public:
  /// In every tick of a collision phase.
  virtual void Swing(SimpleAttackAbility& attack, const CollisionPhaseData& phase) = 0;
  /// Once for each shot, also for each of a trail. Its cost is paid.
  virtual void Shoot(RangedAttackAbility& attack) = 0;
  /// The destination is on walkable ground.
  virtual void Teleport(TeleportAbility& ability, Engine::Vec3 destination) = 0;

protected:
  ~IAbilityAuthority() = default;
};

}  // namespace Zanter
