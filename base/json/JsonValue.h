#pragma once
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace Quillon {

/// A JSON value with everything inside it. Create it by parsing a text (Json.h) or by hand:
///
///     JsonValue body;
///     body["PlayerId"] = id;
///     body["Friends"].Add(name);
///
/// Missing values read as null, zero or empty, so no checks are needed on the way:
/// `response["stats"]["goals"].AsInteger()`.
class JsonValue {
public:
  enum class Kind : uint8_t { Null, Bool, Integer, Unsigned, Float, Double, String, Array, Object };
  struct Member;

  JsonValue() {}
  template <std::same_as<bool> B> JsonValue(B flag) : m_kind(Kind::Bool) { m_held.m_integer = flag; }
  JsonValue(char character) : JsonValue(std::string_view(&character, 1)) {}
  template <std::integral N>
  requires(!std::same_as<N, bool>) JsonValue(N number)
      : m_kind(std::in_range<int64_t>(number) ? Kind::Integer : Kind::Unsigned) {
    m_held.m_integer = int64_t(number);
  }
  JsonValue(float number) : m_kind(Kind::Float) { m_held.m_real = double(number); }
  JsonValue(double number) : m_kind(Kind::Double) { m_held.m_real = number; }
  JsonValue(std::string_view text);
  JsonValue(const std::string& text) : JsonValue(std::string_view(text)) {}
  JsonValue(const char* text) : JsonValue(std::string_view(text)) {}
  static JsonValue Array() { return JsonValue(Kind::Array); }
  static JsonValue Object() { return JsonValue(Kind::Object); }

  JsonValue(const JsonValue& other);
  JsonValue(JsonValue&& other) noexcept : m_held(other.m_held), m_size(other.m_size), m_kind(other.m_kind) {
    other.m_kind = Kind::Null;
  }
  JsonValue& operator=(JsonValue other) noexcept {
    std::swap(m_held, other.m_held);
    std::swap(m_size, other.m_size);
    std::swap(m_kind, other.m_kind);
    return *this;
  }
  ~JsonValue() {
    if (UsesHeap()) Release();
  }

  Kind GetKind() const { return m_kind; }
  bool IsNull() const { return m_kind == Kind::Null; }
  bool IsNumber() const { return m_kind >= Kind::Integer && m_kind <= Kind::Double; }

  bool AsBool() const { return m_kind == Kind::Bool && m_held.m_integer; }
  /// Returns the number without its decimals, limited to the range of int64_t. A value of kind `Unsigned`, which is too
  /// large for an int64_t, is returned with its 64 bits unchanged.
  int64_t AsInteger() const;
  double AsNumber() const;
  std::string_view AsString() const {
    if (m_kind != Kind::String) return {};
    return {IsShortString() ? m_held.m_shortString : m_held.m_text, m_size};
  }

  /// The elements of an array. Empty for any other value.
  std::span<JsonValue> Items() { return {m_held.m_items, m_kind == Kind::Array ? m_size : 0}; }
  std::span<const JsonValue> Items() const { return {m_held.m_items, m_kind == Kind::Array ? m_size : 0}; }
  /// The members of an object, in the order in which they were added. Empty for any other value.
  /// `for (const auto& [name, value] : json.Members())`
  inline std::span<Member> Members();
  inline std::span<const Member> Members() const;

  /// Appends to an array. Any other value is first replaced by an empty array.
  JsonValue& Add(JsonValue item);
  /// Returns the member with that name, and creates it if missing. Any other value is first replaced by an empty
  /// object.
  JsonValue& operator[](std::string_view name);
  /// Returns the member with that name, or a null value if there is none.
  const JsonValue& operator[](std::string_view name) const;
  const JsonValue* Find(std::string_view name) const;

  /// Removes the elements or members for whose value `predicate` returns true.
  void RemoveIf(bool (*predicate)(const JsonValue& value));

private:
  friend class JsonParser;
  friend class Json;

  /// Longer texts, elements and members are stored on the heap and belong to this value. Their capacity is a power of
  /// two.
  static constexpr uint32_t ShortString = 16;
  union Held {
    char m_shortString[ShortString] = {};  // padded with zeros
    int64_t m_integer;
    double m_real;
    char* m_text;
    JsonValue* m_items;
    Member* m_members;
  };

  explicit JsonValue(Kind kind) : m_kind(kind) {}
  /// These move the given values into a new one. For an object, each name is followed by its value.
  static JsonValue ArrayOf(std::span<JsonValue> items);
  static JsonValue ObjectOf(std::span<JsonValue> namesAndValues);
  bool IsShortString() const { return m_size <= ShortString; }
  bool UsesHeap() const { return m_kind > Kind::String || (m_kind == Kind::String && !IsShortString()); }
  template <class T> static T* Take(std::span<JsonValue> values);
  template <class T> T& Append(T*& all, T item);
  bool HasSameString(const JsonValue& other) const {
    if (m_size != other.m_size) return false;
    if (!IsShortString()) return AsString() == other.AsString();
    return std::memcmp(m_held.m_shortString, other.m_held.m_shortString, ShortString) == 0;
  }
  void Release();

  Held m_held;
  uint32_t m_size = 0;
  Kind m_kind = Kind::Null;
};

struct JsonValue::Member {
  JsonValue m_name, m_value;
};

inline std::span<JsonValue::Member> JsonValue::Members() {
  return {m_held.m_members, m_kind == Kind::Object ? m_size : 0};
}
inline std::span<const JsonValue::Member> JsonValue::Members() const {
  return {m_held.m_members, m_kind == Kind::Object ? m_size : 0};
}

}  // namespace Quillon
