#pragma once
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

#include <variant>

namespace Zanter {

/// An ability and its state. It has room for the state of every kind, so reading and copying allocate nothing.
struct AbilityMessageData final : Message<AbilityMessageData> {
  int32_t m_AbilityID = -1;  // its place in the table; -1: the entry is empty

  /// Makes room for the state of another ability, and gives it. None for a kind that has no state to send.
  BaseAbilityStateMessageData* SetAbility(int32_t abilityID, AbilityPoolID kind);
  void Clear() { SetAbility(-1, AbilityPoolID::Invalid); }
  /// None in an empty entry.
  const BaseAbilityStateMessageData* AbilityStateData() const;
  /// Adds to a received state what is known better, or only, from the prediction of the same run.
  void TakeUnsentFrom(const AbilityMessageData& predicted);
  bool IsEmpty() const { return m_AbilityID == -1; }
  /// The same ability, begun at the same tick.
  bool IsSameRun(const AbilityMessageData& other) const;
  void CopyTo(AbilityMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    const TableSizes& tables = packet.m_Context.m_Tables;
    packet.SerializeInt(m_AbilityID, tables.AbilityIDCompressor());
    if (!Packet::IsWriter && !SetAbility(m_AbilityID, tables.AbilityKind(m_AbilityID)) && m_AbilityID != -1) {
      Clear();
      return packet.SetOverrun();  // what follows can't be told apart
    }
    std::visit(
        [&](auto& state) {
          if constexpr (!std::is_same_v<decltype(state), std::monostate&>) state.SerializeInternal(packet);
        },
        m_state);
  }

private:
  /// After the first, in the order of AbilityPoolID.
  std::variant<std::monostate, SimpleAttackAbilityStateMessageData, ToggleAbilityStateMessageData,
               HitReactionAbilityStateMessageData, BasicAbilityStateMessageData, SprintAbilityStateMessageData,
               RangedAttackAbilityStateMessageData, ResourceAbilityStateMessageData, TeleportAbilityStateMessageData,
               DeathAbilityStateMessageData>
      m_state;
};

}  // namespace Zanter
