#include "server/fight/Projectile.h"

#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "server/fight/Projectiles.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/projectiles/AoEZoneProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/BoomerangProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/CosmeticProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/PlaceableObjectProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/SimpleProjectileMessageData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"

namespace Zanter::Server {
namespace {

/// Base of all kinds of projectiles. It sets up the state that they have in common.
template <class Data, class StateData> class ProjectileOf : public Projectile {
  StateData& State() final { return m_state; }

  void Begin(const Launch& launch, ProjectileHandle handle, const Context& context) final {
    m_data = static_cast<const Data*>(launch.m_data);
    m_age = 0;
    m_since = context.m_simulation.Tick();
    m_attack = {.m_owner = launch.m_owner,
                .m_filters = m_data->m_PawnInteractionFilters,
                .m_type = ContactParameters::ContactType::Ranged,
                .m_id = launch.m_owner->Pawn().IncrementAttackId(),
                .m_showsFeedback = m_data->m_TriggerContactFeedback,
                .m_projectile = handle};
    if constexpr (std::derived_from<Data, HitColliderZones>) m_attack.m_zones = m_data;
    m_state.m_IsActive = true;
    m_state.m_PoolID = m_data->GetNetworkTemplatePoolId();
    m_state.m_OwnerNetworkID = launch.m_owner->Id();
    m_state.m_Position = launch.m_info.m_Position;
    OnBegin(launch, context);
  }

protected:
  virtual void OnBegin(const Launch& launch, const Context& context) = 0;

  const Data* m_data = nullptr;
  StateData m_state;
};

// Simple

class FlyingProjectile final : public ProjectileOf<SimpleProjectileData, SimpleProjectileMessageData> {
  static constexpr float Skin = 0.03f;      // metres that it keeps from a wall after hitting it
  static constexpr float RestingSpeed = 1;  // m/s; below this speed it stops bouncing

  void OnBegin(const Launch& launch, const Context&) override {
    m_state.m_Direction = launch.m_info.m_LaunchDirection;
    m_velocity = m_state.m_Direction * m_data->m_Speed;
    m_headStart = m_state.m_Direction * m_data->m_SpawnOffset;
    m_firstBounce.reset();
  }

  bool Advance(float seconds, const Context& context) override {
    if (m_data->m_UsesGravity) m_velocity.y -= Projectiles::Gravity * m_data->m_GravityMultiplier * seconds;
    if (m_velocity != Vec3::Zero) m_state.m_Direction = m_velocity.Normalized();
    if (!Fly(m_velocity * seconds + std::exchange(m_headStart, {}), context)) return false;

    const bool isFuseOver = m_data->m_SpawnProjectileOnDelayAfterFirstBounce && m_firstBounce &&
                            m_age - *m_firstBounce >= m_data->m_SpawnProjectileAfterBounceDelay;
    if (!isFuseOver && m_age < m_data->m_Lifetime) return true;
    if (isFuseOver || m_data->m_SpawnProjectileOnLifeTimeReached)
      Leave(m_state.m_Position, m_state.m_Direction, context);
    return false;
  }

  /// Returns false if the projectile has ended during this step.
  bool Fly(Vec3 step, const Context& context) {
    const Vec3 from = m_state.m_Position;
    const std::optional<RayHit> wall = context.m_simulation.FindObstacle(from, from + step);
    const std::optional<Bounds> space = context.m_simulation.PlayableSpace();
    if (!wall && space && !space->Contains(from + step)) return false;  // snapshots can't contain a position outside
    m_state.m_Position = wall ? wall->m_point + wall->m_normal * Skin : from + step;
    const std::optional<Hit> hit = context.m_contacts.SweepSphere(
        m_attack, from, m_state.m_Position, m_data->m_CollisionWithPlayerRadius, context.m_simulation.Tick());
    if (hit) context.m_contacts.Resolve(m_attack, *hit);
    if (!hit && (!wall || Bounce(wall->m_normal))) return true;

    if (hit) m_state.m_Position = hit->m_point;
    const bool isOnGround = hit && m_data->m_SpawnProjectileOnGroundOnPlayerHit;
    if (LeavesMark()) {
      if (!hit) Leave(m_state.m_Position, wall->m_normal, context);
    } else if (isOnGround || m_data->m_SpawnProjectileOnHit) {
      Leave(isOnGround ? hit->m_target->Position() : m_state.m_Position, m_state.m_Direction, context);
    }
    return false;
  }

