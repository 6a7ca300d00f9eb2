#include "engine/canvas/widgets/TextInput.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

/// Removes control characters, and line breaks unless `keepsLines` is set.
std::string Cleaned(std::string_view text, bool keepsLines) {
  std::string clean;
  while (!text.empty()) {
    const char32_t c = TakeCharacter(text);
    if (c == '\n' && keepsLines) clean += '\n';
    if (c >= ' ' && c != 0x7F && !(c >= 0x80 && c < 0xA0) && c != 0x2028 && c != 0x2029) AppendCharacter(clean, c);
  }
  return clean;
}

/// Returns the horizontal position in front of a character. A glyph that shows several characters is divided evenly.
float PositionBefore(uint32_t character, const TextBlock& line) {
  const TextBlock::Box* glyph = nullptr;  // shows this character, or the last one if it is the end of the text
  auto end = uint32_t(line.Text().m_characters.size());
  for (const TextBlock::Box& box : line.Boxes()) {
    if (box.m_character > character) {
      end = std::min(end, box.m_character);
    } else if (!glyph || box.m_character > glyph->m_character) {
      glyph = &box;
    }
  }
  if (!glyph) return 0;
  const float part = float(character - glyph->m_character) / float(end - glyph->m_character);
  const Rect& area = glyph->m_area;
  return area.At({glyph->m_isRightToLeft ? 1 - part : part, 0}).x;
}

}  // namespace

void TextInput::WhenWoken() {
  m_caretPosition = m_value.size();
  Input* input = GetWorld().Get<Input>();
  if (input && m_beginsByTyping) input->m_raw.Add(Bind<&TextInput::HandleFirstKey>(this));
  Show();
}

void TextInput::SetText(std::string_view text) {
  std::string clean = Cleaned(text, m_hasLines);
  if (m_maxLength > 0) clean.resize(FirstCharacters(clean, size_t(m_maxLength)).size());
  if (clean == m_value) return;
  m_value = std::move(clean);
  m_caretPosition = std::min(m_caretPosition, m_value.size());
  while (m_caretPosition < m_value.size() && (m_value[m_caretPosition] & 0xC0) == 0x80) ++m_caretPosition;
  Show();
  m_changed.Raise(std::string(m_value));  // a copy, as a listener may change the text
}

// Editing

void TextInput::Begin() {
  Input* input = GetWorld().Get<Input>();
  if (m_isWriting || !input || !IsUsable()) return;
  m_isWriting = true;
  m_keepsKeyboard = false;
  m_caretPosition = m_value.size();
  input->EnableKind(ControllerKind::Keyboard, false);
  input->m_raw.Add(Bind<&TextInput::HandleInput>(this));
  Canvases::Of(GetWorld()).m_selection.Select(&GetNode());
  Show();
}

void TextInput::End() {
  if (!m_isWriting) return;
  Write(std::exchange(m_unfinished, {}));
  m_isWriting = false;
  m_keepsKeyboard = true;
  GetWorld().Get<Input>()->m_raw.Remove(Bind<&TextInput::HandleInput>(this));
  Show();
}

void TextInput::WhenDisabled() {
  End();
  ReturnKeys();
}

void TextInput::ReturnKeys() {
  if (!m_keepsKeyboard) return;
  m_keepsKeyboard = false;
  const Ref<Node> selected = Canvases::Of(GetWorld()).m_selection.Get();
  const Ref<TextInput> next = selected ? selected->Find<TextInput>() : nullptr;
  if (!next || !next->IsWriting()) GetWorld().Get<Input>()->EnableKind(ControllerKind::Keyboard, true);
}

void TextInput::WhenDeselected() {
  Widget::WhenDeselected();
  End();
}

