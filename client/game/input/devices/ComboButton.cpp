#include "client/game/input/devices/ComboButton.h"

#include "engine/input/Input.h"

#include <algorithm>

namespace Zanter {

bool ComboButton::Has(State state) const { return HasAny(m_State, state); }

void ComboButton::CreateComboButton(std::vector<int> actionIds) {
  m_ActionIds = std::move(actionIds);
  m_State = State::Released;
}

void ComboButton::UpdateButtons(const Engine::Input& input) {
  const auto isHeld = [&](int action) { return input.Held(action); };
  const bool areAllHeld = std::ranges::all_of(m_ActionIds, isHeld);
  if (areAllHeld && IsReleased()) {
    m_State = State::JustPressed | State::Pressed;
  } else if (areAllHeld && IsJustPressed()) {
    m_State = State::Pressed;
  } else if (std::ranges::none_of(m_ActionIds, isHeld)) {
    m_State = IsPressed() ? State::Released | State::JustReleased : State::Released;
  }
}

}  // namespace Zanter