  /// Returns whether the projectile leaves an impact mark. Marks belong on walls and face away from them; a hit on a
  /// skater has its own feedback.
  bool LeavesMark() const {
    return m_data->m_SpawnProjectileOnHit && m_data->m_ProjectileData &&
           m_data->m_ProjectileData->GetPoolID() == ProjectilePoolID::Cosmetic;
  }

  /// Returns false if the projectile doesn't bounce off this kind of surface.
  bool Bounce(Vec3 normal) {
    const bool isFloor = Angle(normal, Vec3::Up) <= m_data->m_InclineToleranceForFloor;
    if (!(isFloor ? m_data->m_BouncesOffFloors : m_data->m_BouncesOffWalls)) return false;
    m_velocity = (m_velocity - Project(m_velocity, normal) * 2) * m_data->m_BounceSpeedCoefficient;
    if (isFloor && m_velocity.Length() < RestingSpeed) m_velocity = {};
    if (!m_firstBounce) m_firstBounce = m_age;
    return true;
  }

  void Leave(Vec3 position, Vec3 direction, const Context& context) const {
    if (!m_data->m_ProjectileData) return;
    context.m_projectiles.LaunchNext({.m_data = m_data->m_ProjectileData.Get(),
                                      .m_owner = m_attack.m_owner,
                                      .m_info = {.m_Position = position, .m_LaunchDirection = direction}});
  }

  Vec3 m_velocity;
  Vec3 m_headStart;  // added to its first step, so that it also hits targets between the eyes and the muzzle
  std::optional<float> m_firstBounce;  // its age at the first bounce
};

// Area zone

class AreaProjectile final : public ProjectileOf<AoEZoneProjectileData, AoEZoneProjectileMessageData> {
  /// Areas that stay active hit skaters in the same ticks, and only one of them hits each skater. So their effects
  /// don't add up.
  static constexpr int32_t TicksPerPulse = 30;

  void OnBegin(const Launch&, const Context& context) override {
    m_attack.m_type = ContactParameters::ContactType::AoE;
    m_state.m_ProjectileID = context.m_simulation.Tables().ResolveProjectileID(m_data);
    Enter(m_data->m_HasArmingTime ? AoEZoneState::Arming : AoEZoneState::Active);
  }

  void Enter(AoEZoneState state) {
    m_state.m_CurrentAoEZoneState = state;
    m_age = 0;
  }
  bool HasLasted(float seconds) const { return m_age >= Max(seconds, MinStateTime); }

  bool Advance(float, const Context& context) override {
    switch (m_state.m_CurrentAoEZoneState) {
      case AoEZoneState::Arming:
        if (HasLasted(m_data->m_ArmingTime)) Enter(AoEZoneState::Active);
        return true;
      case AoEZoneState::Active: Watch(context); return true;
      case AoEZoneState::Triggered: return !HasLasted(m_data->m_SkipOutroOnHit ? 0 : OutroTime());
      default: return !HasLasted(OutroTime());
    }
  }
  float OutroTime() const { return m_data->m_HasOutroTime ? m_data->m_OutroTime : 0; }

  void Watch(const Context& context) {
    const auto isSpent = [&] {
      return m_data->m_DeactivateCollisionAfterFirstDetection && m_attack.m_hitSkaters.any();
    };
    if (isSpent()) {
      if (HasLasted(0)) Enter(AoEZoneState::Triggered);
      return;
    }
    if (!m_data->m_ColliderStayActive) {
      HitAllInside(context);
    } else if (context.m_simulation.Tick() % TicksPerPulse == 0) {
      SkaterSet& hitSkaters = context.m_projectiles.SkatersHitThisTickBy(*m_data);
      const SkaterSet before = m_attack.m_hitSkaters = hitSkaters;
      HitAllInside(context);
      hitSkaters = m_attack.m_hitSkaters;
      m_attack.m_hitSkaters ^= before;
    }
    if (!isSpent() && HasLasted(m_data->m_Lifetime)) Enter(AoEZoneState::TimedOut);
  }

