#include "client/game/input/brain/AbilityButtons.h"

#include "engine/input/Input.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {
namespace {

/// Returns the tick at which the most recent active ability of this button started, or InvalidTick if none is active.
int32_t NewestStart(const PawnProto& pawn, ButtonType button) {
  int32_t newest = GameTime::InvalidTick;
  const Ref<AbilityLaunchTable>& table = pawn.Settings().m_AbilityLaunchTable;
  if (!table) return newest;
  for (const AbilityLaunchEntry& entry : table->m_LaunchEntries) {
    const InputCondition& condition = entry.m_Condition.m_InputCondition;
    if (entry.m_Type != AbilityRequestType::Start || condition.m_ButtonToTest != button) continue;
    newest = std::max(newest, pawn.AbilitySystem().GetActiveAbilityStartTick(entry.m_AbilityData.Get()));
  }
  return newest;
}

}  // namespace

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

void AbilityButtons::Read(const Engine::Input& input, const PawnProto& pawn, bool hasTicked, bool hasCancelled,
                          ControlInputClass& command) {
  const bool isCancelling = command.IsButtonPressed(ButtonType::CancelPrimaryAbility) && !hasCancelled;
  for (Button& button : m_buttons) {
    if (hasTicked) button.m_isBetweenPresses = false;
    if (input.WentDown(button.m_action)) button.m_isBetweenPresses = command.IsButtonPressed(button.m_type);
    // A button that goes up with the cancel stays in the command with it. Otherwise, the HUD would show a cooldown.
    const bool waits = isCancelling && command.IsButtonPressed(button.m_type);
    command.SetButtonPressed(button.m_type, IsPressed(button, input, pawn, hasCancelled) || waits);
  }
}

bool AbilityButtons::IsPressed(Button& button, const Engine::Input& input, const PawnProto& pawn, bool hasCancelled) {
  const bool isHeld = input.Held(button.m_action);
  const int32_t start = NewestStart(pawn, button.m_type);
  if (input.WentDown(button.m_action)) {
    button.m_isBuffered = true;
    button.m_startBefore = start;
  }
  if (isHeld) button.m_bufferedUntil = input.Now() + BufferTime;
  button.m_isBuffered &= start <= button.m_startBefore && input.Now() < button.m_bufferedUntil && !hasCancelled;
  button.m_isCancelled = isHeld && (button.m_isCancelled || hasCancelled);
  return (isHeld || button.m_isBuffered) && !button.m_isCancelled && !button.m_isBetweenPresses;
}

}  // namespace Zanter
