#include "shared/abilities/kinds/RangedAttackAbility.h"

#include "base/logging/Logs.h"
#include "base/utils/LayerInfo.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionWorld.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "shared/abilities/system/IAbilityAuthority.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

const PhaseDataContainer& RangedAttackAbility::GetDefaultPhaseDataContainer() const {
  if (!m_AbilityData) return BaseAbility::GetDefaultPhaseDataContainer();
  if (Data().m_RangedAttackType != RangedAttackType::HoldAndRelease) return Data().m_ShootPhaseDataContainer;
  return Data().m_HasStartup ? Data().m_StartupPhaseDataContainer : Data().m_AimingPhaseDataContainer;
}

void RangedAttackAbility::OnInitialize(const BaseAbilityData& data) {
  if (!TakeData(data, "RangedAttackAbility")) m_AbilityState.m_CurrentState = State::Error;
}

void RangedAttackAbility::OnReset() {
  Ability::OnReset();
  m_Visual.Return();
  m_PrevizObjectPosition.reset();
}

void RangedAttackAbility::OnStart() {
  if (!m_AbilityData) return;
  m_AbilityState.m_CurrentState = State::None;
  if (!Data().IsHitscan() && !Data().HasAimMarker()) return;
  if (!m_Visual.Request(*this, Data().IsHitscan() ? Data().m_HitscanVisualTemplatePoolId : Data().m_PrevizObjectID)) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "{0} has no valid visual handle: it needs a visual pool id.", Data().Name());
  }
}

void RangedAttackAbility::OnStop() {
  m_Visual.Return();
  m_ScrutelData.m_ScrutelState.Destroy();
}

void RangedAttackAbility::ScrutelData::OnChangeState(const BaseAbility& ownerAbility, State newState) {
  if (!Scrutel::ScrutelManager::IsEnabled()) return;
  m_ScrutelState.Destroy();
  const Scrutel::PropertyVector properties = Scrutel::ScrutelManager::GetTempPropertyVector();
  properties.AddProperty("StartTime", ownerAbility.AbilityTime());
  m_ScrutelState.Create(ownerAbility.ScrutelTrackName(), std::string(NameOf(newState)), &properties);
}

// State machine

AbilityStatus RangedAttackAbility::OnUpdate(float deltaTime) {
  const State previous = m_AbilityState.m_CurrentState;
  const bool isShooting = previous == State::Shoot || previous == State::LoopingShoot;
  if (isShooting && Data().IsHitscan()) m_Visual.MoveForward(Data().m_HitscanVisualTemplateSpeed * deltaTime);
  const State next = UpdateState(deltaTime);
  if (next == previous) return AbilityStatus::Running;
  ChangeState(next);
  OnAbilitySubStateChange(int32_t(previous), int32_t(next));
  return DoneIf(next == State::Done);
}

RangedAttackState RangedAttackAbility::UpdateState(float deltaTime) {
  switch (const State state = m_AbilityState.m_CurrentState) {
    case State::None: return Data().m_HasStartup ? State::Startup : StateAfterStartup();
    case State::Startup: return IsContainerOver() ? StateAfterStartup() : state;
    case State::Aiming: return UpdateAiming(deltaTime);
    case State::Shoot: return UpdateShoot();
    case State::LoopingShoot: return UpdateLoopingShoot();
    case State::ShootTrail: return UpdateShootTrail();
    case State::Recovery: return IsContainerOver() ? State::Done : state;
    case State::RecoveryExtension:
      m_AbilityState.m_RecoveryExtensionTime += deltaTime;
      return m_AbilityState.m_RecoveryExtensionTime > Data().m_RecoveryExtensionTime ? State::Done : state;
    default: return state;
  }
}

RangedAttackState RangedAttackAbility::StateAfterStartup() const {
  if (Data().m_RangedAttackType == RangedAttackType::HoldAndRelease) return State::Aiming;
  return Data().m_RangedAttackType == RangedAttackType::ShootTrail ? State::ShootTrail : State::Shoot;
}

RangedAttackState RangedAttackAbility::UpdateAiming(float deltaTime) {
  if (Data().HasAimMarker()) MoveAimMarker();
  UpdateCharge(deltaTime);
  return ConsumeInput() ? State::Shoot : State::Aiming;
}

RangedAttackState RangedAttackAbility::UpdateShoot() {
  if (!IsContainerOver()) return State::Shoot;
  const bool goesOn = Data().m_RangedAttackType == RangedAttackType::AutoFire && !ConsumeInput() && CanPayForFire();
  return goesOn ? State::LoopingShoot : State::Recovery;
}

