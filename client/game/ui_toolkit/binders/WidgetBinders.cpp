#include "client/game/ui_toolkit/binders/WidgetBinders.h"

#include "client/game/ui_toolkit/states/BaseButtonClick.h"
#include "engine/input/Input.h"

namespace Velk::Corvale::Orvix {

// Clicks

void ClickBinder::Reset() {
  BaseBinder::Reset();
  FindOwnTarget(m_selectable);
  FindOwnTarget(m_button);
}

std::vector<TypeDefinition> ClickBinder::Slots(const TypeDefinition& slot) const {
  return std::vector(std::max<size_t>(m_bindings.size(), 1), slot);
}

void ClickBinder::WhenEnabled() {
  Initalisation::CreateLoomarkController(GetWorld());
  FindOwnTarget(m_button);
  if (m_button) m_button->m_clicked.Add(Bind<&ClickBinder::Click>(this));
  if (m_clickOnBackButton) GetWorld().Get<Input>()->m_raw.Add(Bind<&ClickBinder::OnInput>(this));
}

void ClickBinder::WhenDisabled() {
  if (m_button) m_button->m_clicked.RemoveAllOf(this);
  if (m_clickOnBackButton) GetWorld().Get<Input>()->m_raw.RemoveAllOf(this);
}

void ClickBinder::WhenClicked(const PointerEvent&) {
  if (!m_button) Click();
}

void ClickBinder::OnInput(const InputEvent& event) {
  if (IsBackKeyPress(event)) Click();
}

void ClickBinder::Click() {
  if (IsActive() && (!m_selectable || m_selectable->IsUsable())) React();
}

void ClickBinder::Describe(Schema<ClickBinder>& s) {
  s.Optional<&ClickBinder::m_selectable>().Fields<&ClickBinder::m_clickOnBackButton>();
}

void ButtonEventBinder::React() {
  const Ref<ButtonEventBinder> self = this;  // a listener may destroy the screen
  for (int i = 0; self && i < std::ssize(m_boundMembers); ++i) {
    if (const Ref<LMEventRegister> event = Read(&ILMEventRegisterReturn::GetLMEventRegisterValue, i)) event->Invoke();
  }
}

// States of widgets

void BoolToInteractable::Configure(int index) {
  if (m_target) m_target->m_locked = !ReadBool(index);
}

void ButtonStyleBinder::Configure(int index) {
  static constexpr Colour Widget::*shades[] = {&Widget::m_normal, &Widget::m_hovered, &Widget::m_pressed,
                                               &Widget::m_unusable};
  if (m_target) (*m_target).*shades[index] = ReadColor(index);
}

std::vector<TypeDefinition> ButtonStyleBinder::GetSupportedTypeDefinitions() const {
  return {Slot<Colour>("Normal"), Slot<Colour>("Highlighted"), Slot<Colour>("Pressed"), Slot<Colour>("Disabled")};
}

void ToggleBinder::Configure(int index) {
  FindOwnTarget(m_toggle);
  if (m_toggle) m_toggle->SetOn(ReadBool(index));
}

// Both ways

void InputBoxBinder::Configure(int index) {
  if (index == 0 && m_inputField) m_inputField->SetText(ReadString(0));
}

void InputBoxBinder::Reset() {
  BaseBinder::Reset();
  FindOwnTarget(m_inputField);
}

std::vector<TypeDefinition> InputBoxBinder::GetSupportedTypeDefinitions() const {
  return {Slot<std::string>("Start Value"), Slot<LMVoid>("On Value Changed", SuperType::Create<std::string>())};
}

std::string_view InputBoxBinder::GetToolTip() const {
  return "Set the value in the input box and recieve on changed with new value";
}

void InputBoxBinder::WhenWoken() {
  if (m_inputField) m_inputField->m_changed.Add(Bind<&InputBoxBinder::OnValueChanged>(this));
}

void InputBoxBinder::WhenDestroyed() {
  if (m_inputField) m_inputField->m_changed.RemoveAllOf(this);
}

void InputBoxBinder::OnValueChanged(const std::string& text) {
  m_dynamicData.SetActualValue(text);
  RunAction(1, m_dynamicData);
}

void SliderBinder::Configure(int index) {
  if (index == 0 && m_slider) m_slider->SetValue(m_slider->m_wholeNumbers ? float(ReadInt(0)) : ReadFloat(0));
}

void SliderBinder::Reset() {
  BaseBinder::Reset();
  FindOwnTarget(m_slider);
}

std::vector<TypeDefinition> SliderBinder::GetSupportedTypeDefinitions() const {
  const SuperType integer = SuperType::Create<int32_t>();
  return {{m_slider && m_slider->m_wholeNumbers ? integer : SuperType::Create<float>(), "Start Amount"},
          Slot<LMVoid>("On Value Changed", integer)};
}

std::string_view SliderBinder::GetToolTip() const {
  return "Set the value of a slider calls on changed when value is changed";
}

void SliderBinder::WhenWoken() {
  if (m_slider) m_slider->m_changed.Add(Bind<&SliderBinder::OnValueChanged>(this));
}

void SliderBinder::WhenDestroyed() {
  if (m_slider) m_slider->m_changed.RemoveAllOf(this);
}

void SliderBinder::OnValueChanged(float value) {
  m_dynamicData.SetActualValue(RoundToInt(value));
  RunAction(1, m_dynamicData);
}

}  // namespace Velk::Corvale::Orvix
