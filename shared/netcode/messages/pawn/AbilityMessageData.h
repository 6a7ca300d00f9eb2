#pragma once
#include "shared/netcode/messages/pawn/AbilityStateMessages.h"

#include <variant>

namespace Zanter {

/// An ability and its state. The state is stored inside the object, so reading and copying don't allocate memory.
struct AbilityMessageData final : Message<AbilityMessageData> {
  int32_t m_AbilityID = -1;  // index in the table of abilities; -1 if the entry is empty

  /// Sets the ability and resets its state. Returns the state, or null if abilities of this kind send none.
  BaseAbilityStateMessageData* SetAbility(int32_t abilityID, AbilityPoolID kind);
  void Clear() { SetAbility(-1, AbilityPoolID::Invalid); }
  /// Returns null if the entry is empty.
  const BaseAbilityStateMessageData* AbilityStateData() const;
  /// Completes a received state with values from the prediction for the same run: exact values instead of rounded ones,
  /// and values that aren't sent.
  void CopyUnreplicatedFrom(const AbilityMessageData& predicted);
  bool IsEmpty() const { return m_AbilityID == -1; }
  /// Returns whether both describe the same ability, started in the same tick.
  bool IsSameRun(const AbilityMessageData& other) const;
  void CopyTo(AbilityMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    const TableSizes& tables = packet.m_Context.m_Tables;
    packet.SerializeInt(m_AbilityID, tables.AbilityIDCompressor());
    if (!Packet::IsWriter && !SetAbility(m_AbilityID, tables.AbilityKind(m_AbilityID)) && m_AbilityID != -1) {
      Clear();
      return packet.SetOverrun();  // the size of the unknown state isn't known, so the rest can't be read
    }
    std::visit(
        [&](auto& state) {
          if constexpr (!std::is_same_v<decltype(state), std::monostate&>) state.SerializeInternal(packet);
        },
        m_state);
  }

private:
  /// The alternatives after std::monostate are in the order of AbilityPoolID.
  std::variant<std::monostate, SimpleAttackAbilityStateMessageData, ToggleAbilityStateMessageData,
               HitReactionAbilityStateMessageData, BasicAbilityStateMessageData, SprintAbilityStateMessageData,
               RangedAttackAbilityStateMessageData, ResourceAbilityStateMessageData, TeleportAbilityStateMessageData,
               DeathAbilityStateMessageData>
      m_state;
};

}  // namespace Zanter