void TextInput::WhenClicked(const PointerEvent& event) {
  Begin();
  const RectTransform* transform = m_text ? RectTransform::Of(m_text->GetNode()) : nullptr;
  const std::optional<Vec2> at = transform ? transform->FromScreen(event.m_position) : std::nullopt;
  if (!m_isWriting || !at) return;
  // The caret goes before the first character whose centre is right of the pointer, or to the end of the line.
  const Rect& text = transform->LocalRect();
  size_t characters = CountCharacters(m_value);
  for (const TextBlock::Box& box : m_text->Block(transform->Size()).Boxes()) {
    const Rect area = box.m_area.Moved({text.m_min.x, text.m_max.y});
    const bool isLineAbove = m_hasLines && area.m_min.y > at->y, isLineBelow = m_hasLines && area.m_max.y < at->y;
    if (isLineAbove || (!isLineBelow && area.Centre().x <= at->x)) continue;
    characters = box.m_character - (isLineBelow && box.m_character > 0);
    break;
  }
  m_caretPosition = FirstCharacters(m_value, characters).size();
  Show();
}

void TextInput::HandleFirstKey(const InputEvent& event) {
  const bool isText = event.m_kind == InputKind::Text || event.m_kind == InputKind::Unfinished;
  const bool begins = isText ? !event.m_text.empty() : event.m_element == Element::Backspace && event.m_value != 0;
  if (m_isWriting || !begins || Canvases::Of(GetWorld()).m_selection.Get() != &GetNode()) return;
  Begin();
  if (m_isWriting) HandleInput(event);
}

void TextInput::HandleInput(const InputEvent& event) {
  if (event.m_kind == InputKind::Text) {
    m_unfinished.clear();
    Write(event.m_text);
  } else if (event.m_kind == InputKind::Unfinished) {
    m_unfinished = event.m_text;
    Show();
  } else if (event.m_kind == InputKind::Change && event.m_value != 0 && m_unfinished.empty()) {
    PressKey(event);
  }
}

void TextInput::PressKey(const InputEvent& event) {
  const Input& input = *GetWorld().Get<Input>();
  const bool withControl = input.Value(Element::LeftControl) != 0 || input.Value(Element::RightControl) != 0;
  switch (event.m_element) {
    case Element::Backspace: return RemoveTo(withControl ? 0 : Before(m_caretPosition));
    case Element::Delete: return RemoveTo(withControl ? m_value.size() : After(m_caretPosition));
    case Element::Left: m_caretPosition = Before(m_caretPosition); break;
    case Element::Right: m_caretPosition = After(m_caretPosition); break;
    case Element::Home: m_caretPosition = 0; break;
    case Element::End: m_caretPosition = m_value.size(); break;
    case Element::V:
      if (const Device* device = GetWorld().Get<Device>(); device && withControl) Write(device->Clipboard());
      return;
    case Element::Enter:
    case Element::KeypadEnter:
      if (m_hasLines) return Write("\n");
      if (event.m_repeated) return;  // this press has begun the editing
      End();
      Widget::WhenNavigated({0, -1});  // selects the next field of a form, which m_down names
      return m_entered.Raise(std::string(m_value));
    case Element::Escape: return End();
    default: return;
  }
  Show();
}

void TextInput::Write(std::string_view text) {
  std::string clean = Cleaned(text, m_hasLines);
  if (m_maxLength > 0) {
    const size_t room = size_t(m_maxLength) - std::min(size_t(m_maxLength), CountCharacters(m_value));
    clean.resize(FirstCharacters(clean, room).size());
  }
  std::string result = m_value;
  result.insert(m_caretPosition, clean);
  m_caretPosition += clean.size();
  SetText(result);
}

void TextInput::RemoveTo(size_t position) {
  const size_t begin = std::min(position, m_caretPosition), end = std::max(position, m_caretPosition);
  std::string result = m_value;
  result.erase(begin, end - begin);
  m_caretPosition = begin;
  SetText(result);
}

