#pragma once
#include "base/core/Flags.h"

#include <cstdint>
#include <vector>

namespace Engine {
class Input;
}

namespace Zanter {

/// Several buttons that count as one: it is down once all of them are held, and up once all are released. Without any,
/// it goes down and up by itself.
class ComboButton {
public:
  enum class State : int32_t { Released = 1, JustPressed = 2, Pressed = 4, JustReleased = 8 };

  /// Begins anew, with the numbers of these actions.
  void CreateComboButton(std::vector<int> actionIds);
  /// Once a frame.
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
constexpr bool IsFlags(ComboButton::State) { return true; }

}  // namespace Zanter
