#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>

namespace YrvoBandwidthOptimizer::Utils {

struct BitUtils {
  /// Positions count from 1. Returns 0 if no bit is set.
  static constexpr int FindHighestBitPosition(uint8_t data) { return int(std::bit_width(data)); }
  /// Rounds down. Returns 0 for 0.
  static constexpr int Log2Fast(uint32_t v) { return v ? int(std::bit_width(v)) - 1 : 0; }
  static constexpr int Log2(uint32_t x) { return Log2Fast(x); }
  static void Clear(std::string& builder) { builder.clear(); }
};

/// Converts numbers to and from the first bytes of a span, lowest byte first.
class BitConvertHelper {
  template <class T> static void To(T value, std::span<uint8_t> bytes) {
    std::memcpy(bytes.first(sizeof(T)).data(), &value, sizeof(T));
  }
  template <class T> static T From(std::span<const uint8_t> bytes) {
    T value;
    std::memcpy(&value, bytes.first(sizeof(T)).data(), sizeof(T));
    return value;
  }

public:
  static void IntToBytes(int32_t value, std::span<uint8_t> bytes) { To(value, bytes); }
  static void FloatToBytes(float value, std::span<uint8_t> bytes) { To(value, bytes); }
  static void DoubleToBytes(double value, std::span<uint8_t> bytes) { To(value, bytes); }
  static void ULongToBytes(uint64_t value, std::span<uint8_t> bytes) { To(value, bytes); }
  static int32_t IntFromBytes(std::span<const uint8_t> bytes) { return From<int32_t>(bytes); }
  static float FloatFromBytes(std::span<const uint8_t> bytes) { return From<float>(bytes); }
  static double DoubleFromBytes(std::span<const uint8_t> bytes) { return From<double>(bytes); }
  static uint64_t ULongFromBytes(std::span<const uint8_t> bytes) { return From<uint64_t>(bytes); }
};

}  // namespace YrvoBandwidthOptimizer::Utils
