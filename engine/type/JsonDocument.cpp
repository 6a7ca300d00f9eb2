#include "engine/type/JsonDocument.h"

#include "engine/text/Utf8.h"
#include "engine/type/JsonEscape.h"
#include "engine/type/Value.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace Engine {
namespace {

/// Characters that a string can contain without further checks: all ASCII characters except quotes, backslashes and
/// control characters.
constexpr std::array<bool, 256> s_plain = [] {
  std::array<bool, 256> plain{};
  for (int c = 0x20; c < 0x80; ++c) plain[size_t(c)] = c != '"' && c != '\\';
  return plain;
}();

const char* AfterPlain(const char* at) {
  while (s_plain[uint8_t(*at)]) ++at;
  return at;
}

const char* AfterDigits(const char* at) {
  while (*at >= '0' && *at <= '9') ++at;
  return at;
}

}  // namespace

/// Parses a text in a single pass. The text ends with a zero byte, which is never valid there, so the end needn't be
/// checked at every character.
class JsonParser {
public:
  explicit JsonParser(JsonDocument& document)
      : m_document(document), m_values(document.m_values), m_begin(document.m_text.data()), m_at(m_begin) {}

  void Run() {
    if (m_document.m_text.size() > MaxSize) {
      Fail("the text is too long");
    } else {
      m_values.reserve(m_document.m_text.size() / 6 + 1);
      if (m_document.m_text.starts_with("\xEF\xBB\xBF")) m_at += 3;  // byte order mark of UTF-8, which some editors add
      if (ReadValue(0) && SkipSpace() && m_at != m_begin + m_document.m_text.size()) Fail("nothing more is expected");
    }
    if (!m_document.m_error.empty()) m_values.assign(1, Json());
  }

private:
  static constexpr size_t MaxSize = (1u << 28) - 1;  // positions are stored in 28 bits

