#pragma once
#include "shared/netcode/ticks/ButtonType.h"

#include <array>

namespace Engine {
class Input;
}

namespace Zanter {

class PawnProto;
struct ControlInputClass;

/// The state of the player's attack and power buttons in the command. Even a short press stays there until a tick has
/// processed it. When the player cancels an ability, buttons that are held only count again after they have been
/// released.
class AbilityButtons {
public:
  /// Returns whether a menu, another window or an unplugged gamepad has just ended a press that aims an ability.
  bool IsAimInterrupted(const Engine::Input& input, const PawnProto& pawn) const;

  /// Call this once per frame with the previous frame's command. `hasTicked` is true if a tick has processed that
  /// command, and `hasCancelled` if the command also cancelled abilities.
  void Read(const Engine::Input& input, bool hasTicked, bool hasCancelled, ControlInputClass& command);

private:
  struct Button {
    ButtonType m_type;
    int m_action;
    bool m_isCancelled = false;
  };

  std::array<Button, 4> m_buttons = MakeButtons();
  static std::array<Button, 4> MakeButtons();
};

}  // namespace Zanter
