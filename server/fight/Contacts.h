#pragma once
#include "engine/event/Event.h"
#include "server/Simulation.h"
#include "shared/abilities/combat/ContactParameters.h"
#include "shared/abilities/data/PawnInteractionFilters.h"

#include <bitset>

namespace Zanter::Server {

/// By their indexes.
using SkaterSet = std::bitset<128>;

/// Something that can touch skaters: a swing, a shot or a projectile.
struct Attack {
  Skater* m_owner = nullptr;
  const HitColliderZones* m_zones = nullptr;
  PawnInteractionFilters m_filters = PawnInteractionFilters::Enemies;
  ContactParameters::ContactType m_type = ContactParameters::ContactType::SimpleAttack;
  uint32_t m_id = 0;
  bool m_showsFeedback = true;
  ProjectileHandle m_projectile;
  SkaterSet m_touched;  // each only once
};

/// Where an attack meets a skater.
struct Touch {
  Skater* m_target = nullptr;
  Vec3 m_point;
  ColliderParts m_parts = ColliderParts::Spine;
};

/// Finds whom attacks touch, and decides what comes of it. The server has no bones: a skater is its capsule, whose top
/// is the head.
class Contacts {
public:
  static constexpr float HeadHeight = 0.3f;                // metres
  static constexpr float SwingReach = 2, SwingAngle = 60;  // metres from the eyes; degrees from the view

  explicit Contacts(Simulation& simulation) : m_simulation(simulation) {}

  Simulation& GetSimulation() const { return m_simulation; }

  /// By the attack's filters. Never the dead, those whom it has touched, or those whom nothing can harm at present.
  bool MayTouch(const Attack& attack, const Skater& target) const;

  // Skaters count where they stood at `tick`.
  /// None when the target is out of reach or behind a wall.
  std::optional<Touch> FindInSwing(const Skater& attacker, Skater& target, int32_t tick, float reach,
                                   float angle) const;
  /// The first skater that a ball of that radius meets on its way. Walls aren't looked at.
  std::optional<Touch> FindOnWay(const Attack& attack, Vec3 from, Vec3 to, float radius, int32_t tick) const;
  /// Now, and not behind a wall.
  bool IsInArea(const Skater& target, Vec3 centre, float radius) const;

  /// The hit zone gives effects and attack type, the target's defence damage and reaction. Returns the reaction that
  /// it has started, if any.
  const HitReactionAbilityData* Resolve(Attack& attack, const Touch& touch);

  /// The character's own, or the game's. May be none.
  const ContactResolutionSettings* SettingsOf(const Skater& skater) const;

  bool m_isFight = false;  // nobody is touched before or after it
  Event<const Skater&, const CombatContact&> m_resolved;

private:
  const HitReactionAbilityData* React(Skater& target, Skater& attacker, const HitReactionAbilityData* reaction,
                                      AttackType type) const;

  Simulation& m_simulation;
};

}  // namespace Zanter::Server
