#pragma once
#include "engine/type/Enum.h"
#include "shared/netcode/codec/CompressorFloat.h"
#include "shared/netcode/codec/CompressorInt.h"

#include <type_traits>

namespace Zanter {
using namespace Engine;
using YrvoBandwidthOptimizer::Compression::CompressorFloat;
using YrvoBandwidthOptimizer::Compression::CompressorInt;

/// Compressors shared by many messages.
struct MessageCompressors {
  static constexpr CompressorFloat Float_NormalizedVector{-1, 1, 0.0001f};
  static constexpr CompressorFloat Float_Quaternion{-1, 1, 0.0001f};
  static constexpr CompressorFloat Float_Angle_Degrees{0, 360, 0.01f};
  static constexpr CompressorFloat Float_Signed_Angle_Degrees{-360, 360, 0.01f};
  static constexpr float DefaultPrecision = 0.01f;
  /// For numbers without a range of their own.
  static constexpr CompressorFloat DefaultFloatCompressor{-654, 655, DefaultPrecision};

  /// The range from an enumeration's smallest to its largest value. Adding a value may therefore change the wire
  /// format.
  template <class E> static consteval CompressorInt GetEnumCompressor() {
    static_assert(std::is_same_v<std::underlying_type_t<E>, int32_t>, "networked enums must have underlying type int");
    return RangeOf<E>();
  }
  template <class E> static consteval CompressorInt RangeOf() {
    return {Engine::NamedSpanOf<E>.m_first, Engine::NamedSpanOf<E>.m_last};
  }
};

}  // namespace Zanter
