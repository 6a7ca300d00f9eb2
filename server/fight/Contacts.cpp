#include "server/fight/Contacts.h"

#include "engine/physics/CharacterController.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/ContactResolutionSettings.h"
#include "shared/abilities/system/AbilityUtils.h"

namespace Zanter::Server {
namespace {

using ContactType = ContactParameters::ContactType;

/// The hit volume of a skater at some moment.
struct HitCapsule {
  HitCapsule(const Skater& skater, Vec3 feet)
      : m_feet(feet), m_radius(skater.Pawn().CharacterController().Radius()), m_height(skater.Pawn().Height()) {}

  /// Returns the point of the capsule's axis that is nearest to `point`.
  Vec3 AxisNear(Vec3 point) const {
    return {m_feet.x, Clamp(point.y, m_feet.y + m_radius, m_feet.y + m_height - m_radius), m_feet.z};
  }
  float DistanceTo(Vec3 point) const { return Distance(point, AxisNear(point)) - m_radius; }

  /// Returns the point of a segment that is nearest to the capsule: first as seen from above, then corrected for the
  /// capsule's ends.
  Vec3 NearestOn(Vec3 from, Vec3 to) const {
    const Vec3 line = to - from, flat{line.x, 0, line.z};
    const auto along = [&](Vec3 point, Vec3 direction) {
      return from + line * Clamp01(Dot(point - from, direction) / Max(direction.SquaredLength(), 1e-8f));
    };
    return along(AxisNear(along(m_feet, flat)), line);
  }
  ColliderParts PartsAt(Vec3 point) const {
    return point.y >= m_feet.y + m_height - Contacts::HeadHeight ? ColliderParts::Head : ColliderParts::Spine;
  }