size_t TextInput::Before(size_t position) const {
  while (position > 0 && (m_value[--position] & 0xC0) == 0x80) {}
  return position;
}
size_t TextInput::After(size_t position) const {
  if (position < m_value.size()) ++position;
  while (position < m_value.size() && (m_value[position] & 0xC0) == 0x80) ++position;
  return position;
}

// Display

void TextInput::Show() {
  if (m_text) {
    std::string shown = m_value, dots;
    shown.insert(m_caretPosition, m_unfinished);
    for (size_t i = m_masked ? CountCharacters(shown) : 0; i > 0; --i) dots += "•";
    m_text->m_tags = m_text->m_ellipsis = false;
    m_text->m_wrap = m_hasLines;
    m_text->SetText(m_masked ? dots : shown);
  }
  if (m_placeholder) m_placeholder->SetActive(m_value.empty() && !m_isWriting);
  if (GetNode().GetWorld()) m_lastChange = GetWorld().GetTime().RealTotal();
}

void TextInput::EachLateFrame() {
  Widget::EachLateFrame();
  ReturnKeys();
  const bool mayBegin = m_beginsByTyping && Canvases::Of(GetWorld()).m_selection.Get() == &GetNode();
  if (Device* device = GetWorld().Get<Device>(); device && (m_isWriting || mayBegin)) device->ExpectText();
  if (m_caret && m_text) PlaceCaret();
}

/// Places the caret, and moves the text sideways so that the caret is always visible.
void TextInput::PlaceCaret() {
  const bool isDark = int((GetWorld().GetTime().RealTotal() - m_lastChange) * 2) % 2;  // it blinks
  m_caret->GetNode().SetActive(m_isWriting && !isDark);
  RectTransform* transform = RectTransform::Of(m_text->GetNode());
  if (!transform) return;
  const auto character = uint32_t(CountCharacters(std::string_view(m_value).substr(0, m_caretPosition)));
  if (m_hasLines) return PlaceCaretInLines(*transform, character);
  const float x = PositionBefore(character + uint32_t(CountCharacters(m_unfinished)), m_text->Block(transform->Size()));
  const float maxOffset = transform->Size().x - m_caret->m_size.x - x;
  transform->m_offset.x = m_isWriting ? Min(Clamp(transform->m_offset.x, -x, maxOffset), 0) : 0;
  m_caret->m_offset.x = x + transform->m_offset.x;
}

void TextInput::PlaceCaretInLines(RectTransform& text, uint32_t character) {
  // Line breaks have no box. So the caret is placed after the last character before it, and one line lower for each
  // line break since.
  float line = m_text->m_size * 1.2f;
  Vec2 at{0, -line / 2};
  uint32_t letters = 0;
  for (const TextBlock::Box& box : m_text->Block(text.Size()).Boxes()) {
    if (box.m_character >= character || box.m_character < letters) continue;
    at = {box.m_area.m_max.x, box.m_area.Centre().y};
    line = box.m_area.Size().y;
    letters = box.m_character + 1;
  }
  const size_t begin = FirstCharacters(m_value, letters).size();
  const auto breaks =
      std::count(m_value.begin() + ptrdiff_t(begin), m_value.begin() + ptrdiff_t(m_caretPosition), '\n');
  if (breaks > 0) at = {0, at.y - float(breaks) * line};
  text.m_offset.y = Max(line / 2 - at.y - text.Size().y, 0);
  m_caret->m_offset = {at.x, at.y + text.m_offset.y};
}

void TextInput::Describe(Schema<TextInput>& s) {
  s.Fields<&TextInput::m_masked, &TextInput::m_hasLines, &TextInput::m_maxLength, &TextInput::m_beginsByTyping,
           &TextInput::m_text, &TextInput::m_changed, &TextInput::m_entered>();
  s.Optional<&TextInput::m_placeholder, &TextInput::m_caret>();
  s.Named<&TextInput::m_value>("value");
  s.Calls<&TextInput::SetText>();
}

}  // namespace Engine
