#include "engine/type/JsonDocument.h"

#include "engine/text/Utf8.h"
#include "engine/type/Value.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace Engine {
namespace {

/// What may stand in a text as it is: all ASCII characters but quotes, backslashes and control characters.
constexpr std::array<bool, 256> s_plain = [] {
  std::array<bool, 256> plain{};
  for (int c = 0x20; c < 0x80; ++c) plain[size_t(c)] = c != '"' && c != '\\';
  return plain;
}();

constexpr double s_powersOfTen[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11,
                                    1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// These loops have a pointer of their own: the parser's would go through memory for each character.
const char* AfterPlain(const char* at) {
  while (s_plain[uint8_t(*at)]) ++at;
  return at;
}

const char* AppendDigits(const char* at, uint64_t& digits) {
  for (; IsDigit(*at); ++at) digits = digits * 10 + uint64_t(*at - '0');
  return at;
}

}  // namespace

/// Goes through the text once. The text ends with a zero, which fits nowhere, so no step has to ask for the end.
class JsonParser {
public:
  explicit JsonParser(JsonDocument& document)
      : m_document(document), m_values(document.m_values), m_begin(document.m_text.data()), m_at(m_begin) {}

  void Run() {
    if (m_document.m_text.size() > MaxSize) {
      Fail("the text is too long");
    } else {
      m_values.reserve(m_document.m_text.size() / 6 + 1);
      if (m_document.m_text.starts_with("\xEF\xBB\xBF")) m_at += 3;  // some editors mark UTF-8 so
      if (ReadValue(0) && SkipSpace() && m_at != m_begin + m_document.m_text.size()) Fail("nothing more is expected");
    }
    if (!m_document.m_error.empty()) m_values.assign(1, Json());
  }

private:
  static constexpr size_t MaxSize = (1u << 28) - 1;  // positions are kept in 28 bits

  [[gnu::cold]] bool Fail(const char* what) {
    m_document.m_error = m_document.PlaceOf(size_t(m_at - m_begin)) + ": " + what;
    return false;
  }

  Json& Add(Json::Kind kind) {
    Json& value = m_values.emplace_back();
    value.m_kind = kind;
    value.m_position = uint32_t(m_at - m_begin);
    return value;
  }

  bool ReadValue(int depth) {
    if (!SkipSpace()) return false;
    switch (*m_at) {
      case '{': return ReadAll(Json::Record, '}', depth);
      case '[': return ReadAll(Json::List, ']', depth);
      case '"': return ReadText();
      case 't': return ReadWord("true", Json::Flag, 1);
      case 'f': return ReadWord("false", Json::Flag, 0);
      case 'n': return ReadWord("null", Json::None, 0);
      default: return ReadNumber();
    }
  }

  bool ReadWord(std::string_view word, Json::Kind kind, int64_t value) {
    if (std::string_view(m_at, std::min(word.size(), Left())) != word) return Fail("a value is expected");
    Add(kind).m_integer = value;
    m_at += word.size();
    return true;
  }

  /// A list, or a record, whose elements have a key before them.
  bool ReadAll(Json::Kind kind, char end, int depth) {
    if (depth == JsonDocument::MaxDepth) return Fail("the text is nested too deeply");
    const size_t index = m_values.size();
    Add(kind);
    uint32_t size = 0;
    ++m_at;
    if (!SkipSpace()) return false;
    if (*m_at != end) {
      for (;; ++m_at) {
        if (kind == Json::Record && !ReadKey()) return false;
        if (!ReadValue(depth + 1) || !SkipSpace()) return false;
        ++size;
        if (*m_at == end) break;
        if (*m_at != ',') return Fail(kind == Json::Record ? "a comma or } is expected" : "a comma or ] is expected");
      }
    }
    ++m_at;
    m_values[index].m_size = size;
    m_values[index].m_extent = int64_t(m_values.size() - index);
    return true;
  }

  bool ReadKey() {
    if (!SkipSpace()) return false;
    if (*m_at != '"') return Fail("a key in quotes is expected");
    if (!ReadText() || !SkipSpace()) return false;
    if (*m_at != ':') return Fail("a colon is expected");
    ++m_at;
    return true;
  }