  void HitAllInside(const Context& context) {
    Contacts& contacts = context.m_contacts;
    for (Skater& target : context.m_simulation.Skaters()) {
      if (contacts.CanHit(m_attack, target) && contacts.IsInArea(target, m_state.m_Position, m_data->m_Radius)) {
        contacts.Resolve(m_attack, {&target, target.Chest()});
      }
    }
  }
};

// Boomerang

class ReturningProjectile final : public ProjectileOf<BoomerangProjectileData, BoomerangProjectileMessageData> {
  static constexpr float Radius = 0.4f;
  static constexpr float LetsGoAt = 1.3f;  // metres from its owner at which it releases the skater that it pulls

  void OnBegin(const Launch& launch, const Context&) override {
    m_state.m_ProjectileState = BoomerangState::Attacking;
    m_state.m_AnimationRatio = 0;
    m_direction = launch.m_info.m_LaunchDirection;
    m_ability = launch.m_ability;
    m_flown = 0;
    m_pulled = nullptr;
  }

  bool Advance(float seconds, const Context& context) override {
    if (m_attack.m_owner->Pawn().IsDeadOrSuspended()) return false;
    if (m_state.m_ProjectileState == BoomerangState::Recall) return Return(seconds, context);
    if (m_state.m_ProjectileState == BoomerangState::Attacking) {
      FlyOut(seconds, context);
    } else if (m_age >= m_data->m_TimeToHangBeforeReturn) {
      TurnBack();
    }
    return true;
  }

  void FlyOut(float seconds, const Context& context) {
    const float headStart = m_flown == 0 ? m_data->m_SpawnOffset : 0;
    const float step = Min(m_data->m_AttackSpeed * seconds + headStart, m_data->m_ThrowDistance - m_flown);
    const Vec3 to = m_state.m_Position + m_direction * step;
    const std::optional<RayHit> wall = context.m_simulation.FindObstacle(m_state.m_Position, to);
    MoveTo(wall ? wall->m_point : to, context);
    m_flown += step;
    m_state.m_AnimationRatio = Clamp01(m_flown / m_data->m_ThrowDistance);
    if (!wall && !m_pulled && m_state.m_AnimationRatio < 0.999f) return;
    m_state.m_ProjectileState = BoomerangState::Hang;
    m_age = 0;
  }

  void TurnBack() {
    m_state.m_ProjectileState = BoomerangState::Recall;
    m_attack.m_hitSkaters.reset();
    BaseAbility* ability =
        m_data->m_ChangeStateOnRecall ? m_attack.m_owner->Abilities().FindActiveAbility(m_ability) : nullptr;
    if (ability) ability->ReceiveInput(int32_t(RangedAttackState::Recovery));
  }

  /// Walls don't stop the projectile on its way back, but they stop the skater that it pulls. It lets go when their
  /// reaction ends, because their client then predicts their movement again.
  bool Return(float seconds, const Context& context) {
    const Vec3 hand = m_attack.m_owner->Chest();
    const float step = m_data->m_RecallSpeed * seconds;
    MoveTo(MoveTowards(m_state.m_Position, hand, step), context);
    if (m_pulled && m_pulled->Abilities().GetActiveAbilityStartTick(m_reaction) == m_reactionTick) {
      Vec3 offset = m_attack.m_owner->Position() - m_pulled->Position();
      offset.y = 0;
      m_pulled->Push(ClampLength(offset, Clamp(offset.Length() - LetsGoAt, 0, step)));
    }
    return m_state.m_Position != hand;
  }

  void MoveTo(Vec3 to, const Context& context) {
    const Vec3 from = std::exchange(m_state.m_Position, to);
    if (m_pulled) return;
    const std::optional<Hit> hit =
        context.m_contacts.SweepSphere(m_attack, from, to, Radius, context.m_simulation.Tick());
    if (!hit) return;
    const float bodyRadius = hit->m_target->Pawn().CharacterController().Radius();
    const Vec3 nearSide = MoveTowards(hit->m_target->Position(), m_attack.m_owner->Position(), bodyRadius);
    if (AbilityUtils::IsBehindDoor(m_attack.m_owner->Pawn(), nearSide)) return;
    m_reaction = context.m_contacts.Resolve(m_attack, *hit);
    m_reactionTick = context.m_simulation.Tick() + 1;
    if (m_reaction && m_reaction->m_PulledByProjectile) m_pulled = hit->m_target;
  }

