#pragma once
#include "client/netcode/CompressorFloat.h"
#include "client/netcode/CompressorInt.h"
#include "engine/type/Enum.h"
#include "engine/type/SpelledList.h"

#include <type_traits>

namespace Zanter {
using namespace Engine;
using YrvoBandwidthOptimizer::Compression::CompressorFloat;
using YrvoBandwidthOptimizer::Compression::CompressorInt;

/// The compressors that many messages share.
struct MessageCompressors {
  static constexpr CompressorFloat Float_NormalizedVector{-1, 1, 0.0001f};
  static constexpr CompressorFloat Float_Quaternion{-1, 1, 0.0001f};
  static constexpr CompressorFloat Float_Angle_Degrees{0, 360, 0.01f};
  static constexpr CompressorFloat Float_Signed_Angle_Degrees{-360, 360, 0.01f};
  /// For every number that has no range of its own.
  static constexpr CompressorFloat DefaultFloatCompressor{-654, 655, 0.01f};

  /// From the smallest to the largest value of an enumeration: a new value may change what the wire looks like.
  template <class E> static consteval CompressorInt GetEnumCompressor() {
    static_assert(std::is_same_v<std::underlying_type_t<E>, int32_t>, "networked enums must have underlying type int");
    return RangeOf<E>();
  }
  template <class E> static consteval CompressorInt RangeOf() {
    using Engine::SpanOf;  // beside those of this namespace
    constexpr EnumSpan span = SpanOf(E());
    constexpr int count = span.m_last - span.m_first + 1;
    int value = span.m_first, smallest = span.m_last, largest = span.m_first;
    Engine::Detail::EachSpelled(Engine::Detail::SpelledSpan<E, span.m_first>(std::make_integer_sequence<int, count>()),
                                "V = ", [&](std::string_view name) {
                                  const bool isNamed = name.find(')') == name.npos;  // others are spelled as a cast
                                  if (isNamed) smallest = std::min(smallest, value);
                                  if (isNamed) largest = value;
                                  ++value;
                                });
    return {smallest, largest};
  }
};

}  // namespace Zanter
