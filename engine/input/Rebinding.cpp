#include "engine/input/Rebinding.h"

#include "engine/content/Preferences.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Json.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

constexpr std::string_view SavedAs = "InputBindings";

/// Returns how far an element must be moved to be chosen, because a mouse is never quite still, and players may touch a
/// stick while they reach for a button.
float MinDeflection(Element element) {
  if (element == Element::MouseX || element == Element::MouseY) return 20;
  return element >= Element::PadLeftX && element <= Element::PadRightY ? 0.8f : 0.5f;
}

template <class Bindings> auto* FindById(Bindings& bindings, int id) {
  const auto found =
      std::find_if(bindings.begin(), bindings.end(), [id](const InputBinding& b) { return b.m_id == id; });
  return found == bindings.end() ? nullptr : &*found;
}

/// Returns an unused negative id, so that it can't conflict with new bindings of a later map.
int FreeId(const std::vector<InputBinding>& bindings) {
  int lowest = 0;
  for (const InputBinding& binding : bindings) lowest = std::min(lowest, binding.m_id);
  return lowest - 1;
}

}  // namespace

void Rebinding::Listen(const Request& request, float seconds) {
  Stop();
  if (!m_input.Map().FindAction(request.m_action)) return;
  m_request = request;
  m_until = m_input.Now() + seconds;
  m_isListening = true;
  m_input.m_raw.Add(Bind<&Rebinding::HandleInput>(this));
  m_input.m_pollControls.Add(Bind<&Rebinding::ApplyFound>(this));
}

void Rebinding::Stop() {
  if (!m_isListening) return;
  m_isListening = false;
  m_found.reset();
  m_input.m_raw.RemoveAllOf(this);
  m_input.m_pollControls.RemoveAllOf(this);
  m_stopped.Raise();
}

void Rebinding::HandleInput(const InputEvent& event) {
  const Element element = event.m_element;
  const bool isPress = event.m_kind == InputKind::FingerDown || (event.m_value != 0 && !IsAxis(element));
  const bool isSuitable = event.m_kind == InputKind::Change && KindOf(element) == m_request.m_kind &&
                          (m_request.m_side != AxisRange::Full || IsAxis(element));
  if (isPress && !isSuitable) return Cancel();
  if (m_found || !isSuitable) return;
  const float before = m_input.Value(element), after = event.m_value + (IsMovement(element) ? before : 0);
  const float minimum = MinDeflection(element);
  // It was pressed already, or isn't pressed far enough yet.
  if (std::abs(before) >= minimum || std::abs(after) < minimum) return;
  const bool isMenuButton = element == Element::Escape || element == Element::PadStart;
  if (isMenuButton && !IsDefault(m_request.m_replaces, element)) return Cancel();

  const AxisRange side = after > 0 ? AxisRange::Positive : AxisRange::Negative;
  const bool hasTwoSides = IsAxis(element) && element != Element::PadLeftTrigger && element != Element::PadRightTrigger;
  const bool isFullRange = m_request.m_side == AxisRange::Full || !hasTwoSides;
  m_found = Found{element, isFullRange ? AxisRange::Full : side};
}

/// Returns whether the input map itself uses the element for this binding.
bool Rebinding::IsDefault(int binding, Element element) const {
  const InputBinding* original = FindById(m_input.Map().m_bindings, binding);
  return original && original->m_element == element;
}

/// Stops when the press has taken effect. Otherwise, a listener of m_stopped that calls Listen again would get this
/// same press.
void Rebinding::Cancel() { m_until = m_input.Now(); }

void Rebinding::ApplyFound() {
  if (m_found) {
    const InputBinding binding = Use(*m_found);
    Stop();
    m_bound.Raise(binding);
  } else if (m_input.Now() >= m_until) {
    Stop();
  }
}

InputBinding Rebinding::Use(const Found& found) {
  std::vector<InputBinding> bindings = m_input.Bindings();
  if (!FindById(bindings, m_request.m_replaces)) {
    m_request.m_replaces = FreeId(bindings);
    bindings.push_back({m_request.m_replaces});
  }
  InputBinding& binding = *FindById(bindings, m_request.m_replaces);
  const InputBinding old = binding;
  binding.m_action = m_request.m_action;
  binding.m_element = found.m_element;
  binding.m_range = found.m_range;
  binding.m_negative = m_request.m_side == AxisRange::Negative;
  if (IsMovement(old.m_element) != IsMovement(found.m_element)) binding.m_scale = 1;

  const InputMap& map = m_input.Map();
  const int category = map.FindAction(m_request.m_action)->m_category;
  for (InputBinding& other : bindings) {
    if (&other == &binding || other.m_element != found.m_element || other.m_range != found.m_range) continue;
    const InputAction* action = map.FindAction(other.m_action);
    if (action->m_category != category || !action->m_assignable) continue;
    other.m_element = old.m_element;
    other.m_range = old.m_range;
  }
  const InputBinding made = binding;
  m_input.SetBindings(std::move(bindings));
  return made;
}

void Rebinding::Reset(ControllerKind kind) {
  std::vector<InputBinding> changes = Changes();
  std::erase_if(changes, [&](const InputBinding& change) {
    const InputBinding* original = FindById(m_input.Map().m_bindings, change.m_id);
    return KindOf((original ? original : &change)->m_element) == kind;
  });
  UseChanges(changes);
}

/// Returns the bindings that differ from the input map.
std::vector<InputBinding> Rebinding::Changes() const {
  std::vector<InputBinding> changes = m_input.Bindings();
  std::erase_if(changes, [&](const InputBinding& binding) {
    const InputBinding* original = FindById(m_input.Map().m_bindings, binding.m_id);
    return original && *original == binding;
  });
  return changes;
}

void Rebinding::UseChanges(const std::vector<InputBinding>& changes) {
  std::vector<InputBinding> bindings = m_input.Map().m_bindings;
  for (const InputBinding& change : changes) {
    InputBinding* original = FindById(bindings, change.m_id);
    (original ? *original : bindings.emplace_back()) = change;
  }
  m_input.SetBindings(std::move(bindings));
}

void Rebinding::Save(Preferences& preferences) const { preferences.Set(SavedAs, WriteJson(Changes())); }

void Rebinding::Load(const Preferences& preferences) {
  const JsonDocument saved(preferences.Get(SavedAs, "[]"));
  std::vector<InputBinding> changes;
  std::string errors = saved.Error();
  for (const Json& each : saved.Root().Items()) {
    FieldReader reader(saved, {});
    InputBinding change;
    reader.Read(each, FieldTypeOf<InputBinding>, &change);
    const bool isKnown = reader.Errors().empty() && m_input.Map().FindAction(change.m_action);
    if (isKnown) changes.push_back(change);
    if (!isKnown) errors += Format("binding {0} has an unknown action or element. ", change.m_id);
  }
  if (!errors.empty()) Log(LogKind::Error, "Some of the player's bindings can't be used: " + errors);
  UseChanges(changes);
}

}  // namespace Engine
