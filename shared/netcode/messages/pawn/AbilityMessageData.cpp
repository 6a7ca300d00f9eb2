#include "shared/netcode/messages/pawn/AbilityMessageData.h"

#include "shared/netcode/codec/ExactFloats.h"

namespace Zanter {
namespace {

/// Sets the variant to a new value of the type with this index.
template <class... T> void Emplace(std::variant<T...>& variant, size_t index) {
  static constexpr void (*make[])(std::variant<T...>&) = {[](std::variant<T...>& v) { v.template emplace<T>(); }...};
  make[index](variant);
}

template <class State, class Variant> State* StateIn(Variant& variant) {
  return std::visit(
      [](auto& state) -> State* {
        if constexpr (std::is_convertible_v<decltype(&state), State*>) {
          return &state;
        } else {
          return nullptr;
        }
      },
      variant);
}

}  // namespace

BaseAbilityStateMessageData* AbilityMessageData::SetAbility(int32_t abilityID, AbilityPoolID kind) {
  m_AbilityID = abilityID;
  Emplace(m_state, size_t(int32_t(kind) + 1));
  return StateIn<BaseAbilityStateMessageData>(m_state);
}

const BaseAbilityStateMessageData* AbilityMessageData::AbilityStateData() const {
  return StateIn<const BaseAbilityStateMessageData>(m_state);
}

void AbilityMessageData::CopyUnreplicatedFrom(const AbilityMessageData& predicted) {
  std::visit(
      [&]<class State>(State& state) {
        const State* exact = std::get_if<State>(&predicted.m_state);
        if constexpr (!std::is_same_v<State, std::monostate>) {
          if (!exact) return;
          TakeExactFloats(state, *exact);
          state.m_PendingInputs = exact->m_PendingInputs;
        }
      },
      m_state);
}

bool AbilityMessageData::IsSameRun(const AbilityMessageData& other) const {
  if (m_AbilityID != other.m_AbilityID || IsEmpty()) return false;
  return AbilityStateData()->m_StartTick == other.AbilityStateData()->m_StartTick;
}

}  // namespace Zanter
