#include "engine/text/Utf8.h"

namespace Engine {
namespace {

constexpr char32_t Replacement = 0xFFFD;

struct Character {
  char32_t m_code;
  size_t m_bytes;
};

/// Reads a character. Overlong encodings, surrogates and code points beyond Unicode are invalid.
Character Read(std::string_view text) {
  const auto first = uint8_t(text[0]);
  if (first < 0x80) return {first, 1};
  const size_t bytes = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  if (first < 0xC2 || first > 0xF4 || text.size() < bytes) return {Replacement, 1};
  char32_t code = first & (0xFF >> (bytes + 1));
  for (size_t i = 1; i < bytes; ++i) {
    if ((text[i] & 0xC0) != 0x80) return {Replacement, 1};
    code = code << 6 | (text[i] & 0x3F);
  }
  constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  if (code < smallest[bytes] || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return {Replacement, 1};
  return {code, bytes};
}

size_t OneEach(Character) { return 1; }
size_t Units(Character c) { return c.m_code > 0xFFFF ? 2 : 1; }
size_t Bytes(Character c) { return c.m_bytes; }

template <auto Measure> std::string_view First(std::string_view text, size_t count) {
  size_t end = 0;
  while (end < text.size()) {
    const Character next = Read(text.substr(end));
    if (Measure(next) > count) break;
    count -= Measure(next);
    end += next.m_bytes;
  }
  return text.substr(0, end);
}

template <auto Measure> size_t Count(std::string_view text) {
  size_t count = 0;
  while (!text.empty()) {
    const Character next = Read(text);
    count += Measure(next);
    text.remove_prefix(next.m_bytes);
  }
  return count;
}

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
  const Character next = Read(text);
  text.remove_prefix(next.m_bytes);
  return next.m_code;
}

void AppendCharacter(std::string& text, char32_t character) {
  if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = Replacement;
  if (character < 0x80) {
    text += char(character);
    return;
  }
  const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  text += char(0xFF00 >> (more + 1) | int(character >> 6 * more));
  for (int i = more; i-- > 0;) text += char(0x80 | (character >> 6 * i & 0x3F));
}

bool IsUtf8(std::string_view text) {
  while (!text.empty()) {
    const Character next = Read(text);
    if (next.m_code == Replacement && next.m_bytes == 1) return false;
    text.remove_prefix(next.m_bytes);
  }
  return true;
}

char32_t ToUpper(char32_t c) {
  if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
  if ((c >= 0xE0 && c <= 0xFE && c != 0xF7) || (c >= 0x3B1 && c <= 0x3C9 && c != 0x3C2)) return c - 32;
  if (c == 0xFF) return 0x178;
  if (c >= 0x430 && c <= 0x44F) return c - 32;
  if (c >= 0x450 && c <= 0x45F) return c - 80;
  const bool isOddSmall = (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E);
  const bool isPaired = isOddSmall || (c >= 0x100 && c <= 0x177 && c != 0x131 && c != 0x138);
  return isPaired && (c & 1) == (isOddSmall ? 0 : 1) ? c - 1 : c;
}

size_t CountCharacters(std::string_view text) { return Count<OneEach>(text); }
size_t CountUnits(std::string_view text) { return Count<Units>(text); }
std::string_view FirstCharacters(std::string_view text, size_t count) { return First<OneEach>(text, count); }
std::string_view FirstUnits(std::string_view text, size_t count) { return First<Units>(text, count); }

std::string_view FirstBytes(std::string_view text, size_t count) {
  return text.size() <= count ? text : First<Bytes>(text, count);
}

}  // namespace Engine
