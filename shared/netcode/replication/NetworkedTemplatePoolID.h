#pragma once
#include <cstdint>

namespace Zanter {

/// Ids of the object pools for projectiles and visible parts of abilities.
enum class NetworkedTemplatePoolID : int32_t {
  Invalid = -1,
  Arrow,
  ArcherTrap,
  HeavyArrowExplosion,
  SwordThrow,
  RockWall,
  AcidPuddle,
  FirePull,
  Flask,
  FlaskExplosion,
  Warp,
  HealingCircle,
  HitscanArrow,
  WorldHitscanImpact,
  TrapArrow,
  ExplosiveArrow,
  PlayerHitscanImpact,
  FlaskCharge1,
  FlaskCharge2,
  FlaskExplosionCharge1,
  FlaskExplosionCharge2,
  HealingFlask,
};

}  // namespace Zanter