  // Texts ------------------------------------------------------------------------------------------------------------

  bool ReadText() {
    Json& value = Add(Json::Text);
    const char* begin = m_at + 1;
    m_at = AfterPlain(begin);
    if (*m_at == '"') return EndText(value, {begin, m_at});
    return ReadRestOfText(value, begin);
  }

  bool EndText(Json& value, std::string_view text) {
    value.m_text = text.data();
    value.m_size = uint32_t(text.size());
    ++m_at;
    return true;
  }

  /// From its first escape, or its first character beyond ASCII.
  [[gnu::noinline]] bool ReadRestOfText(Json& value, const char* begin) {
    for (; *m_at != '"'; m_at = AfterPlain(m_at + 1)) {
      if (uint8_t(*m_at) < 0x20) return Fail("the text before this place isn't closed");
      if (*m_at == '\\' && m_at[1]) ++m_at;
    }
    std::string_view text(begin, size_t(m_at - begin));
    if (!IsUtf8(text)) return Fail("the text before this place isn't UTF-8");
    if (text.find('\\') != text.npos) {
      std::string& meant = m_document.m_unescaped.emplace_front();
      if (!Unescape(text, meant)) return Fail("the text before this place holds an unknown escape");
      text = meant;
    }
    return EndText(value, text);
  }

  static bool Unescape(std::string_view text, std::string& meant) {
    while (!text.empty()) {
      const size_t plain = std::min(text.find('\\'), text.size());
      meant += text.substr(0, plain);
      text.remove_prefix(plain);
      if (text.empty()) break;
      if (text[1] == 'u') {
        char32_t character = TakeUnit(text);
        if (character >= 0xD800 && character < 0xDC00) {  // the first half of a large one
          const char32_t second = TakeUnit(text);
          if (second < 0xDC00 || second >= 0xE000) return false;
          character = 0x10000 + ((character - 0xD800) << 10) + (second - 0xDC00);
        } else if (character > 0xFFFF || (character >= 0xDC00 && character < 0xE000)) {
          return false;
        }
        AppendCharacter(meant, character);
      } else {
        const size_t known = std::string_view("\"\\/bfnrt").find(text[1]);
        if (known == std::string_view::npos) return false;
        meant += "\"\\/\b\f\n\r\t"[known];
        text.remove_prefix(2);
      }
    }
    return true;
  }

  /// Takes `\u12AB` off the text; something above 0xFFFF when it doesn't begin so.
  static char32_t TakeUnit(std::string_view& text) {
    constexpr char32_t none = 0x10000;
    if (text.size() < 6 || !text.starts_with("\\u")) return none;
    uint32_t unit = 0;
    if (std::from_chars(text.data() + 2, text.data() + 6, unit, 16).ptr != text.data() + 6) return none;
    text.remove_prefix(6);
    return unit;
  }

  // Numbers ----------------------------------------------------------------------------------------------------------

  bool ReadNumber() {
    Json& value = Add(Json::Integer);
    const char* begin = m_at;
    const bool isNegative = *m_at == '-';
    if (isNegative) ++m_at;

    // All digits as one whole number, and by which power of ten it has to be multiplied.
    uint64_t digits = 0;
    const char* firstDigit = m_at;
    m_at = AppendDigits(m_at, digits);
    if (m_at == firstDigit) return Fail("a value is expected");
    if (*firstDigit == '0' && m_at - firstDigit > 1) return Fail("a number can't begin with 0");
    ptrdiff_t count = m_at - firstDigit;
    int power = 0;
    bool isWhole = true;
    if (*m_at == '.') {
      isWhole = false;
      const char* firstDecimal = ++m_at;
      m_at = AppendDigits(m_at, digits);
      if (m_at == firstDecimal) return Fail("a digit is expected");
      power = -int(m_at - firstDecimal);
      count -= power;
    }
    if (*m_at == 'e' || *m_at == 'E') {
      isWhole = false;
      ++m_at;
      const bool isSmall = *m_at == '-';
      if (isSmall || *m_at == '+') ++m_at;
      if (!IsDigit(*m_at)) return Fail("a digit is expected");
      int exponent = 0;
      for (; IsDigit(*m_at); ++m_at) exponent = std::min(exponent * 10 + (*m_at - '0'), 100000);
      power += isSmall ? -exponent : exponent;
    }

    const bool isExact = count <= 19;  // so many digits always fit
    if (isWhole && isExact && digits <= uint64_t(INT64_MAX) && (digits || !isNegative)) {
      value.m_integer = isNegative ? -int64_t(digits) : int64_t(digits);
      return true;
    }
    value.m_kind = Json::Real;
    if (isExact && digits < 1ull << 53 && std::abs(power) <= 22) {  // both are exact, so the result is rounded once
      const double number = power < 0 ? double(digits) / s_powersOfTen[-power] : double(digits) * s_powersOfTen[power];
      value.m_real = isNegative ? -number : number;
      return true;
    }
    return ReadLongNumber(value, {begin, m_at}, isWhole, power);
  }

