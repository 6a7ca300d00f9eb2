#include "server/fight/Attacks.h"

#include "shared/abilities/kinds/MovementAbilities.h"
#include "shared/abilities/kinds/RangedAttackAbility.h"
#include "shared/abilities/kinds/SimpleAttackAbility.h"
#include "shared/abilities/system/AbilityUtils.h"

namespace Zanter::Server {

Attacks::Attacks(Contacts& contacts, Projectiles& projectiles)
    : m_contacts(contacts),
      m_simulation(contacts.GetSimulation()),
      m_projectiles(projectiles),
      m_intents(m_simulation.Skaters().size()) {}

// Called while the pawns are simulated

void Attacks::Swing(SimpleAttackAbility& attack, const CollisionPhaseData& phase) {
  Skater& owner = SkaterOf(attack.Owner());
  Intent& intent = m_intents[owner.Index()];
  intent.m_phase = &phase;
  const uint32_t id = attack.AttackId();
  if (intent.m_swing.m_owner && intent.m_swing.m_id == id) return;
  const SimpleAttackAbilityData& data = attack.Data();
  intent.m_swing = {.m_owner = &owner, .m_zones = &data, .m_filters = data.m_PawnInteractionFilters, .m_id = id};
}

void Attacks::Shoot(RangedAttackAbility& attack) {
  Intent& intent = m_intents[SkaterOf(attack.Owner()).Index()];
  intent.m_shot = &attack.Data();
  intent.m_projectile = attack.ProjectileData();
  intent.m_marker = attack.PrevizObjectPosition();
}

void Attacks::Teleport(TeleportAbility& ability, Vec3 destination) {
  Skater& owner = SkaterOf(ability.Owner());
  owner.Teleport(destination);
  if (const Ref<BaseProjectileData>& mark = ability.Data().m_ProjectileData) {
    m_projectiles.LaunchNext({mark.Get(), &owner, {.m_Position = owner.Position()}});
  }
}

// Called after all pawns have moved

void Attacks::Tick() {
  for (Skater& skater : m_simulation.Skaters()) {
    Intent& intent = m_intents[skater.Index()];
    if (const CollisionPhaseData* phase = std::exchange(intent.m_phase, nullptr)) PlaySwing(intent.m_swing, *phase);
    if (const RangedAttackAbilityData* shot = std::exchange(intent.m_shot, nullptr)) {
      shot->IsHitscan() ? FireHitscan(skater, *shot) : FireProjectile(skater, *shot, intent);
    }
  }
}

/// If a phase enlarges the weapon's collider, the swing reaches that much further, and in all directions.
void Attacks::PlaySwing(Attack& swing, const CollisionPhaseData& phase) {
  const float extra = phase.m_IsOverridingCollider ? phase.m_ColliderRadiusModifier : 0;
  const float reach = Contacts::SwingReach + extra, angle = extra > 0 ? 180 : Contacts::SwingAngle;
  for (Skater& target : m_simulation.Skaters()) {
    if (!m_contacts.CanHit(swing, target)) continue;
    const auto hit = m_contacts.FindInSwing(*swing.m_owner, target, swing.m_owner->SeenTick(), reach, angle);
    if (hit) m_contacts.Resolve(swing, *hit);
  }
}

void Attacks::FireHitscan(Skater& shooter, const RangedAttackAbilityData& shot) {
  constexpr float capsuleRadius = 0.35f;  // the multiplier scales this
  const float radius = shot.m_OverrideHitscanColliderScalingMultiplier
                           ? (shot.m_HitscanColliderScalingMultiplier - 1) * capsuleRadius
                           : 0;
  Attack attack{&shooter, &shot, shot.m_PawnInteractionFilters, ContactParameters::ContactType::Ranged,
                shooter.Pawn().IncrementAttackId()};
  const Ray sight = shooter.Sight();
  const std::optional<RayHit> wall = m_simulation.FindObstacle(sight.m_origin, sight.At(shot.m_HitscanRange));
  const Vec3 end = wall ? wall->m_point : sight.At(shot.m_HitscanRange);
  const std::optional<Hit> hit = m_contacts.SweepSphere(attack, sight.m_origin, end, radius, shooter.SeenTick());
  if (hit) m_contacts.Resolve(attack, *hit);

  const auto& mark = hit ? shot.m_HitscanPlayerImpactProjectileData : shot.m_HitscanWorldImpactProjectileData;
  if (!mark || (!hit && !wall)) return;
  const Vec3 position = hit ? hit->m_point : end, normal = hit ? -sight.m_direction : wall->m_normal;
  m_projectiles.LaunchNext({mark.Get(), &shooter, {.m_Position = position, .m_LaunchDirection = normal}});
}

/// Returns the direction in which a projectile starts. The view of a player who is locked on to an opponent points at
/// where they were a moment ago, and the player can't aim ahead. So the shot goes to where the opponent is now. It
/// doesn't anticipate how they move during its flight. It leaves at most 30 degrees aside from the view, even if the
/// opponent has dodged past the player or teleported.
Vec3 Attacks::FindShotDirection(const Skater& shooter) const {
  constexpr float minDistance = 4;  // metres; so that a shot at a near opponent doesn't leave far to the side
  const Ray sight = shooter.Sight();
  const ControlInputClass& command = shooter.Pawn().m_ControlInput;
  const Skater* target =
      command.m_CamTargetLocked ? m_simulation.FindSkater(command.m_BillboardLockTargetNetworkID) : nullptr;
  if (!target) return sight.m_direction;
  const Vec3 moved = target->Position() - target->PositionAt(shooter.SeenTick());
  const float distance = Max(Distance(sight.m_origin, target->Chest() - moved), minDistance);
  return (sight.m_direction * distance + ClampLength(moved, distance / 2)).Normalized();
}

void Attacks::FireProjectile(Skater& shooter, const RangedAttackAbilityData& shot, const Intent& intent) {
  using From = RangedAttackAbilityData::SpawningPositionFrom;
  if (!intent.m_projectile) return;
  const Ray sight = shooter.Sight();
  const ProjectilePoolID kind = intent.m_projectile->GetPoolID();
  const bool flies = kind == ProjectilePoolID::Simple || kind == ProjectilePoolID::Boomerang;

  Vec3 position = sight.m_origin;
  if (shot.HasAimMarker()) {
    if (!intent.m_marker) return shooter.Abilities().ClearCooldown(&shot);  // there was no room for it
    position = *intent.m_marker;
  } else if (!flies || shot.m_SpawningFrom != From::Root) {
    const Vec3 ahead = Vec3{sight.m_direction.x, 0, sight.m_direction.z}.Normalized();
    position = shooter.Position() + ahead * shot.m_SpawnOffset;
    if (AbilityUtils::IsBehindDoor(shooter.Pawn(), position)) return;
  }
  const Vec3 direction = flies ? FindShotDirection(shooter) : sight.m_direction;
  m_projectiles.LaunchNext(
      {intent.m_projectile, &shooter, {.m_Position = position, .m_LaunchDirection = direction}, &shot});
}

}  // namespace Zanter::Server
