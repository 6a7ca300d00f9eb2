#pragma once
#include <cstdint>
#include <limits>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// The range of values whose names are known. Those of all single bits (1, 2, 4 …) are known as well. An enumeration
/// with values outside the default range declares its own: `constexpr EnumSpan SpanOf(Code) { return {0, 1500}; }`.
struct EnumSpan {
  int m_first = -2, m_last = 255;
};
template <class E> constexpr EnumSpan SpanOf(E) { return {}; }

/// The named values of an enumeration, in ascending order. They are taken from the compiler's function names, so no
/// list has to be maintained.
class EnumNames {
public:
  struct Entry {
    int64_t m_value;
    std::string_view m_name;
  };
  /// `values` and `bits` are function names in which the compiler has written all values from `first` on, and all
  /// single bits.
  EnumNames(const char* values, int first, const char* bits);

  /// Returns an empty string if the value has no name.
  std::string_view NameOf(int64_t value) const;
  const Entry* Find(std::string_view name, bool ignoreCase = false) const;
  auto begin() const { return m_entries.begin(); }
  auto end() const { return m_entries.end(); }

private:
  std::vector<Entry> m_entries;
};

namespace Detail {
template <class E, E... V> constexpr const char* PrettyValues() { return __PRETTY_FUNCTION__; }
template <class E, int First, int... I> constexpr const char* PrettySpan(std::integer_sequence<int, I...>) {
  return PrettyValues<E, static_cast<E>(First + I)...>();
}
template <class E, int... I> constexpr const char* PrettyBits(std::integer_sequence<int, I...>) {
  return PrettyValues<E, static_cast<E>(std::make_unsigned_t<std::underlying_type_t<E>>(1) << I)...>();
}

/// Returns the smallest and the largest named value in the result of PrettySpan. The compiler evaluates this in many
/// files. A plain loop takes a tenth of the time that string views take.
constexpr EnumSpan FindNamed(const char* prettyFunction, EnumSpan span) {
  int at = 0;
  while (prettyFunction[at] != 'V' || prettyFunction[at + 1] != ' ' || prettyFunction[at + 2] != '=') ++at;
  EnumSpan named{span.m_last, span.m_first};
  for (int value = span.m_first; value <= span.m_last; ++value) {
    const char end = value < span.m_last ? ',' : ']';
    while (prettyFunction[++at] != end) {}
    int last = end == ',' ? at - 1 : at - 2;  // the list has a bracket of its own
    while ((prettyFunction[last] >= '0' && prettyFunction[last] <= '9') || prettyFunction[last] == '-') --last;
    if (prettyFunction[last] == ')') continue;  // a value without a name is written as a cast: "(Team)7"
    if (value < named.m_first) named.m_first = value;
    if (value > named.m_last) named.m_last = value;
  }
  return named;
}
}  // namespace Detail

/// The smallest and the largest value of an enumeration that have a name.
template <class E>
constexpr EnumSpan NamedSpanOf =
    Detail::FindNamed(Detail::PrettySpan<E, SpanOf(E()).m_first>(
                          std::make_integer_sequence<int, SpanOf(E()).m_last - SpanOf(E()).m_first + 1>()),
                      SpanOf(E()));

/// The size of an array whose indices are the values of an enumeration.
template <class E> constexpr size_t CountOf = size_t(NamedSpanOf<E>.m_last) + 1;

template <class E> const EnumNames& EnumNamesOf() {
  static constexpr EnumSpan span = SpanOf(E());
  static constexpr int bits = std::numeric_limits<std::underlying_type_t<E>>::digits;
  static const EnumNames names(
      Detail::PrettySpan<E, span.m_first>(std::make_integer_sequence<int, span.m_last - span.m_first + 1>()),
      span.m_first, Detail::PrettyBits<E>(std::make_integer_sequence<int, bits>()));
  return names;
}

/// `NameOf(Team::Home)` is "Home". Empty for a value without a name.
template <class E>
requires std::is_enum_v<E> std::string_view NameOf(E value) { return EnumNamesOf<E>().NameOf(int64_t(value)); }

/// Returns the value with that name, or nullopt.
template <class E> std::optional<E> FromName(std::string_view name) {
  const EnumNames::Entry* entry = EnumNamesOf<E>().Find(name);
  return entry ? std::optional(E(entry->m_value)) : std::nullopt;
}

}  // namespace Engine
