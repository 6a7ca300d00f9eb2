/*
 * Turns mouse and gamepad input into movements of a preview stage. The input handlers move nothing
 * themselves: they store a speed in one of four InputValues, and OnUpdate takes those speeds once
 * per frame, multiplies them by the frame time and passes the result to m_setup. Initialize
 * chooses the stage and the movements that are on, and can be called again to change them. The
 * mouse handlers check the flags that it sets, whereas a gamepad axis is on only if it has a
 * handler.
 */
#include "client/ui/customization/UiCharacterInputControl.h"

#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"

namespace Zanter {

// The last push in a frame replaces earlier ones, so callers must pass the speed of the whole
// frame so far and not of a single event. The limit holds in both directions: with m_maxSpeed at
// 200, a push of -350 is stored as -200.
void UiCharacterInputControl::InputValue::PushValue(float value) {
  HasReceivedInput = true;
  m_value = Clamp(value, -m_maxSpeed, m_maxSpeed);
}

void UiCharacterInputControl::InputValue::Update() {
  if (!HasReceivedInput) m_value *= m_fallOffIntensity;
}

float UiCharacterInputControl::InputValue::PopValue() {
  HasReceivedInput = false;
  return m_value;
}

void UiCharacterInputControl::InputValue::Describe(Schema<InputValue>& schema) {
  schema.Fields<&InputValue::m_fallOffIntensity, &InputValue::m_maxSpeed>();
}

void UiCharacterInputControl::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  GetInput().m_pointers.m_changed.Add(Bind<&UiCharacterInputControl::OnPointerChanged>(this));
}

void UiCharacterInputControl::OnDestroying() {
  // If the world has no Input any more, there are no handler lists left to leave.
  if (!GetWorld().Get<Input>()) return;
  GetInput().m_pointers.m_changed.RemoveAllOf(this);
  RemoveControllerHandlers();
}

void UiCharacterInputControl::Initialize(Ref<UiMenuSetupPlayerPreview> setup, bool rotation, bool zoom, bool pan) {
  using namespace InputActionIds;
  m_setup = setup;
  m_isRotationActive = rotation;
  m_isZoomActive = zoom;
  m_isPanActive = pan;
  // OnControllerAxis doesn't check the flags, so a handler left over from an earlier call would
  // still move an axis that is now off.
  RemoveControllerHandlers();
  for (const auto& [action, isOn] :
       {std::pair{LookX, rotation}, {LookY, zoom}, {MenuVertical, pan}, {MenuHorizontal, pan}}) {
    if (isOn) GetInput().WhileActive(action).Add(Bind<&UiCharacterInputControl::OnControllerAxis>(this));
  }
}

void UiCharacterInputControl::RemoveControllerHandlers() {
  using namespace InputActionIds;
  for (const Action action : {LookX, LookY, MenuVertical, MenuHorizontal})
    GetInput().WhileActive(action).RemoveAllOf(this);
}

void UiCharacterInputControl::OnControllerAxis(int action) {
  using namespace InputActionIds;
  // The handlers belong to Input and not to this element, so the check for an inactive control has
  // to be made here.
  if (!IsActive()) return;
  const float axis = GetInput().Axis(action);
  switch (action) {
    case LookX: return m_rotationValue.PushValue(axis * m_joystickRotationSensitivity);
    case LookY: return m_zoomValue.PushValue(axis * m_joystickZoomSensitivity);
    case MenuVertical: return m_verticalPanValue.PushValue(axis * m_joystickVerticalSensitivity);
    case MenuHorizontal: return m_horizontalPanValue.PushValue(axis * m_joystickHorizontalSensitivity);
  }
}

void UiCharacterInputControl::WhenDragged(const PointerEvent& event) {
  // Adds to the sum and pushes the speed of the total. If the mouse reports 3 and then 5 pixels in
  // one frame, the second push is for 8 pixels and replaces the one for 3.
  OnDrag(MouseButton::Left, SpeedOf(m_dragged += event.m_movement));
}

void UiCharacterInputControl::OnPointerChanged(const PointerEvent& event) {
  const bool isRightDrag = event.m_kind == PointerEvent::Kind::Move && GetInput().Value(Element::MouseRight) != 0;
  // These events come from Input for the whole screen, so m_isHovered limits panning to drags over
  // this element.
  if (isRightDrag && m_isHovered && IsActive()) OnDrag(MouseButton::Right, SpeedOf(m_dragged += event.m_movement));
}

// A movement of 12 pixels in a frame of 1/30 s gives 12 / 2 = 6, and so does one of 6 pixels in
// 1/60 s. The lower bound on the frame time prevents a division by zero.
Vec2 UiCharacterInputControl::SpeedOf(Vec2 movement) const {
  constexpr float ShortestFrame = 1e-4f;  // seconds; while the game is paused, frames take no time
  return movement / (60 * Max(GetWorld().GetTime().Delta(), ShortestFrame));
}

void UiCharacterInputControl::OnDrag(MouseButton button, Vec2 delta) {
  if (button == MouseButton::Left && m_isRotationActive)
    m_rotationValue.PushValue(delta.x * m_mouseRotationSensitivity);
  if (button != MouseButton::Right || !m_isPanActive) return;
  m_verticalPanValue.PushValue(delta.y * m_mouseVerticalSensitivity);
  m_horizontalPanValue.PushValue(delta.x * m_mouseHorizontalSensitivity);
}

void UiCharacterInputControl::OnScroll(Vec2 delta) {
  if (m_isZoomActive) m_zoomValue.PushValue(delta.y * m_mouseZoomSensitivity);
}

// Order matters in here: Update must see the flag before PopValue clears it, and PopValue must
// clear it so that one push moves the stage only once.
void UiCharacterInputControl::OnUpdate(float deltatime) {
  using Setup = UiMenuSetupPlayerPreview;
  const auto apply = [&](InputValue& value, void (Setup::*move)(float)) {
    value.Update();
    if (!value.HasReceivedInput) return;
    // The value is popped even without a stage, so that old input can't move a stage that is set
    // later.
    const float amount = value.PopValue() * deltatime;
    if (m_setup) (*m_setup.*move)(amount);
  };
  apply(m_rotationValue, &Setup::RotateCharacter);
  apply(m_zoomValue, &Setup::ZoomToCharacter);
  apply(m_verticalPanValue, &Setup::PanCharacterVertical);
  apply(m_horizontalPanValue, &Setup::PanCharacterHorizontal);
  // The sums cover one frame only. If they were kept, the next drag would start with the distance
  // of the previous one.
  m_dragged = m_scrolled = {};
}

void UiCharacterInputControl::Describe(Schema<UiCharacterInputControl>& schema) {
  using T = UiCharacterInputControl;
  schema.Fields<&T::m_joystickRotationSensitivity, &T::m_joystickZoomSensitivity, &T::m_joystickVerticalSensitivity,
                &T::m_joystickHorizontalSensitivity, &T::m_mouseRotationSensitivity, &T::m_mouseZoomSensitivity,
                &T::m_mouseVerticalSensitivity, &T::m_mouseHorizontalSensitivity, &T::m_rotationValue, &T::m_zoomValue,
                &T::m_horizontalPanValue, &T::m_verticalPanValue>();
}

}  // namespace Zanter
