#pragma once
#include "shared/input/InputActionIds.h"
#include "shared/netcode/ticks/ButtonType.h"

#include <array>
#include <cstdint>

namespace Engine {
class Input;
}

namespace Zanter {

class PawnProto;
struct ControlInputClass;

/// The state of the player's attack, power and dodge buttons in the command. An ability can't start while another one
/// is active, so a short press stays in the command until its ability has started, or for a moment. When the player
/// cancels an ability, buttons that are held only count again after they have been released. Between two presses, a
/// tick always sees the button released, even if the first press is still in the command: an aimed ability waits for
/// that.
class AbilityButtons {
public:
  /// Time in seconds for which a press waits after the release. A press during an ability of the same button waits for
  /// a shorter time. Otherwise, players who tap quickly would attack once more after they have decided to flee.
  static constexpr double BufferTime = 0.5, RepeatBufferTime = 0.3;

  /// Returns whether a menu, another window or an unplugged gamepad has just ended a press that aims an ability.
  bool IsAimInterrupted(const Engine::Input& input, const PawnProto& pawn) const;

  /// Returns whether the next command must start a dodge. Call this once per frame. It returns true once for each
  /// press, which waits for the end of whatever keeps the player from dodging, such as a strike.
  bool IsDodgeDue(const Engine::Input& input, const PawnProto& pawn);

  /// Call this once per frame with the previous frame's command. `hasTicked` is true if a tick has processed that
  /// command, and `hasCancelled` if the command also cancelled abilities.
  void Read(const Engine::Input& input, const PawnProto& pawn, bool hasTicked, bool hasCancelled,
            ControlInputClass& command);

private:
  struct Button {
    ButtonType m_type;
    int m_action;
    bool m_isBuffered = false, m_isCancelled = false;
    bool m_isBetweenPresses = false;  // true until a tick has seen the release before the current press
    int32_t m_startBefore = 0;        // tick of the latest start of the button's abilities at the time of the press
    double m_bufferedUntil = 0;       // time at which the press is discarded
  };
  static bool IsPressed(Button& button, const Engine::Input& input, const PawnProto& pawn, bool hasCancelled);

  std::array<Button, 4> m_buttons = MakeButtons();
  static std::array<Button, 4> MakeButtons();
  Button m_dodge{ButtonType::Dodge, InputActionIds::Dodge};
};

}  // namespace Zanter
