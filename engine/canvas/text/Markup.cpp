#include "engine/canvas/text/Markup.h"

#include "engine/canvas/text/Font.h"
#include "engine/data/SmallObjectPool.h"
#include "engine/text/Utf8.h"

#include <hb.h>

#include <algorithm>
#include <charconv>

namespace Engine {
namespace {

/// Characters that change the direction of all text after them. Isolates (U+2066 to U+2069) are harmless in a whole
/// text, as their effect is limited.
bool IsOverride(char32_t c) { return c >= 0x202A && c <= 0x202E; }
bool IsLineBreak(char32_t c) {
  return c == '\n' || c == '\r' || c == 0x0B || c == 0x0C || c == 0x85 || c == 0x2028 || c == 0x2029;
}
bool IsControl(char32_t c) { return c < 0x20 || (c >= 0x7F && c < 0xA0); }

bool IsMark(char32_t c) {
  if (c < 0x300) return false;
  const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
  return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

std::optional<float> ReadNumber(std::string_view& text) {
  if (text.starts_with('+')) text.remove_prefix(1);
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || !(Abs(number) < 1e4f)) return {};
  text.remove_prefix(size_t(end - text.data()));
  return number;
}

/// Returns the size as a factor of the label's size. It is limited, so that a text can neither cover the screen nor
/// vanish.
std::optional<float> ReadSize(std::string_view text, float size) {
  const bool isRelative = text.starts_with('+') || text.starts_with('-');
  const std::optional<float> number = ReadNumber(text);
  if (!number || !(size > 0)) return {};
  float factor = isRelative ? 1 + *number / size : *number / size;
  if (text == "%") factor = *number / 100;
  if (text == "em") factor = *number;
  if (!text.empty() && text != "%" && text != "em" && text != "px") return {};
  return Clamp(factor, 0.1f, 10);
}

std::optional<Colour> ReadColour(std::string_view text) {
  static constexpr std::pair<std::string_view, Colour> names[] = {
      {"black", {0, 0, 0}},         {"white", {1, 1, 1}},
      {"red", {1, 0, 0}},           {"green", {0, 0.5f, 0}},
      {"blue", {0, 0, 1}},          {"yellow", {1, 1, 0}},
      {"orange", {1, 0.5f, 0}},     {"purple", {0.6f, 0.2f, 0.9f}},
      {"grey", {0.5f, 0.5f, 0.5f}}, {"brown", {0.65f, 0.16f, 0.16f}},
  };
  for (const auto& [name, colour] : names) {
    if (text == name) return colour;
  }
  return Colour::Parse(text);
}

std::string_view WithoutQuotes(std::string_view text) {
  if (text.size() >= 2 && text.front() == text.back() && (text.front() == '"' || text.front() == '\'')) {
    return text.substr(1, text.size() - 2);
  }
  return text;
}

class Reader {
public:
  Reader(MarkedText& to, const Font* font, float size, bool tags, bool lineBreaks)
      : m_to(to), m_font(font), m_size(size), m_tags(tags), m_lineBreaks(lineBreaks) {}

  void Read(std::string_view text, const TextStyle& base) {
    m_style = base;
    while (!text.empty()) {
      if (m_tags && text.front() == '<' && ReadTag(text)) continue;
      Put(TakeCharacter(text));
    }
  }

private:
  struct Open {
    std::string_view m_name;
    TextStyle m_before;
  };

  void Put(char32_t c) {
    if (IsLineBreak(c)) {
      const bool isSecondHalf = c == '\n' && m_last == '\r';
      m_last = c;
      if (!isSecondHalf) Add(m_lineBreaks ? MarkedText::LineBreak : U' ');
      return;
    }
    m_last = c;
    if (c == '\t') c = ' ';
    if (IsControl(c) || IsOverride(c)) return;
    m_marks = IsMark(c) ? m_marks + 1 : 0;
    if (m_marks > 3) return;
    Add(m_style.m_uppercase ? ToUpper(c) : c);
  }

  void Add(char32_t c) {
    if (m_to.m_styles.empty() || !(m_to.m_styles.back() == m_style)) {
      if (m_to.m_styles.size() > 0xFFFE) return;
      m_to.m_styles.push_back(m_style);
    }
    m_to.m_characters += c;
    m_to.m_styleOf.push_back(uint16_t(m_to.m_styles.size() - 1));
  }

  /// Returns false if the text doesn't begin with a valid tag. Then nothing is consumed.
  bool ReadTag(std::string_view& text) {
    const size_t end = text.substr(0, 200).find('>');
    if (end == text.npos) return false;
    std::string_view tag = text.substr(1, end - 1);
    const bool isDone = tag.starts_with('/') ? Close(tag.substr(1)) : Begin(tag);
    if (!isDone) return false;
    text.remove_prefix(end + 1);
    if (tag == "noparse") {
      constexpr std::string_view closing = "</noparse>";
      const size_t length = text.find(closing);
      for (std::string_view plain = text.substr(0, length); !plain.empty();) Put(TakeCharacter(plain));
      text.remove_prefix(length == text.npos ? text.size() : length + closing.size());
    }
    return true;
  }

