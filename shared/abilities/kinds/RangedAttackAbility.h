#pragma once
#include "base/debug/Scrutel.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/kinds/AbilityVisual.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

namespace Zanter {

/// Fires shots. After an optional Startup state, the ability passes through states that depend on its type, and then
/// through Recovery:
///
///     Tap             Shoot
///     HoldAndRelease  Aiming, which charges, until an input; Shoot
///     AutoFire        Shoot; LoopingShoot repeatedly, until an input or until the cost can't be paid
///     ShootTrail      ShootTrail, with a shot every few metres
///
/// An input is a request of the launch table to an ability that is running, such as when its button is released.
class RangedAttackAbility final : public Ability<RangedAttackAbilityData, RangedAttackAbilityStateMessageData> {
public:
  using State = RangedAttackState;

  void ReceiveInput(int32_t state) override;
  void OnLoadProtoState(const BaseAbilityStateMessageData& state) override;
  std::string GetDebugDescription() const override;

  /// The data of the current charge level, or null if the ability doesn't charge.
  const RangedAttackChargeLevelData* ChargeLevel() const;
  /// The projectile fired at the current charge level. May be null.
  const BaseProjectileData* ProjectileData() const;
  /// Position of the aim marker. Nullopt until walkable ground was found, and while there is no room in front of a
  /// door. If the player then aims where there is no ground, the marker stays where it is.
  std::optional<Vec3> PrevizObjectPosition() const { return m_PrevizObjectPosition; }

private:
  /// Reports the ability's current state, and when it was entered, to the state recorder.
  struct ScrutelData {
    void OnChangeState(const BaseAbility& ownerAbility, State newState);
    Scrutel::PersistentState m_ScrutelState;
  };

  const PhaseDataContainer& GetDefaultPhaseDataContainer() const override;
  void OnInitialize(const BaseAbilityData& data) override;
  void OnReset() override;
  void OnStart() override;
  AbilityStatus OnUpdate(float deltaTime) override;
  void OnStop() override;

  // Each of these does one tick's work of its state and returns the next state.
  State UpdateState(float deltaTime);
  State StateAfterStartup() const;
  State UpdateAiming(float deltaTime);
  State UpdateShoot();
  State UpdateLoopingShoot();
  State UpdateShootTrail();

  void ChangeState(State next);
  void EnterState(State state);
  void UpdateCharge(float deltaTime);
  void SwitchToCurrentAimingPhaseDataContainer();
  void MoveAimMarker();
  void MoveMarkerOutOfDoors();
  bool CanPayForFire() const;
  bool HasNoRoom() const;
  void Fire();

  AbilityVisual m_Visual;  // the visual of the hitscan shot, or the aim marker
  std::optional<Vec3> m_PrevizObjectPosition;
  Vec3 m_LastShotPosition;
  ScrutelData m_ScrutelData;
};

}  // namespace Zanter