RangedAttackState RangedAttackAbility::UpdateLoopingShoot() {
  if (!CanPayForFire()) return State::Recovery;
  if (!IsContainerOver()) return State::LoopingShoot;
  if (ConsumeInput()) return State::Recovery;
  EnterState(State::LoopingShoot);
  return State::LoopingShoot;
}

RangedAttackState RangedAttackAbility::UpdateShootTrail() {
  if (!CanPayForFire() || IsContainerOver()) return State::Recovery;
  if (Distance(Owner().GetNode().Position(), m_LastShotPosition) >= Data().m_DistanceBetweenSpawn) Fire();
  return State::ShootTrail;
}

void RangedAttackAbility::ChangeState(State next) {
  if (m_AbilityState.m_CurrentState == State::Aiming && Data().HasAimMarker()) m_Visual.Hide();
  EnterState(next);
}

void RangedAttackAbility::EnterState(State state) {
  m_AbilityState.m_CurrentState = state;
  m_ScrutelData.OnChangeState(*this, state);
  switch (state) {
    case State::Startup: return SwitchToNewPhaseDataContainer(Data().m_StartupPhaseDataContainer);
    case State::Aiming:
      m_AbilityState.m_CurrentChargeLevel = 0;
      m_AbilityState.m_CurrentChargeTime = 0;
      SwitchToCurrentAimingPhaseDataContainer();
      if (Data().HasAimMarker()) MoveAimMarker();
      return;
    case State::Shoot:
      SwitchToNewPhaseDataContainer(Data().m_ShootPhaseDataContainer);
      if (!IsResimulated()) Owner().AbilitySystem().Events().m_ShootStateEntered.Raise();
      return Fire();
    case State::LoopingShoot: SwitchToNewPhaseDataContainer(Data().m_LoopingShootPhaseDataContainer); return Fire();
    case State::ShootTrail: SwitchToNewPhaseDataContainer(Data().m_ShootPhaseDataContainer); return Fire();
    case State::Recovery:
      if (Data().IsHitscan()) m_Visual.Hide();
      return SwitchToNewPhaseDataContainer(Data().m_RecoveryPhaseDataContainer);
    default: return;
  }
}

void RangedAttackAbility::ReceiveInput(int32_t state) {
  if (uint32_t(state) >= uint32_t(State::Count)) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "RangedAttackAbility: Trying to set an invalid state.");
  }
  if (m_AbilityData) EnterState(State(state));
}

/// The server can end the shot early, for example when a thrown weapon has returned.
void RangedAttackAbility::OnLoadProtoState(const BaseAbilityStateMessageData& state) {
  const auto* server = dynamic_cast<const StateRecord*>(&state);
  if (server && server->m_CurrentState == State::Recovery && m_AbilityState.m_CurrentState == State::Shoot) {
    ChangeState(State::Recovery);
  }
}

// Aiming

const RangedAttackChargeLevelData* RangedAttackAbility::ChargeLevel() const {
  return Data().m_UseChargeLevels ? Data().GetChargeLevel(uint32_t(m_AbilityState.m_CurrentChargeLevel)) : nullptr;
}

void RangedAttackAbility::UpdateCharge(float deltaTime) {
  const RangedAttackChargeLevelData* level = ChargeLevel();
  const RangedAttackChargeLevelData* next = Data().GetChargeLevel(uint32_t(m_AbilityState.m_CurrentChargeLevel) + 1);
  if (!level || !next) return;
  m_AbilityState.m_CurrentChargeTime += deltaTime;
  if (m_AbilityState.m_CurrentChargeTime < level->m_ChargeTimeToNextLevel) return;
  if (!AbilityUtils::CheckCostOnGameplayEffect(next->m_ChargeLevelCost, Owner())) return;
  PushEffects(next->m_ChargeLevelCost);
  ++m_AbilityState.m_CurrentChargeLevel;
  m_AbilityState.m_CurrentChargeTime = 0;
  SwitchToCurrentAimingPhaseDataContainer();
}

void RangedAttackAbility::SwitchToCurrentAimingPhaseDataContainer() {
  const RangedAttackChargeLevelData* level = ChargeLevel();
  const PhaseDataContainer& container = level && level->m_OverridePhaseDataContainer
                                            ? level->m_PhaseDataContainerOverride
                                            : Data().m_AimingPhaseDataContainer;
  if (&container != &GetCurrentPhaseDataContainer()) SwitchToNewPhaseDataContainer(container);
}

