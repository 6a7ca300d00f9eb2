#pragma once
#include "engine/type/Enum.h"
#include "shared/netcode/codec/CompressorFloat.h"
#include "shared/netcode/codec/CompressorInt.h"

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
  static constexpr float DefaultPrecision = 0.01f;
  /// For every number that has no range of its own.
  static constexpr CompressorFloat DefaultFloatCompressor{-654, 655, DefaultPrecision};

  /// From the smallest to the largest value of an enumeration: a new value may change what the wire looks like.
  template <class E> static consteval CompressorInt GetEnumCompressor() {
    static_assert(std::is_same_v<std::underlying_type_t<E>, int32_t>, "networked enums must have underlying type int");
    return RangeOf<E>();
  }
  template <class E> static consteval CompressorInt RangeOf() {
    return {Engine::NamedSpanOf<E>.m_first, Engine::NamedSpanOf<E>.m_last};
  }
};

}  // namespace Zanter
