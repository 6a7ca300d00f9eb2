#pragma once
#include <type_traits>

namespace Zanter {

/// An enumeration whose values are single bits, so that one variable can hold a set of them. An enumeration gets the
/// bit operators by declaring this function next to it:
///
///     constexpr bool EnableBitOperators(AbilityTags) { return true; }
template <class E>
concept Flags = std::is_enum_v<E> && requires {
  EnableBitOperators(E());
};

template <Flags E> constexpr auto Bits(E flags) { return std::underlying_type_t<E>(flags); }

template <Flags E> constexpr E operator|(E a, E b) { return E(Bits(a) | Bits(b)); }
template <Flags E> constexpr E operator&(E a, E b) { return E(Bits(a) & Bits(b)); }
template <Flags E> constexpr E operator~(E a) { return E(~Bits(a)); }
template <Flags E> constexpr E& operator|=(E& a, E b) { return a = a | b; }
template <Flags E> constexpr E& operator&=(E& a, E b) { return a = a & b; }

template <Flags E> constexpr bool HasAny(E flags, E wanted) { return Bits(flags & wanted) != 0; }
template <Flags E> constexpr bool HasAll(E flags, E wanted) { return (flags & wanted) == wanted; }

}  // namespace Zanter