  [[gnu::cold]] bool Fail(const char* what) {
    m_document.m_error = m_document.PositionOf(size_t(m_at - m_begin)) + ": " + what;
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
      case '{': return ReadAll(Json::Object, '}', depth);
      case '[': return ReadAll(Json::Array, ']', depth);
      case '"': return ReadString();
      case 't': return ReadWord("true", Json::Bool, 1);
      case 'f': return ReadWord("false", Json::Bool, 0);
      case 'n': return ReadWord("null", Json::Null, 0);
      default: return ReadNumber();
    }
  }

  bool ReadWord(std::string_view word, Json::Kind kind, int64_t value) {
    if (std::string_view(m_at, std::min(word.size(), Left())) != word) return Fail("a value is expected");
    Add(kind).m_integer = value;
    m_at += word.size();
    return true;
  }

  /// Reads an array or an object. In an object, each value has a key before it.
  bool ReadAll(Json::Kind kind, char end, int depth) {
    if (depth == JsonDocument::MaxDepth) return Fail("the text is nested too deeply");
    const size_t index = m_values.size();
    Add(kind);
    uint32_t size = 0;
    ++m_at;
    if (!SkipSpace()) return false;
    if (*m_at != end) {
      for (;; ++m_at) {
        if (kind == Json::Object && !ReadKey()) return false;
        if (!ReadValue(depth + 1) || !SkipSpace()) return false;
        ++size;
        if (*m_at == end) break;
        if (*m_at != ',') return Fail(kind == Json::Object ? "a comma or } is expected" : "a comma or ] is expected");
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
    if (!ReadString() || !SkipSpace()) return false;
    if (*m_at != ':') return Fail("a colon is expected");
    ++m_at;
    return true;
  }

  // Strings

  bool ReadString() {
    Json& value = Add(Json::String);
    const char* begin = m_at + 1;
    m_at = AfterPlain(begin);
    if (*m_at == '"') return EndString(value, {begin, m_at});
    return ReadRestOfString(value, begin);
  }

  bool EndString(Json& value, std::string_view text) {
    value.m_text = text.data();
    value.m_size = uint32_t(text.size());
    ++m_at;
    return true;
  }

  /// Reads the rest of a string after its first escape sequence or non-ASCII character.
  [[gnu::noinline]] bool ReadRestOfString(Json& value, const char* begin) {
    for (; *m_at != '"'; m_at = AfterPlain(m_at + 1)) {
      if (uint8_t(*m_at) < 0x20) return Fail("the string before this position isn't closed");
      if (*m_at == '\\' && m_at[1]) ++m_at;
    }
    std::string_view text(begin, size_t(m_at - begin));
    if (!IsUtf8(text)) return Fail("the string before this position isn't UTF-8");
    if (text.find('\\') != text.npos) {
      std::string& meant = m_document.m_unescaped.emplace_front();
      if (!Unescape(text, meant)) return Fail("the string before this position contains an unknown escape sequence");
      text = meant;
    }
    return EndString(value, text);
  }

  static bool Unescape(std::string_view text, std::string& meant) {
    while (!text.empty()) {
      const size_t plain = std::min(text.find('\\'), text.size());
      meant += text.substr(0, plain);
      text.remove_prefix(plain);
      if (text.empty()) break;
      const std::optional<char32_t> character = TakeJsonEscape(text);
      const bool isHalf = character && *character >= 0xD800 && *character < 0xE000;
      if (!character || isHalf) return false;
      AppendCharacter(meant, *character);
    }
    return true;
  }

  // Numbers

  bool ReadNumber() {
    Json& value = Add(Json::Integer);
    const char* begin = m_at;
    if (*m_at == '-') ++m_at;
    const bool beginsWithZero = *m_at == '0';
    const char* firstDigit = m_at;
    if (!SkipDigits()) return Fail("a value is expected");
    if (beginsWithZero && m_at - firstDigit > 1) return Fail("a number can't begin with 0");
    const char* afterInteger = m_at;
    if (*m_at == '.') {
      ++m_at;
      if (!SkipDigits()) return Fail("a digit is expected");
    }
    if (*m_at == 'e' || *m_at == 'E') {
      ++m_at;
      if (*m_at == '-' || *m_at == '+') ++m_at;
      if (!SkipDigits()) return Fail("a digit is expected");
    }
    return (m_at == afterInteger && SetInteger(value, {begin, m_at})) || SetReal(value, {begin, m_at});
  }
  bool SkipDigits() {
    const char* begin = m_at;
    m_at = AfterDigits(begin);
    return m_at != begin;
  }

  /// Returns false if the integer is too large, or if it is -0, which only a floating point number can represent.
  static bool SetInteger(Json& value, std::string_view number) {
    const char *begin = number.data(), *end = begin + number.size();
    if (std::from_chars(begin, end, value.m_integer).ec == std::errc()) return value.m_integer != 0 || *begin != '-';
    uint64_t large = 0;
    if (std::from_chars(begin, end, large).ec != std::errc()) return false;
    value.m_kind = Json::Unsigned;
    value.m_integer = int64_t(large);
    return true;
  }

  bool SetReal(Json& value, std::string_view number) {
    value.m_kind = Json::Real;
    value.m_real = 0;
    if (std::from_chars(number.data(), number.data() + number.size(), value.m_real).ec == std::errc()) return true;
    // Too small to be represented, so it becomes 0.
    const bool isTiny = std::isfinite(std::strtod(std::string(number).c_str(), nullptr));
    return isTiny || Fail("the number before this position is too large");
  }

  // White space and comments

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
  return m_kind == Real ? Detail::SaturatingCast<int64_t>(m_real) : 0;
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

std::string JsonDocument::PositionOf(const Json& value) const { return PositionOf(value.m_position); }

std::string JsonDocument::PositionOf(size_t position) const {
  const std::string_view before = std::string_view(m_text).substr(0, position);
  const auto line = 1 + std::count(before.begin(), before.end(), '\n');
  const size_t column = position - (before.rfind('\n') + 1) + 1;  // npos + 1 is 0
  return std::to_string(line) + ":" + std::to_string(column);
}

}  // namespace Engine
