#include "client/ui/hud/player/UiHudAbilityButton.h"

#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/world/World.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AbilityStates.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

void UiHudAbilityButton::Describe(Schema<UiHudAbilityButton>& schema) {
  using T = UiHudAbilityButton;
  schema.Fields<&T::m_AbilityTag, &T::m_ButtonToActivate, &T::m_CooldownImage, &T::m_BackgroundCooldownImage,
                &T::m_face, &T::m_TouchControl, &T::m_AimableTouchControl, &T::m_element, &T::m_UseGlow>();
  schema.Optional<&T::m_CancelButton>();
}

void UiHudAbilityButton::OnStart() {
  PawnProto* localPawn = LocalPawn();
  m_BaseAbilityData = localPawn ? ResolveAbility(*localPawn) : nullptr;
  if (!m_BaseAbilityData) return SetVisible(false), SetEnabled(false);
  Listen<&UiHudAbilityButton::OnAbilityToggled>(UI::OnAbilityToggled);
  Listen<&UiHudAbilityButton::OnStaminaChanged>(Gameplay::StaminaChanged);
  localPawn->AbilitySystem().EventMap().RegisterAbilityEventCallback(m_BaseAbilityData,
                                                                     Bind<&UiHudAbilityButton::OnAbilityEvent>(this));
  localPawn->AbilitySystem().EventMap().RegisterAbilitySubStateCallback(
      m_BaseAbilityData, Bind<&UiHudAbilityButton::OnAbilitySubState>(this));
  SetUpTouchControl();
  SetState(VisualState::Useable);
  // The player may have taken over from a bot that has used the ability. The first snapshot contains the cooldown.
  if (m_BaseAbilityData->m_CoolDownDuration > 0) m_cooldown = Run(FollowCooldown(1));
}

Node& UiHudAbilityButton::TouchNode() const {
  return m_BaseAbilityData->m_IsAimable ? m_AimableTouchControl->GetNode() : m_TouchControl->GetNode();
}

void UiHudAbilityButton::SetUpTouchControl() {
  m_TouchControl->m_UseGlow = m_AimableTouchControl->m_UseGlow = m_UseGlow;
  m_AimableTouchControl->m_CancelButton = m_CancelButton;
  TouchNode().Find<OnScreenInput>()->m_press = m_element;
  const Ref<TouchButtonLook> look = TouchNode().Find<TouchButtonLook>();
  look->m_unavailable = m_BaseAbilityData->m_AbilityUnavailable;
  look->SetSprites(m_BaseAbilityData->m_AbilityUp, m_BaseAbilityData->m_AbilityPressed);
  m_CooldownImage->m_sprite = m_BaseAbilityData->m_AbilityCooldown;
  m_BackgroundCooldownImage->m_sprite = m_BaseAbilityData->m_AbilityPressed;
}

const BaseAbilityData* UiHudAbilityButton::ResolveAbility(const PawnProto& pawn) const {
  const auto& table = pawn.Settings().m_AbilityLaunchTable;
  if (!table) return nullptr;
  const auto entry = std::ranges::find_if(table->m_LaunchEntries, [&](const AbilityLaunchEntry& e) {
    const bool testsInput = (int32_t(e.m_Condition.m_ConditionType) & int32_t(ConditionType::Input)) != 0;
    return testsInput && e.m_Condition.m_InputCondition.m_ButtonToTest == m_ButtonToActivate;
  });
  return entry == table->m_LaunchEntries.end() ? nullptr : entry->m_AbilityData.Get();
}

void UiHudAbilityButton::OnDestroying() {
  UIHUDWidget::OnDestroying();
  OnGameManagerDestroyed();
}

void UiHudAbilityButton::OnGameManagerDestroyed() {
  m_cooldown.Stop();
  if (PawnProto* localPawn = m_BaseAbilityData && Main::Instance ? LocalPawn() : nullptr) {
    localPawn->AbilitySystem().EventMap().UnregisterAbilityEventCallback(
        m_BaseAbilityData, Bind<&UiHudAbilityButton::OnAbilityEvent>(this));
    localPawn->AbilitySystem().EventMap().UnregisterAbilitySubStateCallback(
        m_BaseAbilityData, Bind<&UiHudAbilityButton::OnAbilitySubState>(this));
  }
}

void UiHudAbilityButton::SetState(VisualState state) {
  if (state != VisualState::Cooldown) {
    m_cooldown.Stop();
    m_IsInCooldown = false;
  }
  m_VisualState = state;
  UpdateButtonState();
}