  Vec3 m_feet;
  float m_radius, m_height;
};

/// A rule without attack types, or with an angle above 360 degrees, defends from every side, even against hits that
/// can't be blocked.
bool HoldsAllRound(const DefensePhaseContactData& rule) {
  return rule.m_AttackTypes == AttackTypes::None || rule.m_ContactSuccessAngle.x > 360;
}

/// Returns the health that the target has lost immediately.
float ApplyEffects(const ContactParameters& contact, float damageRatio, Skater& target, Skater& attacker) {
  const float health = target.Pawn().GetAttributeValue(GameplayAttributeType::Health);
  for (const Ref<GameplayEffectData>& effect : contact.m_GameplayEffectData) {
    const bool isDamage = effect->m_AttributeType == GameplayAttributeType::Health && effect->m_Value < 0;
    if (isDamage && damageRatio == 0) continue;
    target.Abilities().ApplyGameplayEffect(*effect, effect->m_Value * (isDamage ? damageRatio : 1), &attacker.Pawn());
  }
  return health - target.Pawn().GetAttributeValue(GameplayAttributeType::Health);
}

}  // namespace

// Finding hits

bool Contacts::CanHit(const Attack& attack, const Skater& target) const {
  using enum PawnInteractionFilters;
  if (!m_isFight || attack.m_hitSkaters[target.Index()] || target.Pawn().IsDeadOrSuspended()) return false;
  if (target.Team() == attack.m_owner->Team()) {
    if (AbilityUtils::IsAValidPawn(target.Pawn(), attack.m_owner->Pawn(), attack.m_filters)) return true;
    if (&target == attack.m_owner || !m_simulation.FriendlyFireRules().m_IsOn) return false;
  }
  // Not by the defence phase, because a dodge's doesn't apply while an earlier ability has one, such as guard.
  return HasAny(attack.m_filters, Enemies) && !target.Abilities().HasAtLeastOneTag(AbilityTags::Invulnerable, true);
}

std::optional<Hit> Contacts::FindInSwing(const Skater& attacker, Skater& target, int32_t tick, float reach,
                                         float angle) const {
  const HitCapsule capsule(target, target.PositionAt(tick));
  const Ray sight = attacker.Sight();
  const float distance = capsule.DistanceTo(sight.m_origin);
  if (distance > reach) return std::nullopt;
  const Vec3 aim = capsule.NearestOn(sight.m_origin, sight.At(reach + capsule.m_radius)), point = capsule.AxisNear(aim);
  // Skaters can overlap for a moment. A target that is this close counts as being in every direction.
  const bool isInView = distance < capsule.m_radius / 2 || Angle(sight.m_direction, point - sight.m_origin) <= angle;
  if (!isInView || IsShielded(sight.m_origin, point, capsule.m_radius)) return std::nullopt;
  return Hit{&target, point, capsule.PartsAt(aim)};
}

std::optional<Hit> Contacts::SweepSphere(const Attack& attack, Vec3 from, Vec3 to, float radius, int32_t tick) const {
  std::optional<Hit> first;
  for (Skater& target : m_simulation.Skaters()) {
    const HitCapsule capsule(target, target.PositionAt(tick));
    const Vec3 point = capsule.NearestOn(from, to);
    if (capsule.DistanceTo(point) > radius || !CanHit(attack, target) ||
        IsShielded(point, capsule.AxisNear(point), capsule.m_radius))
      continue;
    if (!first || Distance(from, point) < Distance(from, first->m_point))
      first = {&target, point, capsule.PartsAt(point)};
  }
  return first;
}

bool Contacts::IsInArea(const Skater& target, Vec3 centre, float radius) const {
  constexpr float aboveFloor = 0.3f;
  const HitCapsule capsule(target, target.Position());
  return capsule.DistanceTo(centre) <= radius &&
         !IsShielded(centre + Vec3::Up * aboveFloor, target.Chest(), capsule.m_radius);
}

bool Contacts::IsShielded(Vec3 from, Vec3 middle, float radius) const {
  return m_simulation.FindObstacle(from, MoveTowards(middle, from, radius)).has_value();
}

// Resolving hits

const ContactResolutionSettings* Contacts::SettingsOf(const Skater& skater) const {
  const Ref<ContactResolutionSettings>& ofCharacter = skater.Pawn().Settings().m_ContactResolutionSettingsOverride;
  return (ofCharacter ? ofCharacter : m_simulation.Tables().m_GlobalConfigs->m_ContactResolutionSettings).Get();
}

const HitReactionAbilityData* Contacts::Resolve(Attack& attack, const Hit& hit) {
  Skater &target = *hit.m_target, &attacker = *attack.m_owner;
  attack.m_hitSkaters.set(target.Index());
  ContactParameters contact;
  contact.Setup(attacker.Id(), attack.m_projectile, attack.m_id, attack.m_type,
                attack.m_zones->GetCurrentHitCollider(hit.m_parts), hit.m_parts);
  const AttackType type = contact.m_AttackType;

  const ContactResolutionSettings* settings = SettingsOf(target);
  const DefensePhaseData& defence = *target.Pawn().Context().m_DefensePhaseData;
  bool isInFront = false;
  const HitReactionAbilityData* reaction =
      defence.GetOverrideContatctAbilityData(target.Pawn(), attacker.Pawn(), contact.m_ForceContactFailure,
                                             settings ? settings->GetHitReactionForType(type).Get() : nullptr,
                                             contact.m_ExoticContactResultData.Get(), type, isInFront);
  const DefensePhaseContactData& rule = defence.GetCurrentContactDefenseData(type);
  const bool isBlocked = rule.Covers(type) && isInFront, holds = isBlocked || HoldsAllRound(rule);

  CombatContact result;
  result.Initialize(contact, ApplyEffects(contact, holds ? rule.GetDamageReductionRatio() : 1, target, attacker));
  if (attack.m_showsFeedback) target.AddFeedback(contact, isBlocked, attacker.Id());
  m_resolved.Raise(target, result);

  if (holds && rule.m_ForceNoReaction) return nullptr;
  // A block that fails against a stun or a pull has the same result as no block.
  if (!reaction && !isBlocked && type == AttackType::Exotic) reaction = contact.m_ExoticContactResultData.Get();
  return React(target, attacker, reaction, type);
}

/// An ordinary hit doesn't end a stun or a pull, and a soft reaction never runs twice at the same time.
const HitReactionAbilityData* Contacts::React(Skater& target, Skater& attacker, const HitReactionAbilityData* reaction,
                                              AttackType type) {
  if (!reaction || target.Pawn().IsDead()) return nullptr;
  const bool isPulled = target.Pawn().Context().m_MovementPhaseData->m_DisplacementType ==
                        MovementPhaseData::DisplacementTypes::FollowInstigatorProjectile;
  const bool isHeld = isPulled || target.Pawn().HasAtLeastOneTag(AbilityTags::Stun) || m_caughtSkaters[target.Index()];
  if (type != AttackType::Exotic && isHeld) return nullptr;
  const bool isSoft = reaction->m_HitReactionType == HitReactionType::Soft;
  if (isSoft && target.Abilities().IsAbilityCurrentlyActive(reaction)) return nullptr;
  if (type == AttackType::Exotic) m_caughtSkaters.set(target.Index());
  target.Abilities().StartHitReaction(reaction, attacker.Pawn());
  return reaction;
}

}  // namespace Zanter::Server
