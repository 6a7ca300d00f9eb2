#include "client/ui/input/touch/TouchAreas.h"

#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/input/touch/SwipeVisuals.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

/// Returns null while the game shuts down.
Ref<ZanterInputManager> TouchRegistry() { return Main::Instance ? Main::Instance->ZanterInputManager() : nullptr; }

}  // namespace

// TouchControlBehaviour

void TouchControlBehaviour::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  Initialize();
}

void TouchControlBehaviour::Initialize() {
  if (std::exchange(m_isListening, true)) return;
  Listen<&TouchControlBehaviour::OnUpdateUIScreenVisibility>(UI::UpdateUIScreenVisibility);
  Listen<&TouchControlBehaviour::OnUpdateUIWidgetVisibility>(UI::UpdateUIWidgetVisibility);
}

void TouchControlBehaviour::OnUpdateUIScreenVisibility(ScreenType screen, bool isVisible, float) {
  if (screen == ScreenType::Control) SetVisible(isVisible);
}

void TouchControlBehaviour::OnUpdateUIWidgetVisibility(WidgetType widget, bool isVisible) {
  const auto show = [&](const Ref<Node>& node) { node->SetActive(isVisible); };
  switch (widget) {
    case WidgetType::Swipepad: std::ranges::for_each(m_SwipePadElements, show); break;
    case WidgetType::Block: std::ranges::for_each(m_BlockAbilityObjects, show); break;
    case WidgetType::Attackpad: show(m_AttackPad); break;
    case WidgetType::PlayerAbilities: show(m_AbilitiesContainer); break;
    case WidgetType::Dodge: show(m_DodgeAbility); break;
    case WidgetType::TargetLock: show(m_LockAbility); break;
    case WidgetType::Camera: m_Camera->SetEnabled(isVisible); break;
    default: return;
  }
  if (isVisible && m_CanvasGroup->m_opacity == 0) DisplayTouchControls(true);
}

void TouchControlBehaviour::Describe(Schema<TouchControlBehaviour>& schema) {
  using T = TouchControlBehaviour;
  schema.Fields<&T::m_CanvasGroup, &T::m_AttackPad, &T::m_SwipePadElements, &T::m_AbilitiesContainer,
                &T::m_BlockAbilityObjects, &T::m_DodgeAbility, &T::m_Camera, &T::m_LockAbility>();
}

// LeftTouchControl

void LeftTouchControl::OnStart() {
  if (!FindPawn("The left control")) return;
  TouchRegistry()->RegisterLeftTouchControl(this);
  m_isRegistered = true;
  m_ShieldLeftStick->SetActive(Uses(ControlSettings::UseLeftStickBlock));
  m_InitialStaticShieldAlpha = m_StaticShield->m_tint.a;
  Listen<&LeftTouchControl::OnModalPopupDisplayed>(Gameplay::ModalPopupDisplayed);
  Show();
}

void LeftTouchControl::OnDestroying() {
  PawnTouchControl::OnDestroying();
  if (m_isRegistered && TouchRegistry()) TouchRegistry()->UnRegisterLeftTouchControl(this);
}

void LeftTouchControl::WhenDisabled() {
  PawnTouchControl::WhenDisabled();
  ReleaseFinger(UISprintState::Standby);
}

bool LeftTouchControl::IsStaminaEmpty() const { return Pawn()->GetAttributeValue(GameplayAttributeType::Stamina) <= 0; }

bool LeftTouchControl::IsBlockedByTag() const {
  return Pawn()->HasAtLeastOneTag(Pawn()->Settings().m_SprintBlockingTags);
}

bool LeftTouchControl::IsSprintInterrupted() const {
  const auto isPushed = [this](int axis) { return GetInput().Axis(axis) != 0; };
  const bool isSteeredOtherwise = !m_finger && (isPushed(InputActionIds::MoveX) || isPushed(InputActionIds::MoveY));
  return IsBlockedByTag() || Pawn()->IsDead() || m_IsModalPopupDisplayed || isSteeredOtherwise || IsStaminaEmpty();
}

void LeftTouchControl::SetSprintState(UISprintState state) {
  m_CurrentUISprintState = state;
  if (state != UISprintState::Sprinting) m_IsOverSprintButton = false;
}

