#include "client/ui/input/touch/TouchButtons.h"

#include "engine/animation/Animator.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void ButtonGlow::Show(bool isPressed) {
  GetNode().Find<Image>()->m_tint = isPressed ? m_PressedColor : m_ReleasedColor;
  GetNode().Find<Animator>()->Set("Show", 1);
}

void ButtonGlow::Describe(Schema<ButtonGlow>& schema) {
  schema.Fields<&ButtonGlow::m_PressedColor, &ButtonGlow::m_ReleasedColor>();
}

void TouchButtonLook::SetSprites(const Ref<Sprite>& up, const Ref<Sprite>& pressed) {
  m_up = up;
  m_pressed = pressed;
  Show(false);
}

void TouchButtonLook::SetAvailable(bool isAvailable) {
  if (std::exchange(m_isAvailable, isAvailable) != isAvailable) Show(m_isPressed);
}

void TouchButtonLook::Show(bool isPressed) {
  constexpr Colour PressedShade{1, 0.8f, 0.2f};
  m_isPressed = isPressed;
  const Ref<Sprite> special = isPressed ? m_pressed : m_isAvailable ? nullptr : m_unavailable;
  if (special || m_up) m_image->m_sprite = special ? special : m_up;
  m_image->m_tint.a = m_isAvailable || isPressed || special ? 1 : 0.35f;
  m_image->Fade(isPressed ? PressedShade : Colour::White, 0);
}

void TouchButtonLook::Describe(Schema<TouchButtonLook>& schema) { schema.Fields<&TouchButtonLook::m_image>(); }

void TouchControl::Glow(bool isPressed) {
  if (m_UseGlow && m_ButtonGlow) m_ButtonGlow->Show(isPressed);
}

void TouchControl::Describe(Schema<TouchControl>& schema) { schema.Optional<&TouchControl::m_ButtonGlow>(); }

// Abilities that are aimed

void CancelAbilitiesButton::Enable(const BaseAbilityData* ability) {
  m_ability = ability;
  m_TouchButton->SetActive(true);
  m_TouchButton->Find<TouchButtonLook>()->Show(false);
}

void CancelAbilitiesButton::Disable(const BaseAbilityData* ability) {
  if (m_ability != ability) return;
  m_TouchButton->SetActive(false);
  if (const Ref<OnScreenInput> pad = std::exchange(m_heldPad, {})) pad->WhenReleased(m_release);
}

bool CancelAbilitiesButton::IsUnder(const PointerEvent& finger) const {
  return m_TouchButton->IsActive() && RectTransform::Of(*m_TouchButton)->ScreenRect().Contains(finger.m_position);
}

void CancelAbilitiesButton::HandleDrag(const PointerEvent& drag) {
  m_TouchButton->Find<TouchButtonLook>()->Show(IsUnder(drag));
}

bool CancelAbilitiesButton::HandleRelease(const PointerEvent& release, const Ref<OnScreenInput>& abilityPad) {
  if (!IsUnder(release)) return false;
  m_release = release;
  m_heldPad = abilityPad;
  for (const Ref<OnScreenInput>& pad : {abilityPad, m_TouchButton->Find<OnScreenInput>()}) pad->WhenPressed(release);
  return true;
}

void CancelAbilitiesButton::Describe(Schema<CancelAbilitiesButton>& schema) {
  schema.Fields<&CancelAbilitiesButton::m_TouchButton>();
}

void AimableTouchControl::ShowStick(bool isHeld) {
  const float scale = isHeld ? m_StickButtonSizeModifierOnPress : 1;
  m_isHeld = isHeld;
  m_StickBaseVisual->SetEnabled(isHeld);
  m_StickTransform->GetNode().SetLocalScale({scale, scale, scale});
  m_StickTransform->m_offset = {};
}

void AimableTouchControl::Reset() {
  ShowStick(false);
  m_InputTouchPad->SetEnabled(false);  // disabling the pad releases its input elements
  m_InputTouchPad->SetEnabled(!m_WasCancelled);
}

void AimableTouchControl::SetAvailable() {
  if (m_UseGlow && m_ButtonGlow) m_ButtonGlow->Show(false);
  Reset();
}

void AimableTouchControl::CancelInteraction() {
  m_WasCancelled |= m_isHeld;  // only if a finger holds the button, because only lifting it resets this flag
  Reset();
}

void AimableTouchControl::WhenPressed(const PointerEvent&) {
  if (m_WasCancelled) return;
  ShowStick(true);
  if (m_UseGlow && m_ButtonGlow) m_ButtonGlow->Show(true);
}

void AimableTouchControl::WhenDragged(const PointerEvent& event) {
  if (!m_isHeld) return;
  if (m_CancelButton) m_CancelButton->HandleDrag(event);
  const std::optional<Vec2> at = m_StickBaseRectTransform->FromScreen(event.m_position);
  if (at) m_StickTransform->m_offset = ClampLength(*at, m_StickBaseRectTransform->Size().x / 2);
}

void AimableTouchControl::WhenReleased(const PointerEvent& event) {
  const bool isCancelled = m_isHeld && event.m_kind == PointerEvent::Kind::Release && m_CancelButton &&
                           m_CancelButton->HandleRelease(event, m_InputTouchPad);
  m_WasCancelled = false;
  isCancelled ? ShowStick(false) : Reset();
}