  void OnEnd(const Context& context) override {
    if (m_pulled) {
      context.m_projectiles.StopLater({m_pulled, m_reaction, m_reactionTick, m_reaction->m_PostProjectileLifetime});
    }
    if (m_ability && m_data->m_StopAbilityOnProjectileReturn) m_attack.m_owner->Abilities().StopAbility(m_ability);
  }

  Vec3 m_direction;
  float m_flown = 0;  // metres
  const BaseAbilityData* m_ability = nullptr;
  Skater* m_pulled = nullptr;
  const HitReactionAbilityData* m_reaction = nullptr;  // how m_pulled reacts to the hit
  int32_t m_reactionTick = 0;                          // when the reaction starts
};

// Placeable object

class PlacedProjectile final
    : public ProjectileOf<PlaceableObjectProjectileData, PlaceableObjectProjectileMessageData> {
  void OnBegin(const Launch& launch, const Context& context) override {
    const Vec3 direction = launch.m_info.m_LaunchDirection;
    m_state.m_Rotation = {0, Repeat(Round(Atan2(direction.x, direction.z) * DegreesPerRadian), 360), 0};
    m_state.m_CurrentPlaceableObjectState = PlaceableObjectState::Intro;
    AddWall(context.m_simulation);
  }

  bool Advance(float, const Context& context) override {
    using enum PlaceableObjectState;
    const float timeOut = m_data->m_Lifetime - Max(m_data->m_DeactivateCollision, MinStateTime);
    PlaceableObjectState& state = m_state.m_CurrentPlaceableObjectState;
    state = m_age >= timeOut                                          ? TimeOut
            : m_age >= timeOut - m_data->m_StartOutroTime             ? Outro
            : m_age >= Max(m_data->m_ActivateCollision, MinStateTime) ? Active
                                                                      : Intro;
    if (state == TimeOut) OnEnd(context);
    return m_age < m_data->m_Lifetime;
  }

  /// Adds the collider of the template, whose position is relative to the origin.
  void AddWall(Simulation& simulation) {
    const Ref<NetworkedTemplatePoolSettings>& pools =
        m_attack.m_owner->Pawn().Settings().m_NetworkedTemplatePoolSettings;
    const Ref<Collider> collider = pools ? pools->FindCollider(m_state.m_PoolID) : nullptr;
    if (!collider) return;
    Engine::ColliderSettings box = collider->MakeSettings();
    box.m_rotation = Quat::FromEuler(m_state.m_Rotation);
    box.m_position = m_state.m_Position + box.m_rotation * box.m_position;
    m_wall = simulation.AddWall(box);
  }

  void OnEnd(const Context& context) override {
    if (m_wall != 0) context.m_simulation.RemoveWall(std::exchange(m_wall, 0));
  }

  int m_wall = 0;  // its number in the simulation while it is solid, or 0
};

// Cosmetic

class MarkProjectile final : public ProjectileOf<CosmeticProjectileData, CosmeticProjectileMessageData> {
  void OnBegin(const Launch& launch, const Context&) override { m_state.m_Rotation = launch.m_info.m_LaunchDirection; }
  bool Advance(float, const Context&) override { return m_age < Max(m_data->m_Lifetime, MinStateTime); }
};

}  // namespace

std::unique_ptr<Projectile> Projectile::Make(ProjectilePoolID kind) {
  switch (kind) {
    case ProjectilePoolID::Simple: return std::make_unique<FlyingProjectile>();
    case ProjectilePoolID::AoEZone: return std::make_unique<AreaProjectile>();
    case ProjectilePoolID::Boomerang: return std::make_unique<ReturningProjectile>();
    case ProjectilePoolID::PlaceableObject: return std::make_unique<PlacedProjectile>();
    default: return std::make_unique<MarkProjectile>();
  }
}

void Projectile::Tick(const Context& context) {
  const float seconds = context.m_simulation.CommandTime().TickInterval();
  m_age += seconds;
  if (!Advance(seconds, context)) End(context);
}

void Projectile::End(const Context& context) {
  State().m_IsActive = false;
  m_since = context.m_simulation.Tick();
  OnEnd(context);
}

}  // namespace Zanter::Server
