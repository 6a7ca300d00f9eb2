#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Progress of one run of an ability. Client and server compare it, and a rollback restores it. Each kind of ability
/// derives its own state and adds fields.
struct BaseAbilityStateMessageData : ZanterMessageData {
  static constexpr int MaxPhaseContainerSupported = 8, MaxPhasesSupported = 14;

  int32_t m_AbilityId = -1;  // unique id of this run
  int32_t m_StartTick = 0;
  int32_t m_CurrentPhaseContainerIndex = -1;                         // index in the ability's data
  uint8_t m_CurrentPhaseContainerLoopTag = 0;                        // incremented with each started container
  float m_PhaseContainerTime = 0, m_PreviousPhaseContainerTime = 0;  // seconds
  // Index of the active phase of each type, or -1 if there is none.
  int32_t m_CurrentMovementPhaseIndex = -1;
  int32_t m_CurrentCameraPhaseIndex = -1;
  int32_t m_CurrentAnimationPhaseIndex = -1;
  int32_t m_CurrentFeedbackPhaseIndex = -1;
  int32_t m_CurrentGameplayEffectPhaseIndex = -1;
  /// Number of button presses that the ability hasn't processed yet. Not sent; a rollback restores it by
  /// ProtoStateLocalMessageData::CopyUnreplicatedFrom.
  int32_t m_PendingInputs = 0;

  /// If the destination is of another kind, copies only the fields of this class and logs an error.
  virtual void CopyTo(BaseAbilityStateMessageData& destination) const = 0;
  virtual void Reset() = 0;
  static void ResetState(BaseAbilityStateMessageData& state) { state.Reset(); }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(m_AbilityId);
    packet.SerializeInt(m_StartTick);
    packet.SerializeInt(m_CurrentPhaseContainerIndex);
    packet.SerializeByte(m_CurrentPhaseContainerLoopTag);
    packet.SerializeFloat(m_PhaseContainerTime);
    packet.SerializeFloat(m_PreviousPhaseContainerTime);
    packet.SerializeInts({-1, MaxPhasesSupported}, m_CurrentMovementPhaseIndex, m_CurrentCameraPhaseIndex,
                         m_CurrentAnimationPhaseIndex, m_CurrentFeedbackPhaseIndex, m_CurrentGameplayEffectPhaseIndex);
  }

protected:
  static void LogDifferentKinds(std::string_view kind);
};

/// Base class for the state of one kind of ability. T can define `OnReset` to change its state after a reset.
template <class T> struct AbilityStateMessageData : Message<T, BaseAbilityStateMessageData> {
  void CopyTo(BaseAbilityStateMessageData& destination) const override {
    if (auto* same = dynamic_cast<T*>(&destination)) {
      *same = static_cast<const T&>(*this);
    } else {
      destination.BaseAbilityStateMessageData::operator=(*this);
      this->LogDifferentKinds(TypeName<T>());
    }
  }
  void Reset() override {
    auto& self = static_cast<T&>(*this);
    self = T();
    if constexpr (requires { self.OnReset(); }) self.OnReset();
  }

protected:
  template <class Packet, class State> static void SerializeState(Packet& packet, State& state) {
    packet.SerializeEnum(state, State::Error);
    if constexpr (requires { State::Count; }) {
      if (!Packet::IsWriter && state == State::Count) state = State::Error;
    }
  }
};

}  // namespace Zanter
