#include "client/foundation/utils/Json.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <map>
#include <vector>

namespace Quillon {
namespace {

constexpr bool IsSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// What ends a number or word.
constexpr std::array<bool, 256> s_wordBreaks = [] {
  std::array<bool, 256> breaks{};
  for (int c = 0; c < 128; ++c) breaks[size_t(c)] = IsSpace(char(c));
  for (const char c : {'\0', '{', '}', '[', ']', ',', ':', '"'}) breaks[size_t(c)] = true;
  return breaks;
}();

constexpr std::array<bool, 256> s_textBreaks = [] {
  std::array<bool, 256> breaks{};
  for (const char c : {'\0', '"', '\\'}) breaks[size_t(c)] = true;
  return breaks;
}();

constexpr double s_powersOfTen[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11,
                                    1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

}  // namespace

/// Goes through the text once. The zero behind it fits nowhere, so that no step has to ask for the end. Values wait on
/// a stack until their list or object ends, and then get a place of the right size.
class JsonParser {
public:
  explicit JsonParser(const std::string& text) : m_at(text.c_str()), m_end(m_at + text.size()) {}

  JsonValue Run() {
    ReadValue(0);
    return std::move(m_stack.back());
  }

private:
  void SkipSpace() {
    while (IsSpace(*m_at)) ++m_at;
  }
  void SkipSpaceAndCommas() {
    while (IsSpace(*m_at) || *m_at == ',') ++m_at;
  }

  /// Puts one value on the stack. False when nothing that means something follows: the text ends, or there is an
  /// unknown word.
  bool ReadValue(int depth) {
    SkipSpace();
    const char next = *m_at;
    if (next == '"') {
      ReadText();
    } else if (IsDigit(next) || next == '-') {
      ReadNumber();
    } else if (next == '{' || next == '[') {
      m_at = depth < Json::MaxDepth ? m_at + 1 : m_end;  // at the end, all that is open is none
      next == '{' ? ReadObject(depth + 1) : ReadList(depth + 1);
    } else if (next == '}' || next == ']' || next == ',' || next == ':') {
      ++m_at;  // astray: it counts as none
      m_stack.emplace_back();
    } else {
      return ReadWord();
    }
    return true;
  }

  bool ReadWord() {
    const std::string_view word = TakeWord();
    if (word == "true" || word == "false") {
      m_stack.emplace_back(word == "true");
      return true;
    }
    m_stack.emplace_back();
    return word == "null";
  }
  std::string_view TakeWord() {
    const char* begin = m_at;
    while (!s_wordBreaks[uint8_t(*m_at)]) ++m_at;
    return {begin, m_at};
  }

  // Lists and objects ------------------------------------------------------------------------------------------------

  void ReadList(int depth) {
    const size_t first = m_stack.size();
    bool isSound = true;
    for (SkipSpaceAndCommas(); isSound && *m_at != ']'; SkipSpaceAndCommas()) isSound = ReadValue(depth);
    if (isSound) ++m_at;
    Replace(first, isSound ? JsonValue::ListOf(std::span(m_stack).subspan(first)) : JsonValue());
  }

  void ReadObject(int depth) {
    const size_t first = m_stack.size();
    bool isSound = true;
    for (SkipSpaceAndCommas(); isSound && *m_at != '}'; SkipSpaceAndCommas()) {
      isSound = ReadName();
      if (isSound) ReadValue(depth);
    }
    if (isSound) {
      ++m_at;
      JoinRepeated(first);
    }
    Replace(first, isSound ? JsonValue::ObjectOf(std::span(m_stack).subspan(first)) : JsonValue());
  }
  void Replace(size_t first, JsonValue value) {
    m_stack.resize(first);
    m_stack.push_back(std::move(value));
  }

  /// Of members with the same name the first one stays, with the value of the last.
  void JoinRepeated(size_t first) {
    constexpr size_t few = 32;
    if (m_stack.size() - first > 2 * few) return JoinRepeatedOfMany(first);
    for (size_t i = first + 2; i < m_stack.size(); i += 2) {
      for (size_t earlier = first; earlier < i; earlier += 2) {
        if (!m_stack[earlier].HasSameText(m_stack[i])) continue;
        m_stack[earlier + 1] = std::move(m_stack[i + 1]);
        m_stack.erase(m_stack.begin() + ptrdiff_t(i), m_stack.begin() + ptrdiff_t(i + 2));
        i -= 2;
        break;
      }
    }
  }
  /// A text with a million members takes no longer than others of its size.
  void JoinRepeatedOfMany(size_t first) {
    std::map<std::string_view, size_t> places;
    for (size_t i = first; i < m_stack.size(); i += 2) {
      const auto [place, isNew] = places.emplace(m_stack[i].AsText(), i);
      if (isNew) continue;
      m_stack[place->second + 1] = std::move(m_stack[i + 1]);
      m_stack[i] = {};
    }
    size_t end = first;
    for (size_t i = first; i < m_stack.size(); i += 2) {
      if (m_stack[i].IsNone()) continue;
      std::swap(m_stack[end++], m_stack[i]);
      std::swap(m_stack[end++], m_stack[i + 1]);
    }
    m_stack.resize(end);
  }

