#include "engine/input/Input.h"

#include "engine/log/Log.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

// Ids of the controllers that always exist. Gamepads get the following ids, which are never reused.
constexpr int KeyboardId = 0, MouseId = 1, ControlsId = 2, FirstPadId = 3;

int IdOf(ControllerKind kind) {
  return kind == ControllerKind::Keyboard ? KeyboardId : kind == ControllerKind::Mouse ? MouseId : ControlsId;
}

size_t PadIndex(Element element) { return size_t(element) - size_t(Element::PadA); }

float PartOf(float value, AxisRange range) {
  return range == AxisRange::Full ? value : std::max(range == AxisRange::Positive ? value : -value, 0.0f);
}

template <class T> void SetListed(std::vector<T>& list, T value, bool listed) {
  std::erase(list, value);
  if (listed) list.push_back(value);
}
template <class T> bool IsListed(const std::vector<T>& list, T value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

Input::Input(Device& device, const InputMap& map)
    : m_pointers(device), m_device(device), m_map(map), m_hasFocus(device.HasFocus()) {
  m_controllers = {{KeyboardId, ControllerKind::Keyboard, "Keyboard", ""},
                   {MouseId, ControllerKind::Mouse, "Mouse", ""},
                   {ControlsId, ControllerKind::Custom, "On-screen controls", ""}};
  for (const InputAction& action : map.m_actions) m_actions.try_emplace(action.m_id, action);
  SetBindings(map.m_bindings);
  if (!map.m_ruleSets.empty()) UseRuleSet(map.m_ruleSets[0].m_id);
}

ActionState& Input::Find(int action) {
  const auto found = m_actions.find(action);
  return found == m_actions.end() ? m_unknown : found->second;
}

// Frame

void Input::Update(double now) {
  m_events.clear();
  m_device.Poll(now, m_events);
  for (IInputSource* source : m_sources) source->Poll(now, m_events);

  // Movements are relative to the last frame, so they begin at 0.
  for (int i = int(Element::MouseX); i <= int(Element::MouseWheel); ++i) SetValue(Element(i), 0);
  const int lastActive = m_lastActive;
  for (const InputEvent& event : m_events) {
    m_now = event.m_time;
    Apply(event);
  }
  m_now = now;
  m_pollControls.Raise();
  for (auto& [x, drag] : m_padDrags) {
    if (!drag.HasNext()) continue;
    const Vec2 position = drag.Next();
    SetValue(x, position.x);
    SetValue(drag.m_y, position.y);
  }

  for (Controller& controller : m_controllers) {
    if (IsInUse(controller)) controller.m_lastActive = now;
  }
  m_wasInterrupted = std::exchange(m_isInterrupted, false);
  for (auto& [id, action] : m_actions) action.BeginFrame(now, m_pending);
  if (m_lastActive != lastActive && LastActive()) m_lastActiveChanged.Raise(*LastActive());
  RaisePendingEvents();
}

/// Raises the events in the order in which they happened, so that this order doesn't depend on the frame rate.
void Input::RaisePendingEvents() {
  const auto earlier = [](const PendingEvent& a, const PendingEvent& b) { return a.m_time < b.m_time; };
  for (auto i = m_pending.begin(); i != m_pending.end(); ++i) {
    std::rotate(std::upper_bound(m_pending.begin(), i, *i, earlier), i, i + 1);
  }
  m_raising.swap(m_pending);  // events caused by listeners are raised in the next frame
  for (const PendingEvent& pending : m_raising) pending.m_event->Raise(pending.m_action);
  m_raising.clear();
}

// Events of the devices

void Input::Apply(const InputEvent& event) {
  switch (event.m_kind) {
    case InputKind::FocusLost:
    case InputKind::FocusGained: m_hasFocus = event.m_kind == InputKind::FocusGained; return FollowFocus();
    case InputKind::PadAdded: return AddPad(event);
    case InputKind::PadRemoved: return RemovePad(event);
    default: break;
  }
  if (IsListening()) m_raw.Raise(event);
  if (event.m_kind == InputKind::Change) ApplyChange(event);
  const bool isTouch = event.m_kind == InputKind::FingerDown || event.m_kind == InputKind::FingerMove;
  if (isTouch && IsListening()) Use(ControlsId);
  if (IsListening() && m_pointers.Apply(event)) m_pollControls.Raise();
}

void Input::ApplyChange(const InputEvent& event) {
  const Element element = event.m_element;
  const ControllerKind kind = KindOf(element);
  const bool isPad = kind == ControllerKind::Joystick;
  const int controller = isPad ? FirstPadId + event.m_device : IdOf(kind);
  if (isPad) {
    const auto pad = m_pads.find(controller);
    if (pad == m_pads.end()) return;
    pad->second[PadIndex(element)] = event.m_value;
  }
  if (!IsListening()) return;

  if (event.m_value != 0 && !IsNudge(event)) Use(controller);
  if (isPad) return ReadPads(element);
  SetValue(element, IsMovement(element) ? Value(element) + event.m_value : event.m_value);
}

void Input::AddPad(const InputEvent& event) {
  const int id = FirstPadId + event.m_device;
  if (FindController(id)) return;
  m_controllers.push_back({id, ControllerKind::Joystick, event.m_text, event.m_model});
  m_pads[id] = {};
}

void Input::RemovePad(const InputEvent& event) {
  const int id = FirstPadId + event.m_device;
  std::erase_if(m_controllers, [id](const Controller& c) { return c.m_id == id; });
  m_pads.erase(id);
  m_isInterrupted = true;
  ReadAllPads();
}

/// With several gamepads, uses the value with the largest deflection.
void Input::ReadPads(Element element) {
  float furthest = 0;
  for (const auto& [id, values] : m_pads) {
    const float value = values[PadIndex(element)];
    if (std::abs(value) > std::abs(furthest)) furthest = value;
  }
  SetValue(element, furthest);
}

void Input::ReadAllPads() {
  for (int i = int(Element::PadA); i < int(Element::Control0); ++i) ReadPads(Element(i));
}

void Input::WriteControl(Element control, float value) { SetValue(control, value); }

void Input::SetWorksWithoutFocus(bool works) {
  m_worksWithoutFocus = works;
  FollowFocus();
}

void Input::FollowFocus() {
  m_isInterrupted |= !m_hasFocus;
  if (!m_hasFocus) m_pointers.CancelMouse();  // another window may get the release of its button
  if (IsListening()) return ReadAllPads();    // a stick may have moved while the window had no focus
  m_pointers.CancelAll();
  m_pollControls.Raise();
  for (int i = 0; i < ElementCount; ++i) SetValue(Element(i), 0);
}

// Controllers

const Controller* Input::FindController(int id) const {
  const auto found =
      std::find_if(m_controllers.begin(), m_controllers.end(), [id](const Controller& c) { return c.m_id == id; });
  return found == m_controllers.end() ? nullptr : &*found;
}

void Input::Use(int controller) {
  m_lastActive = controller;
  if (controller != MouseId) m_mouseMoved = {};
  for (Controller& c : m_controllers) {
    if (c.m_id == controller) c.m_lastActive = m_now;
  }
}

/// Returns whether the event moves the mouse, which is still near the place where it lay while another controller was
/// used. The player may only have nudged it.
bool Input::IsNudge(const InputEvent& event) {
  constexpr float near = 20;  // pixels
  if (event.m_element != Element::MouseX && event.m_element != Element::MouseY) return false;
  (event.m_element == Element::MouseX ? m_mouseMoved.x : m_mouseMoved.y) += event.m_value;
  return m_mouseMoved.Length() < near;
}

/// Returns whether any element of the controller has a value. A player who holds a stick still isn't inactive.
bool Input::IsInUse(const Controller& controller) const {
  const auto isPushed = [](float value) { return value != 0; };
  if (controller.m_kind == ControllerKind::Joystick) {
    const PadValues& values = m_pads.at(controller.m_id);
    return IsListening() && std::any_of(values.begin(), values.end(), isPushed);
  }
  for (int i = 0; i < ElementCount; ++i) {
    if (m_values[size_t(i)] != 0 && KindOf(Element(i)) == controller.m_kind) return true;
  }
  return false;
}

// Bindings

void Input::SetBindings(std::vector<InputBinding> bindings) {
  m_bindings = std::move(bindings);
  std::erase_if(m_bindings, [this](const InputBinding& binding) {
    const bool isKnown = m_actions.contains(binding.m_action) && int(binding.m_element) < ElementCount;
    if (!isKnown) Log(LogKind::Error, "Binding " + std::to_string(binding.m_id) + " has an unknown action or element.");
    return !isKnown;
  });
  m_bindingStates.assign(m_bindings.size(), {});
  for (size_t i = 0; i < m_bindings.size(); ++i) m_bindingStates[i].m_action = &Find(m_bindings[i].m_action);
  SwitchBindings();
}

const InputBinding* Input::FindBinding(int action, ControllerKind kind) const {
  for (size_t i = 0; i < m_bindings.size(); ++i) {
    const InputBinding& binding = m_bindings[i];
    if (binding.m_action == action && m_bindingStates[i].m_isOn && KindOf(binding.m_element) == kind) return &binding;
  }
  return nullptr;
}

void Input::EnableCategory(int category, bool on) {
  SetListed(m_categoriesOff, category, !on);
  SwitchBindings();
}

void Input::EnableKind(ControllerKind kind, bool on) {
  SetListed(m_kindsOff, kind, !on);
  SwitchBindings();
}

void Input::IgnoreHeld() {
  for (size_t i = 0; i < m_bindings.size(); ++i) m_bindingStates[i].m_waits = Value(m_bindings[i].m_element) != 0;
  SwitchBindings();
}

void Input::CaptureKeysAndMouse(bool captures) {
  m_captures += captures ? 1 : -1;
  SwitchBindings();
}

void Input::UseRuleSet(int id) {
  for (const InputRuleSet& rules : m_map.m_ruleSets) {
    if (rules.m_id != id) continue;
    for (const InputCategory& category : m_map.m_categories) {
      SetListed(m_categoriesOff, category.m_id, !IsListed(rules.m_categories, category.m_id));
    }
  }
  SwitchBindings();
}

void Input::SwitchBindings() {
  for (size_t i = 0; i < m_bindings.size(); ++i) {
    const InputAction& action = m_bindingStates[i].m_action->m_definition;
    const Element element = m_bindings[i].m_element;
    const bool isCaptured = AreKeysAndMouseCaptured() && element < Element::PadA;
    const bool isOn = element != Element::None && !isCaptured && !IsListed(m_categoriesOff, action.m_category) &&
                      !IsListed(m_kindsOff, KindOf(element));
    const bool comesOn = isOn && !m_bindingStates[i].m_isOn;
    if (comesOn && action.m_type == InputAction::Type::Button) m_bindingStates[i].m_waits = Value(element) != 0;
    m_isInterrupted |= m_bindingStates[i].m_isOn && !isOn;
    m_bindingStates[i].m_isOn = isOn;
  }
  for (auto& [id, action] : m_actions) UpdateAction(action);
}

void Input::SetValue(Element element, float value) {
  float& present = m_values[size_t(element)];
  if (present == value) return;
  present = value;
  for (size_t i = 0; i < m_bindings.size(); ++i) {
    if (m_bindings[i].m_element != element) continue;
    if (value == 0) m_bindingStates[i].m_waits = false;
    UpdateAction(*m_bindingStates[i].m_action);
  }
}

void Input::UpdateAction(ActionState& action) {
  float steady = 0, moved = 0;
  for (size_t i = 0; i < m_bindings.size(); ++i) {
    const InputBinding& binding = m_bindings[i];
    const BindingState& state = m_bindingStates[i];
    if (state.m_action != &action || !state.m_isOn || state.m_waits) continue;
    const float value = PartOf(Value(binding.m_element), binding.m_range) * binding.m_scale;
    (IsMovement(binding.m_element) ? moved : steady) += binding.m_negative ? -value : value;
  }
  action.Change(Clamp(steady, -1, 1) + moved, m_now, m_pending);
}

}  // namespace Engine
