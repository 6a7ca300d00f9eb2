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

/// What the wire keeps of a number that lies in a known range and needn't be exact: how many steps it lies above the
/// smallest one. Both ends make theirs from the same limits and calculate in 32 bits, so they agree to the last one.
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

  /// The nearest step. What lies outside is cut to the range, and the first time of each range is logged.
  uint32_t Compress(float value) const {
    const auto code = uint32_t(Truncate((value - m_MinValue) * m_InvPrecision + 0.5f));
    if (code <= m_MaxCode) [[likely]]
      return code;
    LogClamping(value);
    return value > m_MinValue ? m_MaxCode : 0;
  }
  /// Always in the range, whatever the code.
  float Decompress(uint32_t data) const {
    const float value = m_Precision * float(int32_t(data)) + m_MinValue;
    return m_MaxValue < value ? m_MaxValue : value;
  }

private:
  /// Ranges that make no sense, which content may hold, have none or the most that there can be.
  static constexpr uint32_t StepsIn(float steps) {
    return steps >= 0x1p31f ? 0x7FFFFFFF : steps > 0 ? uint32_t(steps) : 0;
  }
  /// What no int can hold, numbers or not, becomes a negative one.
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
