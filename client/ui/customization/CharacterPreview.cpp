#include "client/ui/customization/CharacterPreview.h"

#include "client/game/startup/boot/Main.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/online/Shop.h"

namespace Zanter {

// UiMenuSetupPlayerPreview

Ref<UiMenuSetupPlayerPreview> UiMenuSetupPlayerPreview::Find(Menu::MenuSetup setup) {
  return Menu::Get() ? dynamic_cast<UiMenuSetupPlayerPreview*>(Menu::Get()->GetSetup(setup).Get()) : nullptr;
}

void UiMenuSetupPlayerPreview::OnSetupAwaked(ZanterBehaviourRegister&) {
  for (const FocusPointsCamera& point : m_FocusPointsCamera) {
    if (!m_focusPointsCameraDictionary.emplace(point.m_focusPoint, point.m_cameraPosition).second)
      throw std::logic_error("A slot has two focus points");
  }
}

void UiMenuSetupPlayerPreview::OnSetupActivated() {
  MovePlayerToPosition();
  FocusCamera(Presets::Full);
}

void UiMenuSetupPlayerPreview::FocusCamera(Presets slot) {
  const auto point = m_focusPointsCameraDictionary.find(slot);
  if (point == m_focusPointsCameraDictionary.end()) return;
  m_cameraMove.Stop();
  m_cameraMove = Run(GlideCamera(point->second->Position(), 0.3f));
}

Routine UiMenuSetupPlayerPreview::GlideCamera(Vec3 target, float seconds) {
  Node& camera = SetupCamera()->GetNode();
  const Vec3 start = camera.Position();
  for (float elapsed = 0; elapsed < seconds; elapsed += GetWorld().GetTime().Delta()) {
    camera.SetPosition(Lerp(start, target, elapsed / seconds));
    co_await NextFrame();
  }
  camera.SetPosition(target);
}

void UiMenuSetupPlayerPreview::RotateCharacter(float degrees) {
  Node& turned = m_cameraRoot ? *m_cameraRoot : *GetMenu().Player();
  turned.SetLocalRotation(turned.LocalPose().m_rotation * Quat::AngleAxis(-degrees, Vec3::Up));
}

void UiMenuSetupPlayerPreview::MoveCamera(float Vec3::*axis, float amount, Vec2 limits) {
  Node& camera = SetupCamera()->GetNode();
  Vec3 position = camera.LocalPose().m_position;
  position.*axis = Clamp(position.*axis + amount, limits.x, limits.y);
  camera.SetLocalPosition(position);
}

void UiMenuSetupPlayerPreview::FocusPointsCamera::Describe(Schema<FocusPointsCamera>& schema) {
  schema.Fields<&FocusPointsCamera::m_focusPoint, &FocusPointsCamera::m_cameraPosition>();
}

void UiMenuSetupPlayerPreview::Describe(Schema<UiMenuSetupPlayerPreview>& schema) {
  using T = UiMenuSetupPlayerPreview;
  schema.Fields<&T::m_playerPosition, &T::m_zoomLimits, &T::m_verticalLimits, &T::m_horizontalLimits,
                &T::m_FocusPointsCamera>();
  schema.Optional<&T::m_cameraRoot>();
}

// UiCharacterInputControl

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
  OnDrag(MouseButton::Left, m_dragged += event.m_movement);
}

void UiCharacterInputControl::OnPointerChanged(const PointerEvent& event) {
  const bool isRightDrag = event.m_kind == PointerEvent::Kind::Move && GetInput().Value(Element::MouseRight) != 0;
  if (isRightDrag && m_isHovered && IsActive()) OnDrag(MouseButton::Right, m_dragged += event.m_movement);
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

void UiCharacterInputControl::OnUpdate(float deltatime) {
  using Setup = UiMenuSetupPlayerPreview;
  const auto apply = [&](InputValue& value, void (Setup::*move)(float)) {
    value.Update();
    if (!value.HasReceivedInput) return;
    const float amount = value.PopValue() * deltatime;
    if (m_setup) (*m_setup.*move)(amount);
  };
  apply(m_rotationValue, &Setup::RotateCharacter);
  apply(m_zoomValue, &Setup::ZoomToCharacter);
  apply(m_verticalPanValue, &Setup::PanCharacterVertical);
  apply(m_horizontalPanValue, &Setup::PanCharacterHorizontal);
  m_dragged = {};
}

void UiCharacterInputControl::Describe(Schema<UiCharacterInputControl>& schema) {
  using T = UiCharacterInputControl;
  schema.Fields<&T::m_joystickRotationSensitivity, &T::m_joystickZoomSensitivity, &T::m_joystickVerticalSensitivity,
                &T::m_joystickHorizontalSensitivity, &T::m_mouseRotationSensitivity, &T::m_mouseZoomSensitivity,
                &T::m_mouseVerticalSensitivity, &T::m_mouseHorizontalSensitivity, &T::m_rotationValue, &T::m_zoomValue,
                &T::m_horizontalPanValue, &T::m_verticalPanValue>();
}

// CharacterPreview

void CharacterPreview::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_setupPlayerPreview = UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::PlayerCustomization);
}

void CharacterPreview::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  m_uiCharacterInputControl->Initialize(m_setupPlayerPreview, true, false, false);
}

void CharacterPreview::PreviewItem(const ShopItem& item) {
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->UpdatePresetVisual({{item.m_PresetType, item.GetBundleId()}});
}

void CharacterPreview::DeactivatePreview() {
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ReinitializeCustomization(false);
  if (m_setupPlayerPreview) m_setupPlayerPreview->FocusCamera(Presets::Full);
}

void CharacterPreview::Describe(Schema<CharacterPreview>& schema) {
  schema.Fields<&CharacterPreview::m_uiCharacterInputControl>();
}

// CharacterPreviewFocusCamera

void CharacterPreviewFocusCamera::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  m_setupPlayerPreview = UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::PlayerCustomization);
}

void CharacterPreviewFocusCamera::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (m_lastSelected) UpdateFocus();
}

void CharacterPreviewFocusCamera::OnSelected(const ShopItem* item) {
  m_lastSelected = item ? std::optional(item->m_PresetType) : std::nullopt;
  UpdateFocus();
}

void CharacterPreviewFocusCamera::UpdateFocus() {
  if (m_setupPlayerPreview) m_setupPlayerPreview->FocusCamera(m_lastSelected.value_or(Presets::Full));
}

// CharacterPreviewRotator

void CharacterPreviewRotator::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  if (Menu::Get()) m_playerCustomizerHelper = Menu::Get()->PlayerCustomizer();
}

void CharacterPreviewRotator::OnUpdate(float) {
  if (m_playerCustomizerHelper) m_playerCustomizerHelper->RotateModel();
}

// UiPanelFreeLook

void UiPanelFreeLook::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (Menu::Get()) Menu::Get()->ActivateSetup(Menu::MenuSetup::FreeLook);
  m_uiCharacterInputControl->Initialize(UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::FreeLook), true, true, true);
  MenuFlow::DisplayOverlayTopBar(false);
}

void UiPanelFreeLook::Describe(Schema<UiPanelFreeLook>& schema) {
  schema.Fields<&UiPanelFreeLook::m_uiCharacterInputControl>();
}

}  // namespace Zanter