  bool ReadLongNumber(Json& value, std::string_view number, bool isWhole, int power) {
    const char* end = number.data() + number.size();
    uint64_t whole = 0;
    if (isWhole && std::from_chars(number.data(), end, whole).ec == std::errc()) {
      value.m_kind = Json::Unsigned;
      value.m_integer = int64_t(whole);
      return true;
    }
    value.m_real = 0;
    if (std::from_chars(number.data(), end, value.m_real).ec == std::errc()) return true;
    // Too large or too small: the latter is 0.
    const std::string_view digits = number.substr(0, number.find_first_of("eE"));
    const size_t first = digits.find_first_of("123456789");
    const auto count = std::count_if(digits.begin() + ptrdiff_t(first), digits.end(), IsDigit);
    return count + power <= 0 || Fail("the number before this place is too large");
  }

  // Between values ---------------------------------------------------------------------------------------------------

  bool SkipSpace() { return (uint8_t(*m_at) > ' ' && *m_at != '/') || SkipSpaceAndComments(); }

  [[gnu::noinline]] bool SkipSpaceAndComments() {
    for (;;) {
      while (*m_at == ' ' || *m_at == '\n' || *m_at == '\r' || *m_at == '\t') ++m_at;
      if (*m_at != '/') return true;
      const std::string_view rest(m_at, Left());
      if (rest.starts_with("//")) {
        m_at += std::min(rest.find_first_of("\r\n"), rest.size());
      } else if (rest.starts_with("/*")) {
        const size_t end = rest.find("*/", 2);
        if (end == rest.npos) return Fail("this comment isn't closed");
        m_at += end + 2;
      } else {
        return true;
      }
    }
  }

  size_t Left() const { return m_document.m_text.size() - size_t(m_at - m_begin); }

  JsonDocument& m_document;
  std::vector<Json>& m_values;
  const char* m_begin;
  const char* m_at;
};

double Json::AsNumber() const {
  if (m_kind == Integer) return double(m_integer);
  if (m_kind == Unsigned) return double(uint64_t(m_integer));
  return m_kind == Real ? m_real : 0;
}

int64_t Json::AsInteger() const {
  if (m_kind == Integer || m_kind == Unsigned) return m_integer;
  return m_kind == Real ? Detail::CutTo<int64_t>(m_real) : 0;
}

const Json* Json::Find(std::string_view key) const {
  for (const auto [name, value] : Entries()) {
    if (name == key) return &value;
  }
  return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
  static const Json none{};
  const Json* found = Find(key);
  return found ? *found : none;
}

JsonDocument::JsonDocument(std::string text) : m_text(std::move(text)) { JsonParser(*this).Run(); }

std::string JsonDocument::PlaceOf(const Json& value) const { return PlaceOf(value.m_position); }

std::string JsonDocument::PlaceOf(size_t position) const {
  const std::string_view before = std::string_view(m_text).substr(0, position);
  const auto line = 1 + std::count(before.begin(), before.end(), '\n');
  const size_t column = position - (before.rfind('\n') + 1) + 1;  // npos + 1 is 0
  return std::to_string(line) + ":" + std::to_string(column);
}

}  // namespace Engine
