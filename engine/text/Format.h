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

/// One argument of whatever type, so that all formatting is done by one function. It only points to texts and objects.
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
      m_tell = [](const void* object) { return std::string(static_cast<const T*>(object)->ToString()); };
    }
  }

  /// For who formats later: copies what the argument points to into `room` and cuts that piece off it. When it doesn't
  /// fit, the answer is false and nothing has changed.
  bool KeepIn(std::span<char>& room);
  /// After that room was copied: how many bytes further the copy lies.
  void Follow(ptrdiff_t distance) {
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
    std::string (*m_tell)(const void*);
  };
  Kind m_kind = Kind::Text;
  uint8_t m_size = 8;  // bytes of an integer, which its hexadecimal form shows
};

/// Format and FormatTo for arguments that were kept.
std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments);
std::string_view FormatAllTo(std::span<char> room, std::string_view format, std::span<const FormatArgument> arguments);

/// The one formatter of logs, screens and ids: `Format("{0,-6} {1:00.0}", name, value)`. It never throws, and the
/// device's language doesn't matter. A placeholder is `{index,width:form}`; a negative width aligns to the left, and
/// `{{` is a brace. What makes no sense stays as written.
///
/// | form               | shows                                                                      |
/// |--------------------|----------------------------------------------------------------------------|
/// | none               | the shortest number that reads back the same; `True`; an enumerator's name |
/// | `D3` `X8`          | at least so many digits, decimal or hexadecimal                            |
/// | `F2` `N2`          | so many decimals (2 when it isn't said), `N` with commas at the thousands  |
/// | `0#.0#`            | `0` always a digit, `#` if there is one, `,` commas; other text around it  |
/// | `yyyy-MM-dd HH:mm` | of a date: also `hh` (1 to 12), `ss`, `f` to `fffffff`; `'text'` as it is  |
///
/// Halves round to the even neighbour, and zero has no minus sign.
template <class... A> std::string Format(std::string_view format, const A&... arguments) {
  const std::initializer_list<FormatArgument> all = {arguments...};
  return FormatAll(format, all);
}

/// The same without allocating: what doesn't fit into `room` is cut off, though never through a character.
template <class... A> std::string_view FormatTo(std::span<char> room, std::string_view format, const A&... arguments) {
  const std::initializer_list<FormatArgument> all = {arguments...};
  return FormatAllTo(room, format, all);
}

}  // namespace Engine