  bool Begin(std::string_view tag) {
    const size_t cut = std::min(tag.find_first_of("= "), tag.size());
    const std::string_view name = tag.substr(0, cut), rest = tag.substr(std::min(cut + 1, tag.size()));
    const std::string_view value = WithoutQuotes(rest);
    TextStyle style = m_style;
    if (tag == "noparse") return true;
    if (tag == "br") return Add(MarkedText::LineBreak), true;
    if (name == "sprite") return PutSprite(rest);
    if (tag == "b") {
      style.m_bold = true;
    } else if (tag == "i") {
      style.m_italic = true;
    } else if (tag == "uppercase") {
      style.m_uppercase = true;
    } else if (name == "size" || name == "mspace") {
      const std::optional<float> size = ReadSize(value, m_size);
      if (!size) return false;
      (name == "size" ? style.m_size : style.m_monospace) = *size;
    } else if (name == "mark" || name == "color" || tag.starts_with('#')) {
      const std::optional<Colour> colour = ReadColour(tag.starts_with('#') ? tag : value);
      if (!colour) return false;
      if (name == "mark") {
        style.m_mark = *colour;
      } else {
        style.m_colour = colour;
        return Change("color", style);
      }
    } else if (name == "link" && cut < tag.size()) {
      style.m_link = int(m_to.m_links.size());
      m_to.m_links.emplace_back(value);
    } else {
      return false;
    }
    return Change(name, style);
  }

  bool Change(std::string_view name, const TextStyle& to) {
    m_open.push_back({name, m_style});
    m_style = to;
    return true;
  }

  /// Restores the property that the tag changed, and nothing else.
  bool Close(std::string_view name) {
    const auto isIt = [name](const Open& open) { return open.m_name == name; };
    const auto found = std::find_if(m_open.rbegin(), m_open.rend(), isIt);
    if (found == m_open.rend()) return false;
    const TextStyle& before = found->m_before;
    if (name == "b") m_style.m_bold = before.m_bold;
    if (name == "i") m_style.m_italic = before.m_italic;
    if (name == "uppercase") m_style.m_uppercase = before.m_uppercase;
    if (name == "size") m_style.m_size = before.m_size;
    if (name == "mspace") m_style.m_monospace = before.m_monospace;
    if (name == "mark") m_style.m_mark = before.m_mark;
    if (name == "color") m_style.m_colour = before.m_colour;
    if (name == "link") m_style.m_link = before.m_link;
    m_open.erase(std::next(found).base());
    return true;
  }

  bool PutSprite(std::string_view rest) {
    if (rest.starts_with("name=")) rest.remove_prefix(5);
    if (!m_font) return true;
    Sprite* sprite = m_font->FindSprite(WithoutQuotes(rest));
    if (!sprite) return false;
    const TextStyle around = m_style;
    m_style.m_sprite = sprite;
    Add(MarkedText::ObjectCharacter);
    m_style = around;
    return true;
  }

  MarkedText& m_to;
  const Font* m_font;
  const float m_size;
  const bool m_tags, m_lineBreaks;
  TextStyle m_style;
  std::pmr::vector<Open> m_open{SmallObjectPool()};
  char32_t m_last = 0;
  int m_marks = 0;  // combining marks on the current letter
};

}  // namespace

void MarkedText::Read(std::string_view text, const Font* font, float size, bool tags, bool lineBreaks,
                      const TextStyle& base) {
  m_characters.clear();
  m_styleOf.clear();
  m_styles.clear();
  m_links.clear();
  Reader(*this, font, size, tags, lineBreaks).Read(text, base);
}

std::string WithoutTags(std::string_view text) {
  MarkedText marked;
  marked.Read(text, nullptr, 1, true, true);
  std::string plain;
  for (const char32_t c : marked.m_characters) AppendCharacter(plain, c);
  return plain;
}

std::string Escape(std::string_view text) {
  std::string safe;
  bool mayTurn = false;  // whether it contains right-to-left letters or characters that change the direction
  while (!text.empty()) {
    const char32_t c = TakeCharacter(text);
    mayTurn |= c >= 0x590;
    const bool isIsolate = c >= 0x2066 && c <= 0x2069;
    if (IsLineBreak(c) || c == '\t') {
      safe += ' ';
    } else if (c == '<') {
      safe += "<noparse><</noparse>";
    } else if (!IsControl(c) && !IsOverride(c) && !isIsolate) {
      AppendCharacter(safe, c);
    }
  }
  return mayTurn ? "\u2068" + safe + "\u2069" : safe;
}

}  // namespace Engine
