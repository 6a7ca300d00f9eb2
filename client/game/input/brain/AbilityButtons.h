#pragma once
#include "shared/netcode/ticks/ButtonType.h"

#include <array>
#include <cstdint>

namespace Engine {
class Input;
}

namespace Zanter {

class PawnProto;
struct ControlInputClass;

/// The player's buttons for attack and powers, as the command has them. An ability can't start while another one needs
/// the skater, so a short press stays in the command until its ability has started, or for a moment. Once the player
/// has called an ability off, a button that was down counts again only after its release.
class AbilityButtons {
public:
  /// For so long after its release, in seconds.
  static constexpr double PatienceTime = 0.3;

  /// Once a frame. `hasCalledOff`: a tick has taken a command that calls off since the frame before.
  void Read(const Engine::Input& input, const PawnProto& pawn, bool hasCalledOff, ControlInputClass& command);

private:
  struct Button {
    ButtonType m_type;
    int m_action;
    bool m_isWaiting = false, m_isCalledOff = false;
    int32_t m_startBefore = 0;  // the newest start of its abilities when it went down, as a tick
    double m_patience = 0;      // the time at which the press is forgotten
  };
  static bool IsPressed(Button& button, const Engine::Input& input, const PawnProto& pawn, bool hasCalledOff);

  std::array<Button, 4> m_buttons = MakeButtons();
  static std::array<Button, 4> MakeButtons();
};

}  // namespace Zanter
