#include "base/json/Json.h"
#include "engine/text/Utf8.h"
#include "engine/type/JsonEscape.h"

#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstring>
#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace Quillon {
namespace {

constexpr bool IsSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// Characters that end a number or a word.
constexpr std::array<bool, 256> s_wordBreaks = [] {
  std::array<bool, 256> breaks{};
  for (int c = 0; c < 128; ++c) breaks[size_t(c)] = IsSpace(char(c));
  for (const char c : {'\0', '{', '}', '[', ']', ',', ':', '"'}) breaks[size_t(c)] = true;
  return breaks;
}();

/// A stack of values. Unlike std::vector, it can drop values that were moved from without visiting each of them.
class ValueStack {
public:
  size_t Size() const { return size_t(m_top - m_values.data()); }
  JsonValue& operator[](size_t index) { return m_values[index]; }
  std::span<JsonValue> From(size_t first) { return {m_values.data() + first, m_top}; }

  template <class... A> JsonValue& Push(A&&... arguments) {
    if (m_top == std::to_address(m_values.end())) [[unlikely]]
      Grow();
    JsonValue& value = *std::construct_at(m_top, std::forward<A>(arguments)...);
    ++m_top;
    return value;
  }
  /// The values from `first` on must be null.
  void ForgetFrom(size_t first) { m_top = m_values.data() + first; }

private:
  [[gnu::noinline]] void Grow() {
    const size_t size = Size();
    m_values.resize(std::max<size_t>(2 * size, 32));
    m_top = m_values.data() + size;
  }

  std::vector<JsonValue> m_values;  // the values from m_top on are null
  JsonValue* m_top = nullptr;
};

}  // namespace

/// Parses JSON in a single pass. The text ends with a zero, which isn't valid anywhere, so no step has to check for the
/// end. Values are collected on a stack until their array or object is complete, and are then moved to memory of the
/// right size.
///
/// Each function gets the position at which it starts and returns the position at which it has stopped. All functions
/// are inlined, except those for arrays and objects.
class JsonParser {
public:
  explicit JsonParser(const std::string& text) : m_begin(text.c_str()), m_end(m_begin + text.size()) {}

  JsonValue Run() {
    ReadValue(m_begin, 0);
    return std::move(m_stack[0]);
  }

private:
  using Cursor = const char*;

  static Cursor SkipSpace(Cursor at) {
    while (IsSpace(*at)) ++at;
    return at;
  }
  static Cursor SkipSpaceAndCommas(Cursor at) {
    while (IsSpace(*at) || *at == ',') ++at;
    return at;
  }
  static std::string_view WordAt(Cursor at) {
    Cursor end = at;
    while (!s_wordBreaks[uint8_t(*end)]) ++end;
    return {at, end};
  }

  /// Reads one value onto the stack. Invalid text becomes null.
  [[gnu::always_inline]] Cursor ReadValue(Cursor at, int depth) {
    at = SkipSpace(at);
    if (*at == '"') return ReadString(at);
    if (IsDigit(*at) || *at == '-') return ReadNumber(at);
    if (*at == '{' || *at == '[') {
      const bool isObject = *at == '{';
      at = depth < Json::MaxDepth ? at + 1 : m_end;  // skipping to the end turns all open arrays and objects into null
      return isObject ? ReadObject(at, depth + 1) : ReadArray(at, depth + 1);
    }
    const std::string_view word = WordAt(at);
    if (word == "true" || word == "false") {
      m_stack.Push(word == "true");
    } else {
      m_stack.Push();
    }
    const bool isUnexpected = word.empty() && *at != '\0';  // an unexpected comma, colon or bracket
    return at + word.size() + isUnexpected;
  }

  // Arrays and objects

  [[gnu::noinline]] Cursor ReadArray(Cursor at, int depth) {
    const size_t first = m_stack.Size();
    for (at = SkipSpaceAndCommas(at); *at != ']'; at = SkipSpaceAndCommas(at)) {
      if (IsInvalid(at)) return EndInvalid(at + WordAt(at).size(), first);
      at = ReadValue(at, depth);
    }
    Replace(first, JsonValue::ArrayOf(m_stack.From(first)));
    return at + 1;
  }
  /// Returns true for the end of the text and for an unknown word.
  static bool IsInvalid(Cursor at) {
    if (s_wordBreaks[uint8_t(*at)]) return *at == '\0';
    if (IsDigit(*at) || *at == '-') return false;
    const std::string_view word = WordAt(at);
    return word != "true" && word != "false" && word != "null";
  }

  [[gnu::noinline]] Cursor ReadObject(Cursor at, int depth) {
    const size_t first = m_stack.Size();
    for (at = SkipSpaceAndCommas(at); *at != '}'; at = SkipSpaceAndCommas(at)) {
      if (*at != '"') return EndInvalid(at, first);
      at = SkipSpace(ReadString(at));
      if (*at != ':') return EndInvalid(at, first);
      at = ReadValue(at + 1, depth);
    }
    JoinRepeated(first);
    Replace(first, JsonValue::ObjectOf(m_stack.From(first)));
    return at + 1;
  }

  void Replace(size_t first, JsonValue value) {
    m_stack.ForgetFrom(first);
    m_stack.Push(std::move(value));
  }
  Cursor EndInvalid(Cursor at, size_t first) {
    std::ranges::fill(m_stack.From(first), JsonValue());
    Replace(first, {});
    return at;
  }

