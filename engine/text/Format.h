#pragma once
#include "engine/type/Enum.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

namespace Engine {

/// An argument of Format. It can have any type, so that a single function does all formatting. Texts and objects aren't
/// copied, so they must outlive it.
class FormatArgument {
public:
  FormatArgument() : m_text(nullptr), m_length(0) {}
  template <class T> FormatArgument(const T& value) {
    if constexpr (std::same_as<T, bool>) {
      SetText(value ? "True" : "False");
    } else if constexpr (std::same_as<T, char>) {
      SetText({&value, 1});
    } else if constexpr (std::integral<T>) {
      m_kind = std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned;
      m_size = sizeof(T);
      m_integer = int64_t(value);
    } else if constexpr (std::floating_point<T>) {
      m_kind = std::same_as<T, float> ? Kind::Float : Kind::Double;
      m_real = double(value);
    } else if constexpr (std::is_enum_v<T>) {
      m_kind = Kind::Enumerator;
      m_size = sizeof(T);
      m_integer = int64_t(value);
      m_name = [](int64_t v) { return NameOf(T(v)); };
    } else if constexpr (std::is_pointer_v<T> && std::convertible_to<T, std::string_view>) {
      SetText(value ? std::string_view(value) : std::string_view());
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
      SetText(value);
    } else if constexpr (requires { typename T::clock; }) {
      using Period = typename T::period;
      m_kind = Kind::Date;
      m_integer = Nanoseconds(value.time_since_epoch().count(), Period::num, Period::den);
    } else {
      static_assert(
          requires { std::string(value.ToString()); }, "a class that is formatted needs a ToString()");
      m_kind = Kind::Object;
      m_object = &value;
      m_toString = [](const void* object) { return std::string(static_cast<const T*>(object)->ToString()); };
    }
  }

  /// For deferred formatting: copies the text of the argument to `buffer`, and removes the used part from `buffer`.
  /// Returns false, without changing anything, if it doesn't fit.
  bool StoreIn(std::span<char>& buffer);
  /// Adjusts the argument after the memory passed to StoreIn was copied to another address, `distance` bytes further.
  void Relocate(ptrdiff_t distance) {
    if (m_kind == Kind::Text) m_text += distance;
  }

private:
  friend class Formatter;
  enum class Kind : uint8_t { Text, Signed, Unsigned, Float, Double, Date, Enumerator, Object };

  void SetText(std::string_view text) {
    m_text = text.data();
    m_length = text.size();
  }
  static int64_t Nanoseconds(int64_t count, int64_t numerator, int64_t denominator);

  union {
    int64_t m_integer;
    double m_real;
    const char* m_text;
    const void* m_object;
  };
  union {
    size_t m_length;
    std::string_view (*m_name)(int64_t);
    std::string (*m_toString)(const void*);
  };
  Kind m_kind = Kind::Text;
  uint8_t m_size = 8;  // size of an integer in bytes, for its hexadecimal form
};

/// These are Format and FormatTo for stored arguments.
std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments);
std::string_view FormatAllTo(std::span<char> buffer, std::string_view format,
                             std::span<const FormatArgument> arguments);

/// Formats texts for logs, screens and ids: `Format("{0,-6} {1:00.0}", name, value)`. It never throws an exception, and
/// doesn't depend on the language of the system. A placeholder has the form `{index,width:form}`, where a negative
/// width aligns to the left. `{{` is a brace. Invalid placeholders are copied unchanged.
///
/// | form               | result                                                                     |
/// |--------------------|----------------------------------------------------------------------------|
/// | (empty)            | the shortest exact number; `True` or `False`; an enumerator's name         |
/// | `D3` `X8`          | at least this many digits, decimal or hexadecimal                          |
/// | `F2` `N2`          | this many decimals (default 2); `N` separates thousands with commas        |
/// | `0#.0#`            | `0`: always a digit; `#`: a digit if needed; `,`: commas; other text stays |
/// | `yyyy-MM-dd HH:mm` | a date; also `hh` (1 to 12), `ss`, `f` to `fffffff`, and `'literal text'`  |
///
/// Numbers are rounded to the nearest value, and halves to the even digit. Zero has no minus sign.
template <class... A> std::string Format(std::string_view format, const A&... arguments) {
  const std::initializer_list<FormatArgument> all = {arguments...};
  return FormatAll(format, all);
}

/// Formats without allocating memory. Text that doesn't fit into `buffer` is cut off, but never inside a character.
template <class... A>
std::string_view FormatTo(std::span<char> buffer, std::string_view format, const A&... arguments) {
  const std::initializer_list<FormatArgument> all = {arguments...};
  return FormatAllTo(buffer, format, all);
}

}  // namespace Engine