  bool ReadName() {
    if (*m_at != '"') return false;
    ReadText();
    SkipSpace();
    if (*m_at != ':') return false;
    ++m_at;
    return true;
  }

  // Texts ------------------------------------------------------------------------------------------------------------

  /// From its quote on, up to the closing one or the end.
  void ReadText() {
    const char* begin = ++m_at;
    SkipPlain();
    if (*m_at == '\\') return ReadEscapedText(begin);
    m_stack.emplace_back(std::string_view(begin, m_at));
    if (m_at != m_end) ++m_at;
  }
  void SkipPlain() {
    while (!s_textBreaks[uint8_t(*m_at)] || (*m_at == '\0' && m_at != m_end)) ++m_at;
  }

  void ReadEscapedText(const char* begin) {
    m_meant.assign(begin, m_at);
    while (*m_at == '\\') {
      ReadEscape();
      const char* plain = m_at;
      SkipPlain();
      m_meant.append(plain, m_at);
    }
    m_stack.emplace_back(m_meant);
    if (m_at != m_end) ++m_at;
  }

  void ReadEscape() {
    char32_t character = 0, second = 0;
    if (TakeUnit(character)) {
      const char* behindFirst = m_at;
      if (character >> 10 == 0x36 && TakeUnit(second) && second >> 10 == 0x37) {  // a large one, in two halves
        character = 0x10000 + ((character & 0x3FF) << 10) + (second & 0x3FF);
      } else {
        m_at = behindFirst;
      }
      return Engine::AppendCharacter(m_meant, character);
    }
    std::string_view rest(m_at + 1, m_end);
    if (!rest.empty()) {
      constexpr std::string_view known = "\"\\/bfnrt", meant = "\"\\/\b\f\n\r\t";
      if (const size_t i = known.find(rest[0]); i != known.npos) m_meant += meant[i];
      Engine::TakeCharacter(rest);  // unknown ones are dropped
    }
    m_at = rest.data();
  }
  /// `\u12AB`
  bool TakeUnit(char32_t& unit) {
    uint32_t value = 0;
    if (m_end - m_at < 6 || m_at[0] != '\\' || m_at[1] != 'u') return false;
    if (std::from_chars(m_at + 2, m_at + 6, value, 16).ptr != m_at + 6) return false;
    unit = value;
    m_at += 6;
    return true;
  }

  // Numbers ----------------------------------------------------------------------------------------------------------

  void ReadNumber() {
    const char* begin = m_at;
    const bool isNegative = *m_at == '-';
    if (isNegative) ++m_at;
    uint64_t digits = 0;  // as one whole number
    ptrdiff_t count = TakeDigits(digits), decimals = -1;
    if (*m_at == '.') {
      ++m_at;
      decimals = TakeDigits(digits);
      count += decimals;
    }
    constexpr uint64_t exactInDouble = 1ull << 53;
    if (!s_wordBreaks[uint8_t(*m_at)] || count == 0 || count > 18) {
      ReadRareNumber(begin);
    } else if (decimals < 0) {
      m_stack.emplace_back(isNegative ? -int64_t(digits) : int64_t(digits));
    } else if (digits < exactInDouble) {
      const double number = double(digits) / s_powersOfTen[decimals];  // exact numbers, so it is rounded only once
      m_stack.emplace_back(isNegative ? -number : number);
    } else {
      ReadRareNumber(begin);
    }
  }
  ptrdiff_t TakeDigits(uint64_t& number) {
    const char* begin = m_at;
    const char* at = begin;
    for (; IsDigit(*at); ++at) number = number * 10 + uint64_t(*at - '0');
    m_at = at;
    return at - begin;
  }

  /// With very many digits, or an exponent, or something that doesn't belong there: that reads as 0.
  void ReadRareNumber(const char* begin) {
    m_at = begin;
    const std::string_view word = TakeWord();
    const char* end = word.data() + word.size();
    if (word.find_first_of(".eE") == word.npos) {
      int64_t whole = 0;
      m_stack.emplace_back(std::from_chars(begin, end, whole).ptr == end ? whole : 0);
    } else {
      double number = 0;
      const bool isNumber = std::from_chars(begin, end, number).ptr == end && std::isfinite(number);
      m_stack.emplace_back(isNumber ? number : 0.0);
    }
  }

  const char *m_at, *m_end;
  std::vector<JsonValue> m_stack;
  std::string m_meant;
};

JsonValue Json::DeserializeJsonObject(const std::string& json) { return JsonParser(json).Run(); }

}  // namespace Quillon
