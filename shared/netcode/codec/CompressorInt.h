#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>

namespace YrvoBandwidthOptimizer::Compression {

struct CompressorIntConfig {
  int32_t minValue = 0, maxValue = 0;
};

/// Compresses an integer with a known range. It is sent as its distance from the range's minimum, in as few bits as the
/// range needs. Client and server create their compressors from the same limits.
class CompressorInt {
public:
  constexpr CompressorInt(int32_t minValue, int32_t maxValue)
      : m_MinValue(minValue),
        m_Range(maxValue < minValue ? 0 : uint32_t(maxValue) - uint32_t(minValue)),
        m_RequiredBits(maxValue < minValue ? 0 : std::max(1, int(std::bit_width(m_Range)))) {}

  constexpr explicit CompressorInt(const CompressorIntConfig& config)
      : CompressorInt(config.minValue, config.maxValue) {}

  constexpr int GetRequiredBits() const { return m_RequiredBits; }
  constexpr int32_t Min() const { return m_MinValue; }
  constexpr int32_t Max() const { return int32_t(uint32_t(m_MinValue) + m_Range); }

  /// Values outside the range are clamped; the first one for each range is logged.
  constexpr uint32_t Compress(int32_t value) const {
    const uint32_t code = uint32_t(value) - uint32_t(m_MinValue);
    if (code <= m_Range) [[likely]]
      return code;
    LogClamping(value);
    return value < m_MinValue ? 0 : m_Range;
  }
  /// Returns whether the code is a value of the range. The bits may have room for more codes than the range has values.
  constexpr bool IsCode(uint32_t data) const { return data <= m_Range; }
  constexpr int32_t Decompress(uint32_t data) const { return int32_t(uint32_t(m_MinValue) + data); }

private:
#ifdef RETAIL
  constexpr void LogClamping(int32_t) const {}
#else
  [[gnu::cold]] void LogClamping(int32_t value) const;
#endif

  int32_t m_MinValue;
  uint32_t m_Range;
  int32_t m_RequiredBits;
};

}  // namespace YrvoBandwidthOptimizer::Compression