void LeftTouchControl::OnUpdate(float deltatime) {
  if (!Pawn()) return;
  if (IsSprintInterrupted()) SetSprintState(UISprintState::Standby);
  m_TapTimer = Max(m_TapTimer - deltatime, 0);
  Show();
}

void LeftTouchControl::WhenPressed(const PointerEvent& event) {
  if (!Pawn() || m_finger) return;
  m_finger = event.m_pointer;
  SetSprintState(UISprintState::Standby);
  m_IsShieldActivated =
      Uses(ControlSettings::UseLeftStickBlock) && !IsStaminaEmpty() && Covers(m_ShieldRectTransform, event.m_position);
  if (!m_IsShieldActivated) m_TapTimer = m_TapDuration;
}

void LeftTouchControl::WhenDragged(const PointerEvent& event) {
  if (!Pawn() || m_finger != event.m_pointer) return;
  m_TapTimer = 0;
  if (m_IsShieldActivated) {
    m_IsShieldActivated = !IsStaminaEmpty();
    return;
  }
  const bool sprints = event.m_position.y >= m_SprintStartRectTransform->ScreenRect().m_max.y && !IsSprintInterrupted();
  m_IsOverSprintButton =
      m_CurrentUISprintState == UISprintState::Sprinting && Covers(m_SprintButtonRectTransform, event.m_position);
  SetSprintState(sprints ? UISprintState::Sprinting : UISprintState::Standby);
}

void LeftTouchControl::WhenReleased(const PointerEvent& event) {
  if (m_finger == event.m_pointer)
    ReleaseFinger(m_IsOverSprintButton ? UISprintState::SprintingLock : UISprintState::Standby);
}

void LeftTouchControl::ReleaseFinger(UISprintState state) {
  SetSprintState(state);
  m_finger.reset();
  m_IsShieldActivated = false;
  m_TapTimer = 0;
}

void LeftTouchControl::Show() {
  const bool hasShield = Uses(ControlSettings::UseLeftStickBlock);
  const bool isWanted = m_finger || GetInput().m_pointers.IsTouchInUse();
  const bool showsStick = isWanted && !m_IsShieldActivated && m_TapTimer <= 0 && (m_finger || !hasShield);
  m_clearance->SetActive(isWanted);
  m_DefaultBase->SetEnabled(showsStick);
  m_DefaultStick->SetEnabled(showsStick);
  m_ShieldBase->SetEnabled(m_IsShieldActivated);
  m_ShieldStick->SetEnabled(m_IsShieldActivated);
  m_ShieldAround->SetActive(m_IsShieldActivated);
  m_StaticShield->SetEnabled(hasShield && !m_IsShieldActivated);
  m_StaticShield->m_tint.a = m_finger || IsStaminaEmpty() ? m_StaticShieldFadeAlpha : m_InitialStaticShieldAlpha;

  const bool isSprinting = m_CurrentUISprintState == UISprintState::Sprinting;
  m_SprintingHint->SetActive(showsStick && !isSprinting && !IsBlockedByTag());
  m_Sprinting->SetActive(isSprinting);
  m_SprintButton->SetActive(isSprinting && !m_IsOverSprintButton);
  m_SprintButtonTouch->SetActive(m_IsOverSprintButton);
  m_SprintLock->SetActive(m_CurrentUISprintState == UISprintState::SprintingLock);
}

void LeftTouchControl::Describe(Schema<LeftTouchControl>& schema) {
  using T = LeftTouchControl;
  schema.Fields<&T::m_ShieldLeftStick, &T::m_ShieldBase, &T::m_ShieldStick, &T::m_ShieldAround, &T::m_StaticShield,
                &T::m_ShieldRectTransform, &T::m_StaticShieldFadeAlpha, &T::m_DefaultBase, &T::m_DefaultStick,
                &T::m_TapDuration, &T::m_SprintStartRectTransform, &T::m_SprintButtonRectTransform, &T::m_SprintingHint,
                &T::m_Sprinting, &T::m_SprintButton, &T::m_SprintButtonTouch, &T::m_SprintLock, &T::m_clearance>();
}

