#pragma once
#include <bit>
#include <cmath>
#include <cstdint>
#ifdef __SSE__
#include <xmmintrin.h>
#endif

namespace YrvoBandwidthOptimizer::Compression {

struct CompressorFloatConfig {
  float minValue = 0, maxValue = 0, precision = 1;
};

/// Compresses a number with a known range and limited precision. It is sent as the number of steps above the range's
/// minimum. Client and server create their compressors from the same limits and calculate in 32 bits, so their results
/// are identical.
class CompressorFloat {
public:
  constexpr CompressorFloat(float minValue, float maxValue, float precision)
      : m_MinValue(minValue),
        m_MaxValue(maxValue),
        m_Precision(precision),
        m_InvPrecision(1 / precision),
        m_MaxCode(StepsIn((maxValue - minValue) * m_InvPrecision + 0.5f)),
        m_RequiredBits(m_MaxCode ? int(std::bit_width(m_MaxCode)) : 1) {}

  constexpr explicit CompressorFloat(const CompressorFloatConfig& config)
      : CompressorFloat(config.minValue, config.maxValue, config.precision) {}

  constexpr int GetRequiredBits() const { return m_RequiredBits; }
  constexpr float Epsilon() const { return m_Precision; }
  constexpr float Min() const { return m_MinValue; }
  constexpr float Max() const { return m_MaxValue; }

  /// Rounds to the nearest step. Values outside the range are clamped; the first one for each range is logged.
  uint32_t Compress(float value) const {
    const auto code = uint32_t(Truncate((value - m_MinValue) * m_InvPrecision + 0.5f));
    if (code <= m_MaxCode) [[likely]]
      return code;
    LogClamping(value);
    return value > m_MinValue ? m_MaxCode : 0;
  }
  /// The result never exceeds the range's maximum, whatever the code.
  float Decompress(uint32_t data) const {
    const float value = m_Precision * float(int32_t(data)) + m_MinValue;
    return m_MaxValue < value ? m_MaxValue : value;
  }

private:
  /// Number of steps of a range. Invalid ranges, which content files may contain, have 0 steps or the maximum number.
  static constexpr uint32_t StepsIn(float steps) {
    return steps >= 0x1p31f ? 0x7FFFFFFF : steps > 0 ? uint32_t(steps) : 0;
  }
  /// Returns a negative number for NaN and for values that don't fit into an int.
  static int32_t Truncate(float value) {
#ifdef __SSE__
    return _mm_cvttss_si32(_mm_set_ss(value));
#else
    return std::abs(value) < 0x1p31f ? int32_t(value) : -1;
#endif
  }

#ifdef RETAIL
  constexpr void LogClamping(float) const {}
#else
  [[gnu::cold]] void LogClamping(float value) const;
#endif

  float m_MinValue, m_MaxValue, m_Precision, m_InvPrecision;
  uint32_t m_MaxCode;
  int32_t m_RequiredBits;
};

}  // namespace YrvoBandwidthOptimizer::Compression
