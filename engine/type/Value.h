#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Object.h"
#include "engine/type/Enum.h"

#include <string>

namespace Engine {

namespace Detail {
template <class T> struct Target { using Type = void; };
template <class T> struct Target<T*> { using Type = T; };
template <class T> struct Target<Ref<T>> { using Type = T; };
template <class T> using TargetOf = typename Target<T>::Type;

/// Converts to N. Numbers out of range become the nearest one that N can hold.
template <class N> N SaturatingCast(double number) {
  if constexpr (std::is_floating_point_v<N>) return N(number);
  if (std::isnan(number)) return 0;
  if (number <= double(std::numeric_limits<N>::min())) return std::numeric_limits<N>::min();
  if (number >= double(std::numeric_limits<N>::max())) return std::numeric_limits<N>::max();
  return N(number);
}
}  // namespace Detail

/// Types that a Value can hold: bool, numbers, enumerations, strings, colours and references to objects.
template <class T>
concept Simple = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::same_as<T, std::string> ||
    std::same_as<T, std::string_view> || std::same_as<T, Colour> || std::is_class_v<Detail::TargetOf<T>>;

/// A value whose type is known only at run time, used for data binding and for calls in content files. A null value
/// (Kind::Null) differs from an empty string.
class Value {
public:
  enum class Kind : uint8_t { Null, Bool, Number, String, Colour, Reference };

  Value() = default;
  Value(const char* text) : m_kind(Kind::String), m_text(text) {}
  template <Simple T> Value(const T& value) {
    if constexpr (std::same_as<T, Engine::Colour>) {
      m_kind = Kind::Colour;
      m_colour = value;
    } else if constexpr (std::is_class_v<Detail::TargetOf<T>>) {
      m_kind = value ? Kind::Reference : Kind::Null;
      if (value) m_object = dynamic_cast<Object*>(&*value);
    } else if constexpr (std::is_class_v<T>) {
      m_kind = Kind::String;
      m_text = value;
    } else {
      m_kind = std::same_as<T, bool> ? Kind::Bool : Kind::Number;
      m_number = double(value);
    }
  }
  /// Returns a null value if T isn't Simple.
  template <class T> static Value From(const T& value) {
    if constexpr (Simple<T>) {
      return Value(value);
    } else {
      return Value();
    }
  }

  Kind GetKind() const { return m_kind; }
  bool IsNull() const { return m_kind == Kind::Null; }
  bool Bool() const { return m_number != 0; }
  double Number() const { return m_number; }  // 1 for true, 0 for false
  const std::string& String() const { return m_text; }
  Engine::Colour Colour() const { return m_colour; }
  Object* Reference() const { return m_object.Get(); }

  /// Converts the value to T: numbers are limited to T's range, texts are parsed as enumerators or colours. Returns T()
  /// if the conversion isn't possible.
  template <Simple T> T As() const {
    if constexpr (std::is_enum_v<T>) {
      if (m_kind == Kind::String) return FromName<T>(m_text).value_or(T());
      return T(Detail::SaturatingCast<std::underlying_type_t<T>>(m_number));
    } else if constexpr (std::same_as<T, bool>) {
      return Bool();
    } else if constexpr (std::is_arithmetic_v<T>) {
      return Detail::SaturatingCast<T>(m_number);
    } else if constexpr (std::same_as<T, Engine::Colour>) {
      return m_kind == Kind::String ? Engine::Colour::Parse(m_text).value_or(T()) : m_colour;
    } else if constexpr (std::is_class_v<Detail::TargetOf<T>>) {
      return dynamic_cast<Detail::TargetOf<T>*>(Reference());
    } else {
      return m_text;
    }
  }

  bool operator==(const Value&) const = default;

private:
  Kind m_kind = Kind::Null;
  double m_number = 0;
  Engine::Colour m_colour;
  std::string m_text;
  Ref<Object> m_object;
};

}  // namespace Engine
