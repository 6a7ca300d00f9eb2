#include "client/game/input/brain/AbilityButtons.h"

#include "engine/input/Input.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {
namespace {

/// Calls `function` with each launch entry by which this button starts an ability.
template <class F> void ForEachStart(const PawnProto& pawn, ButtonType button, F function) {
  const Ref<AbilityLaunchTable>& table = pawn.Settings().m_AbilityLaunchTable;
  if (!table) return;
  for (const AbilityLaunchEntry& entry : table->m_LaunchEntries) {
    const InputCondition& condition = entry.m_Condition.m_InputCondition;
    if (entry.m_Type == AbilityRequestType::Start && condition.m_ButtonToTest == button) function(entry);
  }
}

/// Returns the tick at which the most recent active ability of this button started, or InvalidTick if none is active.
int32_t NewestStart(const PawnProto& pawn, ButtonType button) {
  int32_t newest = GameTime::InvalidTick;
  ForEachStart(pawn, button, [&](const AbilityLaunchEntry& entry) {
    newest = std::max(newest, pawn.AbilitySystem().GetActiveAbilityStartTick(entry.m_AbilityData.Get()));
  });
  return newest;
}

/// Returns whether something that the pawn does or suffers keeps this button from starting its ability.
bool IsBlocked(const PawnProto& pawn, ButtonType button) {
  bool isBlocked = false;
  ForEachStart(pawn, button, [&](const AbilityLaunchEntry& entry) {
    isBlocked |= pawn.HasAtLeastOneTag(entry.m_ActivationBlockedTags);
  });
  return isBlocked;
}

/// Returns false during the camera's flight after a respawn. Players who press buttons then are only impatient, and
/// would waste a power in their base.
bool CanWait(const PawnProto& pawn) { return !pawn.HasAllTags(AbilityTags::ExoticMovement); }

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

bool AbilityButtons::IsDodgeDue(const Engine::Input& input, const PawnProto& pawn) {
  // A second press during a dodge is often a mistake, which would cost stamina again.
  if (input.WentDown(m_dodge.m_action)) m_dodge.m_isBuffered = !pawn.HasAllTags(AbilityTags::Dodge) && CanWait(pawn);
  if (input.Held(m_dodge.m_action)) m_dodge.m_bufferedUntil = input.Now() + BufferTime;
  m_dodge.m_isBuffered &= input.Now() < m_dodge.m_bufferedUntil;
  return m_dodge.m_isBuffered && !IsBlocked(pawn, m_dodge.m_type) && std::exchange(m_dodge.m_isBuffered, false);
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
    button.m_isBuffered = CanWait(pawn);
    button.m_startBefore = start;
  }
  const bool isRepeated = button.m_startBefore != GameTime::InvalidTick;
  if (isHeld) button.m_bufferedUntil = input.Now() + (isRepeated ? RepeatBufferTime : BufferTime);
  button.m_isBuffered &= start <= button.m_startBefore && input.Now() < button.m_bufferedUntil && !hasCancelled;
  button.m_isCancelled = isHeld && (button.m_isCancelled || hasCancelled);
  return (isHeld || button.m_isBuffered) && !button.m_isCancelled && !button.m_isBetweenPresses;
}

}  // namespace Zanter
