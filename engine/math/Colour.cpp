#include "engine/math/Colour.h"

#include <charconv>

namespace Engine {

std::optional<Colour> Colour::Parse(std::string_view text) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
  uint32_t bits = 0;
  const char* end = text.data() + text.size();
  if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return {};
  if (text.size() == 7) bits = bits << 8 | 0xff;
  auto part = [&](int shift) { return float(bits >> shift & 0xff) / 255; };
  return Colour{part(24), part(16), part(8), part(0)};
}

std::string Colour::ToText() const {
  std::string text = "#";
  for (float part : {r, g, b, a}) {
    const int value = RoundToInt(Clamp01(part) * 255);
    text += "0123456789ABCDEF"[value / 16];
    text += "0123456789ABCDEF"[value % 16];
  }
  return text;
}

}  // namespace Engine