void AimableTouchControl::Describe(Schema<AimableTouchControl>& schema) {
  using T = AimableTouchControl;
  schema.Fields<&T::m_StickBaseRectTransform, &T::m_StickBaseVisual, &T::m_StickTransform, &T::m_InputTouchPad,
                &T::m_StickButtonSizeModifierOnPress>();
  schema.Optional<&T::m_ButtonGlow>();
}

// Buttons that depend on the character

void BaseAttackButton::OnStart() {
  if (!FindPawn("BaseAttackButton -")) return;
  if (!Uses(ControlSettings::UseBaseAttackButton)) return SetVisible(false);
  const PawnSettings& settings = Pawn()->Settings();
  if (const auto look = GetNode().Find<TouchButtonLook>(In::Children)) {
    return look->SetSprites(settings.m_BaseAttackIconHighlighted, settings.m_BaseAttackIconPressed);
  }
  SetVisible(false);
  Logs::LogError(Logs::Cat::GAMEPLAY, "BaseAttackButton - has no touch input, one must be placed among its children.");
}

void UITagConditionalButton::OnUpdate(float) {
  const PawnProto* pawn = Pawn();
  m_ButtonToDisplay->SetActive(pawn && pawn->HasAllTags(m_ActivationRequiredTags) &&
                               pawn->DoesNotHaveTags(m_ActivationBlockedTags));
}

void UITagConditionalButton::Describe(Schema<UITagConditionalButton>& schema) {
  using T = UITagConditionalButton;
  schema.Fields<&T::m_ActivationRequiredTags, &T::m_ActivationBlockedTags, &T::m_ButtonToDisplay>();
}

// TargetLockTouchControl

void TargetLockTouchControl::OnStart() {
  if (!FindPawn("TargetLockTouchControl - The right control", Logs::Cat::UI)) return;
  Listen<&TargetLockTouchControl::OnTargetLocked>(Gameplay::TargetLocked);
  Listen<&TargetLockTouchControl::OnLockTargetAvailable>(Gameplay::LockTargetAvailable);
  Listen<&TargetLockTouchControl::OnWidgetVisibility>(UI::UpdateUIWidgetVisibility);
  if (!Uses(ControlSettings::UseTargetLock)) {
    if (m_LockTargetButtonZone) m_LockTargetButtonZone->GetNode().SetActive(false);
    return;
  }
  m_hasPassedCheck = m_LockTargetSystemReadyButton && m_LockTargetLockedButton && m_LockTargetSystemOfflineButton &&
                     m_LockTargetButtonZone;
  if (!m_hasPassedCheck) {
    Logs::LogError(Logs::Cat::UI, "TargetLockTouchControl - Widget references missing in target lock zone");
  }
  ShowButtons();
}

void TargetLockTouchControl::ShowButtons() {
  if (!m_hasPassedCheck) return;
  const bool isFree = m_AreWidgetVisible && !m_LockTargetButtonPressed;
  m_LockTargetSystemReadyButton->SetActive(isFree && m_LockTargetAvailable);
  m_LockTargetSystemOfflineButton->SetActive(isFree && !m_LockTargetAvailable);
  m_LockTargetLockedButton->SetActive(m_AreWidgetVisible && m_LockTargetButtonPressed);
}

void TargetLockTouchControl::OnLockTargetAvailable(bool isAvailable) {
  m_LockTargetAvailable = isAvailable;
  ShowButtons();
}

void TargetLockTouchControl::OnTargetLocked(uint32_t networkId, bool) {
  m_LockTargetButtonPressed = networkId != ControlInputClass::InvalidBillboardID;
  ShowButtons();
}

void TargetLockTouchControl::OnWidgetVisibility(WidgetType widget, bool isVisible) {
  if (widget != WidgetType::TargetLock) return;
  m_AreWidgetVisible = isVisible;
  ShowButtons();
}

void TargetLockTouchControl::WhenClicked(const PointerEvent& event) {
  if (event.m_isDrag || !m_CanProcessInput[size_t(event.m_pointer)]) return;
  const auto isUnderFinger = [&](const Ref<RectTransform>& zone) { return Covers(zone, event.m_position); };
  if (isUnderFinger(m_LockTargetButtonZone)) {
    m_LockTargetButtonPressed = !m_LockTargetButtonPressed;
    OnNewInputEvent.Fire(m_LockTargetButtonPressed ? LockTargetInput::ButtonPressed : LockTargetInput::ButtonUnPressed,
                         event.m_position);
  } else if (std::ranges::none_of(m_IgnorableZones, isUnderFinger)) {
    OnNewInputEvent.Fire(LockTargetInput::Tap, event.m_position);
  }
}

void TargetLockTouchControl::Describe(Schema<TargetLockTouchControl>& schema) {
  using T = TargetLockTouchControl;
  schema.Fields<&T::m_LockTargetSystemReadyButton, &T::m_LockTargetLockedButton, &T::m_LockTargetSystemOfflineButton,
                &T::m_LockTargetButtonZone, &T::m_IgnorableZones>();
}

}  // namespace Zanter