void RangedAttackAbility::MoveAimMarker() {
  constexpr float clearOfOwner = 1;  // metres; a wall that rises closer would push the owner aside
  const Vec3 feet = Owner().GetNode().Position(), forward = Owner().GetNode().Forward();
  Vec3 ground;
  if (!AbilityUtils::FindValidPosition(Owner(), Data().m_PrevizMaxDistance, ground)) return;
  if (Distance(ground, feet) < clearOfOwner) ground = feet + forward * clearOfOwner;
  m_PrevizObjectPosition = AbilityUtils::StopAtDoor(Owner(), ground);
  if (m_PrevizObjectPosition) MoveMarkerOutOfDoors();
  m_Visual.Aim(m_PrevizObjectPosition, -forward);
}

/// Moves the marker sideways if the wall that it shows would stick through a door, or through a side wall of a base,
/// which is on the same layer. In a corner between them, the wall may not fit at all. To measure the room, a thin slice
/// of the wall is swept to both sides.
void RangedAttackAbility::MoveMarkerOutOfDoors() {
  const Ref<NetworkedTemplatePoolSettings>& pools = Owner().Settings().m_NetworkedTemplatePoolSettings;
  const Ref<Collider> collider = pools ? pools->FindCollider(Data().m_PrevizObjectID) : nullptr;
  if (!collider) return;
  const Engine::ColliderSettings wall = collider->MakeSettings();
  const float length = wall.m_shape.m_halfExtents.x * 2;
  const Quat rotation = Owner().GetNode().Rotation();
  Shape slice = wall.m_shape;
  slice.m_halfExtents.x = 0.01f;
  const auto measure = [&](Vec3 direction) {
    const std::optional<RayHit> door =
        Owner().World().Collision().Sweep(slice, *m_PrevizObjectPosition + wall.m_position, rotation,
                                          direction * length, {.m_layers = 1u << LayerInfo::DoorLayerID});
    return door ? door->m_distance : length;
  };
  const Vec3 toRight = rotation * Vec3::Right;
  const float right = measure(toRight), left = measure(-toRight);
  if (left + right < length) return m_PrevizObjectPosition.reset();
  *m_PrevizObjectPosition += toRight * Clamp(0, length / 2 - left, right - length / 2);
}

// Firing

const BaseProjectileData* RangedAttackAbility::ProjectileData() const {
  const RangedAttackChargeLevelData* level = ChargeLevel();
  return (level && level->m_ProjectileData ? level->m_ProjectileData : Data().m_ProjectileData).Get();
}

bool RangedAttackAbility::CanPayForFire() const {
  return AbilityUtils::CheckCostOnGameplayEffect(Data().m_CostOnFire, Owner());
}

/// Returns whether the wall can't be placed, or the shot will burst at the fence of a base. From so close, the player
/// doesn't see the fence. Puddles and what bounces off the fence have an effect in front of it.
bool RangedAttackAbility::HasNoRoom() const {
  constexpr float Close = 3;  // metres
  if (Data().HasAimMarker()) return !m_PrevizObjectPosition;
  const auto* shot = dynamic_cast<const SimpleProjectileData*>(ProjectileData());
  if (Data().m_RangedAttackType == RangedAttackType::ShootTrail || (shot && shot->m_BouncesOffWalls)) return false;
  const Vec3 ahead = Owner().Context().m_Input.m_CameraForward * Close;
  return AbilityUtils::IsBehindDoor(Owner(), Owner().GetNode().Position() + ahead);
}

void RangedAttackAbility::Fire() {
  m_LastShotPosition = Owner().GetNode().Position();
  if (Data().IsHitscan()) {
    m_Visual.Place(AbilityUtils::GetCameraPosition(Owner()), Owner().Context().m_Input.m_CameraForward);
    m_Visual.Show(ProjectileEventType::OnStart);
  }
  if (HasNoRoom()) RequestFeedback(FeedbackTableIdentifier::SimpleAttack_HitEnv);
  IAbilityAuthority* authority = Authority();
  if (!authority) return;
  PushEffects(Data().m_CostOnFire);
  if (const RangedAttackChargeLevelData* level = ChargeLevel()) PushEffects(level->m_OnFireEffects);
  authority->Shoot(*this);
}

std::string RangedAttackAbility::GetDebugDescription() const {
  return DescribeState(NameOf(m_AbilityState.m_CurrentState));
}

}  // namespace Zanter
