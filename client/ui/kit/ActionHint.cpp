#include "client/ui/kit/ActionHint.h"

#include "client/game/input/devices/ControllerGlyphs.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

/// Also finds bindings of disabled actions, such as those of a match while its menu is open.
const InputBinding* FirstBinding(const Input& input, int action, ControllerKind kind) {
  const auto found = std::ranges::find_if(input.Bindings(), [&](const InputBinding& binding) {
    return binding.m_action == action && KindOf(binding.m_element) == kind;
  });
  return found == input.Bindings().end() ? nullptr : &*found;
}

const InputBinding* BindingInUse(const Input& input, int action) {
  const ControllerKind kind = input.LastActive() ? input.LastActive()->m_kind : ControllerKind::Keyboard;
  if (kind == ControllerKind::Custom) return nullptr;
  if (kind == ControllerKind::Joystick) return FirstBinding(input, action, kind);
  const InputBinding* key = FirstBinding(input, action, ControllerKind::Keyboard);
  return key ? key : FirstBinding(input, action, ControllerKind::Mouse);
}

const InputBinding* NegativeKey(const Input& input, int action) {
  for (const InputBinding& binding : input.Bindings()) {
    const bool isKey = KindOf(binding.m_element) == ControllerKind::Keyboard;
    if (isKey && binding.m_action == action && binding.m_negative) return &binding;
  }
  return nullptr;
}

/// Returns a name of the key that is short enough for the picture of a key.
std::string KeyCapOf(const Device& device, Element key) {
  using enum Element;
  constexpr std::pair<Element, std::string_view> shorter[] = {
      {Enter, "Enter"}, {Escape, "Esc"},    {LeftShift, "Shift"}, {LeftControl, "Ctrl"}, {LeftAlt, "Alt"},
      {PageUp, "PgUp"}, {PageDown, "PgDn"}, {Left, "←"},          {Right, "→"},          {Up, "↑"},
      {Down, "↓"},      {MouseLeft, "LMB"}, {MouseRight, "RMB"},  {MouseMiddle, "MMB"}};
  for (const auto& [element, name] : shorter) {
    if (element == key) return std::string(name);
  }
  return key >= Digit1 && key <= Digit0 ? std::string(1, NameOf(key).back()) : device.LabelOf(key);
}

}  // namespace

void ActionHint::EachLateFrame() {
  const Input& input = *GetWorld().Get<Input>();
  const InputBinding* binding = m_negative ? NegativeKey(input, m_action) : BindingInUse(input, m_action);
  const Element element = binding ? binding->m_element : Element::None;
  if (std::exchange(m_shown, element) == element) return;

  const bool isPad = KindOf(element) == ControllerKind::Joystick;
  m_glyph->m_sprite = isPad ? m_glyphs->GlyphFor(*input.LastActive(), *binding) : nullptr;
  m_glyph->GetNode().SetActive(bool(m_glyph->m_sprite));
  m_key->SetActive(binding && !isPad);
  if (m_caption) m_caption->SetActive(binding);
  if (binding && !isPad) m_keyName->SetText(KeyCapOf(*GetWorld().Get<Device>(), element));
}

void ActionHint::Describe(Schema<ActionHint>& schema) {
  using T = ActionHint;
  schema.Fields<&T::m_action, &T::m_negative, &T::m_glyphs, &T::m_key, &T::m_keyName, &T::m_glyph>();
  schema.Optional<&T::m_caption>();
}

}  // namespace Zanter
