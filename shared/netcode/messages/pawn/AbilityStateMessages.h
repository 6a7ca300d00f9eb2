#pragma once
#include "shared/abilities/data/AbilityStates.h"
#include "shared/netcode/messages/pawn/BaseAbilityStateMessageData.h"

namespace Zanter {

/// State of a melee attack.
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

/// State of a ranged attack, which may have to be charged first.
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

/// State of a resource that is consumed and regenerates, such as stamina.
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

/// State of a sprint.
struct SprintAbilityStateMessageData final : AbilityStateMessageData<SprintAbilityStateMessageData> {
  SprintState m_CurrentState = SprintState::Init;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
  }
};

/// State of a teleport. A new state starts with aiming; after a reset it waits until the ability starts.
struct TeleportAbilityStateMessageData final : AbilityStateMessageData<TeleportAbilityStateMessageData> {
  TeleportState m_CurrentState = TeleportState::Aiming;

  void OnReset() { m_CurrentState = TeleportState::None; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    SerializeState(packet, m_CurrentState);
  }
};

/// State of the reaction to a hit.
struct HitReactionAbilityStateMessageData final : AbilityStateMessageData<HitReactionAbilityStateMessageData> {
  Vec3 m_HitDirection;

  template <class Packet> void SerializeInternal(Packet& packet) {
    BaseAbilityStateMessageData::SerializeInternal(packet);
    packet.SerializeVector3(m_HitDirection);
    if constexpr (!Packet::IsWriter) {
      if (!std::isfinite(m_HitDirection.SquaredLength())) packet.SetOverrun();  // movement divides by this length
    }
  }
};

// These kinds send only the fields of the base class.
struct ToggleAbilityStateMessageData final : AbilityStateMessageData<ToggleAbilityStateMessageData> {};
struct BasicAbilityStateMessageData final : AbilityStateMessageData<BasicAbilityStateMessageData> {};
struct JumpAbilityStateMessageData final : AbilityStateMessageData<JumpAbilityStateMessageData> {};
struct DeathAbilityStateMessageData final : AbilityStateMessageData<DeathAbilityStateMessageData> {};
struct EmoteAbilityStateMesageData final : AbilityStateMessageData<EmoteAbilityStateMesageData> {};

}  // namespace Zanter