void UiHudAbilityButton::UpdateButtonState() {
  if (m_BaseAbilityData->m_IsAimable && m_VisualState == VisualState::Cancelled)
    m_AimableTouchControl->CancelInteraction();
  // While a request waits for the server, the touch button must stay active: deactivating it would release it, and a
  // block ends when its button is released.
  TouchNode().SetActive(!m_IsInCooldown || !m_cooldown);
  m_face->SetActive(m_VisualState != VisualState::Locked);
  m_CooldownImage->GetNode().SetActive(m_IsInCooldown);
  m_BackgroundCooldownImage->GetNode().SetActive(m_IsInCooldown);
  TouchNode().Find<TouchButtonLook>()->SetAvailable(!m_IsInCooldown);
}

void UiHudAbilityButton::UpdateCooldownProgress(float progress) {
  m_CooldownImage->m_fill = progress;
  m_BackgroundCooldownImage->m_fill = 1 - progress;
}

void UiHudAbilityButton::ShowCooldown() {
  m_IsInCooldown = true;
  UpdateCooldownProgress(0);
  SetState(VisualState::Cooldown);
}

void UiHudAbilityButton::OnAbilityEvent(AbilityEventType event) {
  using enum AbilityEventType;
  if (m_CancelButton && (event == Stopped || event == Failed || event == ClientRejected))
    m_CancelButton->Disable(m_BaseAbilityData);
  if (m_VisualState == VisualState::Locked) return;
  if (event == Failed || event == ClientRejected) return SetState(VisualState::Useable);
  if (event == ClientPending && !m_BaseAbilityData->m_IsAimable) return ShowCooldown();
  if (event != Stopped || !LocalPawn()) return;

  const ControlInputClass& command = LocalPawn()->m_ControlInput;
  const bool wasUsed = m_VisualState == VisualState::Cooldown;  // it then costs its cooldown also if it is cancelled
  const bool isCancelled = !wasUsed && command.IsButtonPressed(ButtonType::CancelPrimaryAbility) &&
                           command.IsButtonPressed(m_ButtonToActivate);
  SetState(isCancelled ? VisualState::Cancelled : VisualState::Useable);
  if (isCancelled || !GetNode().IsActive() || m_BaseAbilityData->m_CoolDownDuration <= 0) return;
  ShowCooldown();
  m_cooldown = Run(FollowCooldown(GetWorld().Get<ZanterNetworkManager>()->GetAverageNetworkPing() * 10));
  UpdateButtonState();
}

void UiHudAbilityButton::OnAbilitySubState(int32_t, int32_t next) {
  if (!m_BaseAbilityData->m_IsAimable || !m_CancelButton) return;
  const auto follow = [&](auto aiming, auto acting, auto error) {
    if (next == int32_t(aiming)) m_CancelButton->Enable(m_BaseAbilityData);
    if (next != int32_t(acting) && next != int32_t(error)) return;
    m_CancelButton->Disable(m_BaseAbilityData);
    UpdateCooldownProgress(0);
    if (m_VisualState != VisualState::Locked) SetState(VisualState::Cooldown);
  };
  if (dynamic_cast<const RangedAttackAbilityData*>(m_BaseAbilityData)) {
    follow(RangedAttackState::Aiming, RangedAttackState::Shoot, RangedAttackState::Error);
  } else if (dynamic_cast<const TeleportAbilityData*>(m_BaseAbilityData)) {
    follow(TeleportState::Aiming, TeleportState::Execute, TeleportState::Error);
  }
}

/// Follows the cooldown that the server starts. Waits up to `timeout` seconds for it to start.
Routine UiHudAbilityButton::FollowCooldown(float timeout) {
  float remaining = 0;
  const auto isCooling = [&] {
    return LocalPawn() && LocalPawn()->AbilitySystem().IsAbilityOnCooldown(m_BaseAbilityData, remaining);
  };
  for (; timeout > 0 && !isCooling(); timeout -= GetWorld().GetTime().Delta()) co_await NextFrame();
  if (!m_IsInCooldown) {
    if (!isCooling()) co_return;
    ShowCooldown();
  }
  for (const float total = remaining; timeout > 0 && isCooling(); co_await NextFrame())
    UpdateCooldownProgress(1 - FractionOf(remaining, total));
  m_IsInCooldown = false;
  m_VisualState = VisualState::Useable;
  UpdateButtonState();
  m_BaseAbilityData->m_IsAimable ? m_AimableTouchControl->SetAvailable() : m_TouchControl->SetAvailable();
}

void UiHudAbilityButton::OnStaminaChanged(uint32_t networkId, float from, float to, float) {
  using enum VisualState;
  if (!LocalPawn() || LocalPawn()->NetworkID() != networkId) return;
  if (from > 0 && to <= 0 && m_VisualState == Useable) SetState(LockedByStamina);
  if (from <= 0 && to > 0 && m_VisualState == LockedByStamina) SetState(Useable);
}

void UiHudAbilityButton::OnAbilityToggled(bool isActive, AbilityTags tags) {
  if (uint32_t(tags) & uint32_t(m_AbilityTag)) SetState(isActive ? VisualState::Useable : VisualState::Locked);
}

}  // namespace Zanter
