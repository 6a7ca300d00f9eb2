#pragma once
#include "server/fight/Projectiles.h"
#include "shared/abilities/system/IAbilityAuthority.h"

namespace Zanter {
class RangedAttackAbilityData;
}

namespace Zanter::Server {

/// Carries out what abilities do to the arena. It records swings and shots while the pawns are simulated, and tests
/// them after all pawns have moved, so that the order of the seats has no influence.
///
/// Players see the others as they were a moment ago. Their swings and hitscan shots are tested against those earlier
/// positions.
class Attacks final : public IAbilityAuthority {
public:
  /// The pawns must have been spawned already.
  Attacks(Contacts& contacts, Projectiles& projectiles);

  void Tick();

private:
  /// What the abilities of a skater have requested in this tick.
  struct Intent {
    Attack m_swing;                               // kept as long as its attack id stays the same
    const CollisionPhaseData* m_phase = nullptr;  // null unless the weapon hits in this tick
    const RangedAttackAbilityData* m_shot = nullptr;
    const BaseProjectileData* m_projectile = nullptr;  // the shot's projectile
    std::optional<Vec3> m_marker;                      // where the shot's marker is
  };

  void Swing(SimpleAttackAbility& attack, const CollisionPhaseData& phase) override;
  void Shoot(RangedAttackAbility& attack) override;
  void Teleport(TeleportAbility& ability, Vec3 destination) override;

  Skater& SkaterOf(const PawnProto& pawn) const { return *m_simulation.FindSkater(pawn.NetworkID()); }
  void PlaySwing(Attack& swing, const CollisionPhaseData& phase);
  void FireHitscan(Skater& shooter, const RangedAttackAbilityData& shot);
  Vec3 FindShotDirection(const Skater& shooter) const;
  void FireProjectile(Skater& shooter, const RangedAttackAbilityData& shot, const Intent& intent);

  Contacts& m_contacts;
  Simulation& m_simulation;
  Projectiles& m_projectiles;
  std::vector<Intent> m_intents;  // one for each skater
};

}  // namespace Zanter::Server