// RightTouchControl

void RightTouchControl::OnStart() {
  if (!FindPawn("The right control")) return;
  TouchRegistry()->RegisterRightTouchControl(this);
  m_isRegistered = true;
  if (!Uses(ControlSettings::UsePreciseShootButton)) m_PreciseShootInput->SetActive(false);
  Listen<&RightTouchControl::OnStaminaChanged>(Gameplay::StaminaChanged);
}

void RightTouchControl::OnDestroying() {
  PawnTouchControl::OnDestroying();
  if (m_isRegistered && TouchRegistry()) TouchRegistry()->UnRegisterRightTouchControl(this);
}

bool RightTouchControl::IsInCircle(const RectTransform& zone, Vec2 pixel) const {
  return Distance(pixel, m_SwipePadRectTransform->ScreenRect().Centre()) <= zone.ScreenRect().Size().y / 2;
}

RightTouchControl::TouchInputZone RightTouchControl::FindZone(const PointerEvent& event) {
  if (m_CanUseSwipePad && IsInCircle(*m_SwipePadRectTransform, event.m_position)) {
    m_SwipePad->OnPointerDown(event);
    return TouchInputZone::SwipePad;
  }
  return IsInCircle(*m_DeadZonePadRectTransform, event.m_position) ? TouchInputZone::DeadZone : TouchInputZone::Camera;
}

void RightTouchControl::SetZone(Finger& finger, TouchInputZone zone, const PointerEvent& event) {
  const bool turnedView = std::exchange(finger.m_zone, zone) == TouchInputZone::Camera;
  const bool turnsView = zone == TouchInputZone::Camera;
  if (turnedView && !turnsView) m_cameraPad->WhenReleased(event);
  if (turnsView && !turnedView) m_cameraPad->WhenPressed(event);
  m_CurrentInputZone = zone;
}

void RightTouchControl::WhenPressed(const PointerEvent& event) {
  if (!Uses(ControlSettings::UseSwipePad)) return;
  if (!m_CanUseSwipePad) m_SwipeGlowImage->SetEnabled(true);
  SetZone(m_fingers.emplace_back(event.m_pointer, TouchInputZone::Camera), FindZone(event), event);
}

void RightTouchControl::WhenDragged(const PointerEvent& event) {
  const auto finger = std::ranges::find(m_fingers, event.m_pointer, &Finger::m_pointer);
  if (finger == m_fingers.end()) return;
  if (finger->m_zone == TouchInputZone::SwipePad) m_SwipePad->OnDrag(event);
  SetZone(*finger, finger->m_zone == TouchInputZone::DeadZone ? FindZone(event) : finger->m_zone, event);
}

void RightTouchControl::WhenReleased(const PointerEvent& event) {
  const auto finger = std::ranges::find(m_fingers, event.m_pointer, &Finger::m_pointer);
  if (finger == m_fingers.end()) return;
  m_SwipeGlowImage->SetEnabled(false);
  if (finger->m_zone == TouchInputZone::SwipePad) m_SwipePad->OnPointerUp(event);
  m_fingers.erase(finger);
  m_CurrentInputZone = TouchInputZone::Camera;
}

void RightTouchControl::OnStaminaChanged(uint32_t networkId, float from, float to, float) {
  if (!Uses(ControlSettings::UseSwipePad) || networkId != Pawn()->NetworkID() || (from > 0) == (to > 0)) return;
  m_CanUseSwipePad = to > 0;
  if (m_CanUseSwipePad) m_SwipeGlowImage->SetEnabled(false);
}

void RightTouchControl::ShowTouchZone(bool show) {
  CrossFade(m_DeadZoneImage, show, 1);
  CrossFade(m_SwipePadZoneImage, show, 1);
}

void RightTouchControl::Describe(Schema<RightTouchControl>& schema) {
  using T = RightTouchControl;
  schema.Fields<&T::m_cameraPad, &T::m_SwipePad, &T::m_SwipePadRectTransform, &T::m_DeadZonePadRectTransform,
                &T::m_SwipeGlowImage, &T::m_PreciseShootInput, &T::m_DeadZoneImage, &T::m_SwipePadZoneImage>();
}

}  // namespace Zanter
