#pragma once
#include "shared/abilities/data/AbilityStates.h"
#include "shared/netcode/messages/pawn/BaseAbilityStateMessageData.h"

namespace Zanter {

/// A swing of a weapon.
struct SimpleAttackAbilityStateMessageData final : AbilityStateMessageData<SimpleAttackAbilityStateMessageData> {
  SimpleAttackState m_CurrentState = SimpleAttackState::Init;
  int32_t m_CurrentStateStartTick = 0;
  uint32_t m_AttackId = 0;
  float m_CameraAngleDegree = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
    packet.SerializeInt(m_CurrentStateStartTick);
    packet.SerializeUInt(m_AttackId);
    packet.SerializeFloat(m_CameraAngleDegree, MessageCompressors::Float_Signed_Angle_Degrees);
  }
};

/// A shot, which may be charged first.
struct RangedAttackAbilityStateMessageData final : AbilityStateMessageData<RangedAttackAbilityStateMessageData> {
  static constexpr int MaxChargeLevels = 10;
  static constexpr float MaxChargeTime = 500, MaxRecoveryExtendedDuration = 5;

  RangedAttackState m_CurrentState = RangedAttackState::Aiming;
  int32_t m_CurrentChargeLevel = 0;
  float m_CurrentChargeTime = 0, m_RecoveryExtensionTime = 0;  // seconds

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
    packet.SerializeInt(m_CurrentChargeLevel, {0, MaxChargeLevels});
    packet.SerializeFloat(m_CurrentChargeTime, {0, MaxChargeTime, 0.01f});
    packet.SerializeFloat(m_RecoveryExtensionTime, {0, MaxRecoveryExtendedDuration, 0.01f});
  }
};

/// Something that is used up and comes back, such as stamina.
struct ResourceAbilityStateMessageData final : AbilityStateMessageData<ResourceAbilityStateMessageData> {
  ResourceState m_CurrentState = ResourceState::Standby;
  float m_RegenDelay = 0, m_CurrentValue = 0, m_PreviousValue = 0, m_CurrentTickRate = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
    packet.SerializeFloat(m_RegenDelay);
    packet.SerializeFloat(m_CurrentValue);
    packet.SerializeFloat(m_PreviousValue);
    packet.SerializeFloat(m_CurrentTickRate);
  }
};

/// A sprint.
struct SprintAbilityStateMessageData final : AbilityStateMessageData<SprintAbilityStateMessageData> {
  SprintState m_CurrentState = SprintState::Init;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
  }
};

/// A jump to another place. A new one aims, one that was reset waits for its start.
struct TeleportAbilityStateMessageData final : AbilityStateMessageData<TeleportAbilityStateMessageData> {
  TeleportState m_CurrentState = TeleportState::Aiming;

  void OnReset() { m_CurrentState = TeleportState::None; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
  }
};

/// A stagger.
struct HitReactionAbilityStateMessageData final : AbilityStateMessageData<HitReactionAbilityStateMessageData> {
  Vec3 m_HitDirection;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    packet.SerializeVector3(m_HitDirection);
    if constexpr (!Packet::IsWriter) {
      if (!std::isfinite(m_HitDirection.SquaredLength())) packet.SetOverrun();  // movement would divide by it
    }
  }
};

// These kinds tell no more than the base.
struct ToggleAbilityStateMessageData final : AbilityStateMessageData<ToggleAbilityStateMessageData> {};
struct BasicAbilityStateMessageData final : AbilityStateMessageData<BasicAbilityStateMessageData> {};
struct JumpAbilityStateMessageData final : AbilityStateMessageData<JumpAbilityStateMessageData> {};
struct DeathAbilityStateMessageData final : AbilityStateMessageData<DeathAbilityStateMessageData> {};
struct EmoteAbilityStateMesageData final : AbilityStateMessageData<EmoteAbilityStateMesageData> {};

}  // namespace Zanter
