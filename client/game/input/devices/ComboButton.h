#pragma once
#include "base/core/Flags.h"

#include <cstdint>
#include <vector>

namespace Engine {
class Input;
}

namespace Zanter {

/// Several buttons that act as one. It becomes pressed when all of them are held, and released when all are released.
/// Without any buttons, it alternates between both states.
class ComboButton {
public:
  enum class State : int32_t { Released = 1, JustPressed = 2, Pressed = 4, JustReleased = 8 };

  /// Sets the ids of the actions that have to be held, and resets the state.
  void CreateComboButton(std::vector<int> actionIds);
  /// Call this once per frame.
  void UpdateButtons(const Engine::Input& input);

  bool IsPressed() const { return Has(State::Pressed); }
  bool IsJustPressed() const { return Has(State::JustPressed); }
  bool IsJustReleased() const { return Has(State::JustReleased); }
  bool IsReleased() const { return Has(State::Released); }

private:
  bool Has(State state) const;

  std::vector<int> m_ActionIds;
  State m_State = State::Released;
};
constexpr bool EnableBitOperators(ComboButton::State) { return true; }

}  // namespace Zanter
