#pragma once
#include "engine/canvas/text/Label.h"

namespace Zanter {
using namespace Engine;

/// Flags for the style of a whole text.
enum class FontStyles : int32_t {
  Normal = 0,
  Bold = 1,
  Italic = 2,
  Underline = 4,
  LowerCase = 8,
  UpperCase = 16,
  SmallCaps = 32,
  Strikethrough = 64,
  Superscript = 128,
  Subscript = 256,
  Highlight = 512,
};

/// Applies bold, italic and upper case. The other flags aren't supported by labels and have no effect.
inline void ApplyFontStyles(Label& label, FontStyles styles) {
  const auto has = [&](FontStyles style) { return (int32_t(styles) & int32_t(style)) != 0; };
  label.m_bold = has(FontStyles::Bold);
  label.m_italic = has(FontStyles::Italic);
  label.m_uppercase = has(FontStyles::UpperCase);
}

}  // namespace Zanter
