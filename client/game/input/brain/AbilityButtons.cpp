#include "client/game/input/brain/AbilityButtons.h"

#include "engine/input/Input.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

std::array<AbilityButtons::Button, 4> AbilityButtons::MakeButtons() {
  using namespace InputActionIds;
  return {{{ButtonType::Attack, Attack},
           {ButtonType::Power1, Power1},
           {ButtonType::Power2, Power2},
           {ButtonType::Power3, Power3}}};
}

bool AbilityButtons::IsAimInterrupted(const Engine::Input& input, const PawnProto& pawn) const {
  return input.WasInterrupted() && pawn.HasAllTags(AbilityTags::Aiming) &&
         std::ranges::any_of(m_buttons, [&](const Button& button) { return input.WentUp(button.m_action); });
}

void AbilityButtons::Read(const Engine::Input& input, bool hasTicked, bool hasCancelled, ControlInputClass& command) {
  const bool isCancelling = command.IsButtonPressed(ButtonType::CancelPrimaryAbility) && !hasCancelled;
  for (Button& button : m_buttons) {
    const bool isHeld = input.Held(button.m_action);
    button.m_isCancelled = isHeld && (button.m_isCancelled || hasCancelled);
    // A button that goes up with the cancel stays in the command with it. Otherwise, the HUD would show a cooldown.
    const bool waits = command.IsButtonPressed(button.m_type) && (!hasTicked || isCancelling);
    command.SetButtonPressed(button.m_type, (isHeld && !button.m_isCancelled) || waits);
  }
}

}  // namespace Zanter
