#pragma once
#include "engine/event/Event.h"
#include "server/Simulation.h"
#include "shared/abilities/combat/ContactParameters.h"
#include "shared/abilities/data/PawnInteractionFilters.h"

#include <bitset>

namespace Zanter::Server {

/// A set of skaters. Each bit is the skater with that index.
using SkaterSet = std::bitset<128>;

/// Something that can hit skaters: a swing, a shot or a projectile.
struct Attack {
  Skater* m_owner = nullptr;
  const HitColliderZones* m_zones = nullptr;
  PawnInteractionFilters m_filters = PawnInteractionFilters::Enemies;
  ContactParameters::ContactType m_type = ContactParameters::ContactType::SimpleAttack;
  uint32_t m_id = 0;  // numbered by the owner's pawn
  bool m_showsFeedback = true;
  ProjectileHandle m_projectile;
  SkaterSet m_hitSkaters;  // an attack hits each skater only once
};

/// The point at which an attack hits a skater.
struct Hit {
  Skater* m_target = nullptr;
  Vec3 m_point;
  ColliderParts m_parts = ColliderParts::Spine;
};

/// Finds out whom an attack hits, and resolves the hit. The server has no skeletons: a skater's hit volume is a
/// capsule, whose top is the head.
class Contacts {
public:
  static constexpr float HeadHeight = 0.3f;                // metres at the top of a skater that count as the head
  static constexpr float SwingReach = 2, SwingAngle = 60;  // metres from the eyes; degrees from the view direction

  explicit Contacts(Simulation& simulation) : m_simulation(simulation) {}

  Simulation& GetSimulation() const { return m_simulation; }

  /// Returns whether the filters of the attack and the rule for friendly fire allow it to hit this skater. An attack
  /// hits each skater only once. Nobody can be hit outside the fight or while dead or suspended, and no opponent while
  /// invulnerable.
  bool CanHit(const Attack& attack, const Skater& target) const;

  // These use the positions that skaters had at `tick`.
  /// Returns nullopt if the target is out of reach or behind a wall.
  std::optional<Hit> FindInSwing(const Skater& attacker, Skater& target, int32_t tick, float reach, float angle) const;
  /// Returns the first skater that a sphere with this radius meets on its way and that the attack may hit. Walls don't
  /// stop the sphere, but it can't hit a skater through one.
  std::optional<Hit> SweepSphere(const Attack& attack, Vec3 from, Vec3 to, float radius, int32_t tick) const;
  /// Returns whether a skater is within the radius at present. False if the skater is behind a wall.
  bool IsInArea(const Skater& target, Vec3 centre, float radius) const;

  /// Applies a hit. The hit zone determines effects and attack type, and the target's defence the damage and the
  /// reaction. Returns the reaction that was started, or null.
  const HitReactionAbilityData* Resolve(Attack& attack, const Hit& hit);

  /// The rules for hits on this skater: those of the character, or else those of the game. May be null.
  const ContactResolutionSettings* SettingsOf(const Skater& skater) const;

  /// Call this at the beginning of each tick. Before and after the fight, attacks hit nobody.
  void BeginTick(bool isFight) {
    m_isFight = isFight;
    m_caughtSkaters.reset();
  }

  Event<const Skater&, const CombatContact&> m_resolved;

private:
  /// Returns whether an obstacle protects a skater from an attack at `from`. It doesn't if the skater's body sticks
  /// out, as in the door of their own base. `middle` is a point on the axis of the body.
  bool IsShielded(Vec3 from, Vec3 middle, float radius) const;
  const HitReactionAbilityData* React(Skater& target, Skater& attacker, const HitReactionAbilityData* reaction,
                                      AttackType type);

  Simulation& m_simulation;
  bool m_isFight = false;
  SkaterSet m_caughtSkaters;  // stunned or pulled by a hit in this tick; their reaction begins in the next one
};

}  // namespace Zanter::Server
