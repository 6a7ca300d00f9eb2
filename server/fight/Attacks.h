#pragma once
#include "server/fight/Projectiles.h"
#include "shared/abilities/system/IAbilityAuthority.h"

namespace Zanter {
class RangedAttackAbilityData;
}

namespace Zanter::Server {

/// Carries out what abilities do to the arena. It notes their swings and shots while the pawns play a tick, and judges
/// them when all have moved: so the order of the seats favours nobody.
///
/// A player sees the others as they were a moment ago. His swings and hitscan shots meet them there.
class Attacks final : public IAbilityAuthority {
public:
  /// After the pawns have been spawned.
  Attacks(Contacts& contacts, Projectiles& projectiles);

  void Play();

private:
  /// What a skater's abilities have asked for.
  struct Intent {
    Attack m_swing;                               // lasts as long as its attack id
    const CollisionPhaseData* m_phase = nullptr;  // of this tick
    const RangedAttackAbilityData* m_shot = nullptr;
    const BaseProjectileData* m_projectile = nullptr;  // of that shot
    std::optional<Vec3> m_marker;                      // where that is aimed
  };

  void Swing(SimpleAttackAbility& attack, const CollisionPhaseData& phase) override;
  void Shoot(RangedAttackAbility& attack) override;
  void Teleport(TeleportAbility& ability, Vec3 destination) override;

  Skater& SkaterOf(const PawnProto& pawn) const { return *m_simulation.FindSkater(pawn.NetworkID()); }
  void PlaySwing(Attack& swing, const CollisionPhaseData& phase);
  void FireHitscan(Skater& shooter, const RangedAttackAbilityData& shot);
  void FireProjectile(Skater& shooter, const RangedAttackAbilityData& shot, const Intent& intent);

  Contacts& m_contacts;
  Simulation& m_simulation;
  Projectiles& m_projectiles;
  std::vector<Intent> m_intents;  // by skater
};

}  // namespace Zanter::Server