  /// If several members have the same name, keeps the first one with the value of the last one.
  void JoinRepeated(size_t first) {
    constexpr size_t few = 32;
    if (m_stack.Size() - first > 2 * few) return JoinRepeatedByMap(first);
    uint64_t seen = 0;  // one bit for each hash value of a name
    for (size_t i = first; i < m_stack.Size(); i += 2) {
      const uint64_t bit = BitFor(m_stack[i].AsString());
      if (!(std::exchange(seen, seen | bit) & bit)) continue;
      for (size_t earlier = first; earlier < i; earlier += 2) {
        if (m_stack[earlier].HasSameString(m_stack[i])) return JoinRepeatedByMap(first);
      }
    }
  }
  static uint64_t BitFor(std::string_view name) {
    return uint64_t(1) << (name.empty() ? 0 : (name.size() * 7 + uint8_t(name.back())) % 64);
  }
  /// Avoids comparing each member with all others, which would take too long for a million members.
  void JoinRepeatedByMap(size_t first) {
    std::map<std::string_view, size_t> indices;
    for (size_t i = first; i < m_stack.Size(); i += 2) {
      const auto [known, isNew] = indices.emplace(m_stack[i].AsString(), i);
      if (isNew) continue;
      m_stack[known->second + 1] = std::move(m_stack[i + 1]);
      m_stack[i] = {};
    }
    size_t end = first;
    for (size_t i = first; i < m_stack.Size(); i += 2) {
      if (m_stack[i].IsNull()) continue;
      std::swap(m_stack[end++], m_stack[i]);
      std::swap(m_stack[end++], m_stack[i + 1]);
    }
    m_stack.ForgetFrom(end);
  }

  // Texts

  /// Reads a string from its opening quote to the closing one, or to the end of the text.
  [[gnu::always_inline]] Cursor ReadString(Cursor at) {
    const Cursor begin = at + 1;
    at = SkipPlain(begin);
    if (*at == '\\') return ReadEscapedString(begin, at);
    PushString(begin, size_t(at - begin));
    return at == m_end ? at : at + 1;
  }
  /// Most strings are short. These are copied as one block, in which the bytes after the string are set to zero.
  void PushString(Cursor begin, size_t size) {
    constexpr size_t maxSize = JsonValue::ShortString;
    if (size > maxSize || size_t(m_end - begin) < maxSize) return void(m_stack.Push(std::string_view(begin, size)));
    static constexpr int64_t onesThenZeros[] = {-1, -1, 0, 0};
    uint64_t text[2], mask[2];
    static_assert(sizeof text == maxSize);
    std::memcpy(text, begin, maxSize);
    std::memcpy(mask, reinterpret_cast<const char*>(onesThenZeros) + maxSize - size, maxSize);
    for (int i = 0; i < 2; ++i) text[i] &= mask[i];
    JsonValue& value = m_stack.Push();
    std::memcpy(value.m_held.m_shortString, text, maxSize);
    value.m_size = uint32_t(size);
    value.m_kind = JsonValue::Kind::String;
  }
  Cursor SkipPlain(Cursor at) const {
    for (; m_end - at >= 8; at += 8) {
      if (const uint64_t breaks = BytesLike(at, '"') | BytesLike(at, '\\')) return at + std::countr_zero(breaks) / 8;
    }
    while (at != m_end && *at != '"' && *at != '\\') ++at;
    return at;
  }

  /// Compares eight bytes with `wanted`. The lowest bit that is set in the result belongs to the first equal byte.
  static uint64_t BytesLike(Cursor at, char wanted) {
    static_assert(std::endian::native == std::endian::little);
    constexpr uint64_t ones = 0x0101010101010101;
    uint64_t bytes;
    std::memcpy(&bytes, at, 8);
    bytes ^= ones * uint8_t(wanted);
    return (bytes - ones) & ~bytes & ones << 7;
  }

  Cursor ReadEscapedString(Cursor begin, Cursor at) {
    m_meant.assign(begin, at);
    while (*at == '\\') {
      const Cursor plain = ReadEscape(at);
      at = SkipPlain(plain);
      m_meant.append(plain, at);
    }
    m_stack.Push(m_meant);
    return at == m_end ? at : at + 1;
  }

  Cursor ReadEscape(Cursor at) {
    std::string_view rest(at, m_end);
    if (const std::optional<char32_t> character = Engine::TakeJsonEscape(rest)) {
      Engine::AppendCharacter(m_meant, *character);
      return rest.data();
    }
    rest.remove_prefix(1);
    if (!rest.empty()) Engine::TakeCharacter(rest);  // unknown escapes are dropped
    return rest.data();
  }

  // Numbers

  /// Invalid numbers and those that are out of range become 0.
  Cursor ReadNumber(Cursor at) {
    int64_t integer = 0;
    const Cursor endOfInteger = std::from_chars(at, m_end, integer).ptr;
    if (endOfInteger != at && s_wordBreaks[uint8_t(*endOfInteger)]) {
      m_stack.Push(integer);
      return endOfInteger;
    }
    const Cursor end = at + WordAt(at).size();
    double number = 0;
    const bool isNumber = std::from_chars(at, end, number).ptr == end && std::isfinite(number);
    m_stack.Push(isNumber ? number : 0.0);
    return end;
  }

  const Cursor m_begin, m_end;
  ValueStack m_stack;
  std::string m_meant;
};

JsonValue Json::DeserializeJsonObject(const std::string& json) { return JsonParser(json).Run(); }

}  // namespace Quillon
