#pragma once
#include <cstddef>
#include <cstdint>
#include <forward_list>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A value of a parsed JSON text, owned by its JsonDocument. Missing values read as null, zero or empty, so no checks
/// are needed in between: `json["stats"]["goals"].AsNumber()`.
class Json {
public:
  enum Kind : uint8_t { Null, Bool, Integer, Unsigned, Real, String, Array, Object };
  struct Entry;
  template <class T> class Range;

  Kind GetKind() const { return Kind(m_kind); }
  bool IsNull() const { return m_kind == Null; }
  bool IsNumber() const { return m_kind == Integer || m_kind == Unsigned || m_kind == Real; }

  bool AsBool() const { return m_kind == Bool && m_integer; }
  double AsNumber() const;
  std::string_view AsString() const { return m_kind == String ? std::string_view(m_text, m_size) : std::string_view(); }
  /// The value as an integer, without its decimals. The kind Unsigned is used for numbers that are too large for an
  /// int64_t: this returns their 64 bits, to be converted to uint64_t.
  int64_t AsInteger() const;

  /// Number of elements of an array or object. 0 for other values.
  size_t Size() const { return m_kind >= Array ? m_size : 0; }
  /// `for (const Json& player : json.Items())`
  inline Range<Json> Items() const;
  /// `for (auto [key, value] : json.Entries())`
  inline Range<Entry> Entries() const;
  /// Returns the value of a key, or a null value if this isn't an object or doesn't have the key.
  const Json& operator[](std::string_view key) const;
  const Json* Find(std::string_view key) const;

private:
  friend class JsonParser;
  friend class JsonDocument;

  /// All values of a text are stored in one vector, in the order of the text: an array is followed by its elements, an
  /// object by its keys and values.
  const Json* Next() const { return m_kind >= Array ? this + m_extent : this + 1; }

  union {
    int64_t m_integer = 0;
    double m_real;
    const char* m_text;
    int64_t m_extent;  // number of values that an array or object takes in the vector, including itself
  };
  uint32_t m_size = 0;  // number of characters or elements
  uint32_t m_kind : 4 = Null;
  uint32_t m_position : 28 = 0;
};

struct Json::Entry {
  std::string_view m_key;
  const Json& m_value;
};

/// The elements of an array or object, for range-based loops.
template <class T> class Json::Range {
public:
  class Iterator {
  public:
    explicit Iterator(const Json* at) : m_at(at) {}
    decltype(auto) operator*() const {
      if constexpr (std::is_same_v<T, Entry>) {
        return Entry{m_at->AsString(), m_at[1]};
      } else {
        return *m_at;
      }
    }
    Iterator& operator++() {
      m_at = std::is_same_v<T, Entry> ? m_at[1].Next() : m_at->Next();
      return *this;
    }
    bool operator==(const Iterator&) const = default;

  private:
    const Json* m_at;
  };
  Range(const Json* begin, const Json* end) : m_begin(begin), m_end(end) {}
  Iterator begin() const { return m_begin; }
  Iterator end() const { return m_end; }

private:
  Iterator m_begin, m_end;
};

inline Json::Range<Json> Json::Items() const { return {this + 1, m_kind == Array ? Next() : this + 1}; }
inline Json::Range<Json::Entry> Json::Entries() const { return {this + 1, m_kind == Object ? Next() : this + 1}; }

/// A parsed JSON text, which it keeps a copy of. Comments are allowed, since people write these files. Otherwise the
/// text must follow the JSON standard and be valid UTF-8.
class JsonDocument {
public:
  explicit JsonDocument(std::string text);
  JsonDocument(const JsonDocument&) = delete;
  JsonDocument& operator=(const JsonDocument&) = delete;

  /// The first error and its position: "3:12: a colon is expected". Empty if the text is valid.
  const std::string& Error() const { return m_error; }
  /// The outermost value. A null value if there was an error.
  const Json& Root() const { return m_values.front(); }
  /// Returns the line and column at which a value begins: "3:12".
  std::string PositionOf(const Json& value) const;

  static constexpr int MaxDepth = 256;

private:
  friend class JsonParser;
  std::string PositionOf(size_t position) const;

  std::string m_text, m_error;
  std::forward_list<std::string> m_unescaped;  // texts that contain escape sequences, after decoding
  std::vector<Json> m_values;
};

}  // namespace Engine
