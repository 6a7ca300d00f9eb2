/*
 * Binders that write text, numbers, sizes and fonts to a label. The number binders remember what
 * they last showed, so that an unchanged value isn't formatted again.
 */
#include "client/game/ui_toolkit/binders/TextBinders.h"

#include "engine/text/Format.h"

namespace Velk::Corvale::Orvix {
namespace {

template <class T> void ShowNumber(const Ref<Label>& label, T value, std::optional<T>& shown) {
  char buffer[64];
  // The optional starts empty, so the first number is shown even if it is 0. Without a label
  // nothing is remembered, and the number still appears once there is one.
  if (label && std::exchange(shown, value) != value) label->SetText(FormatTo(buffer, "{0}", value));
}

}  // namespace

void StringToTextBinder::Configure(int index) {
  if (m_target) m_target->SetText(ReadString(index));
}

void IntToTextBinder::Configure(int index) { ShowNumber(m_target, ReadInt(index), m_previousNumber); }

void FloatToTextBinder::Configure(int index) { ShowNumber(m_target, ReadFloat(index), m_previousValue); }

void IntToFontSize::Configure(int index) {
  if (m_target) m_target->m_size = float(ReadInt(index));
}

void TextCharacterLengthBinder::Configure(int index) {
  // A negative number hides the whole text.
  if (m_target) m_target->m_visibleCharacters = std::max(ReadInt(index), 0);
}

void TextCharacterLengthBinder::WhenEnabled() {
  if (m_target) m_target->m_visibleCharacters = 0;
}

void FontBinder::Configure(int index) {
  FindOwnTarget(m_label);
  const Ref<Font> font = Read(&IFontAssetReturn::GetFontAssetValue, index);
  if (m_label && font) m_label->m_font = font;
}

}  // namespace Velk::Corvale::Orvix
