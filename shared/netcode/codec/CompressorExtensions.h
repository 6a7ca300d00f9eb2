#pragma once
#include "shared/netcode/codec/BitPacker.h"
#include "shared/netcode/codec/CompressorFloat.h"
#include "shared/netcode/codec/CompressorInt.h"

#include <concepts>

namespace YrvoBandwidthOptimizer::Compression {
using BitPacking::BitPacker;

/// Collects adjacent fields and writes them to the stream in groups of up to 64 bits, which is faster. The result is
/// the same as with single writes.
class BatchWriter {
public:
  explicit BatchWriter(BitPacker& packer) : m_packer(packer) {}

  [[gnu::always_inline]] void Add(int numBits, uint64_t value) {
    if (m_count + numBits > 64) {
      Finish();
      m_bits = 0;
      m_count = 0;
    }
    m_bits |= value << m_count;
    m_count += numBits;
  }
  [[gnu::always_inline]] void Finish() { m_packer.Put(m_count, m_bits); }

private:
  BitPacker& m_packer;
  uint64_t m_bits = 0;
  int m_count = 0;
};

/// Reads adjacent fields in groups. The stream must contain all the bits that are read.
class BatchReader {
public:
  explicit BatchReader(BitPacker& packer) : m_packer(packer), m_window(packer.Window()) {}

  /// Reads up to 32 bits.
  [[gnu::always_inline]] uint32_t Next(int numBits) {
    if (m_count + numBits > 57) {
      Finish();
      m_window = m_packer.Window();
      m_count = 0;
    }
    const auto value = uint32_t(m_window & BitPacker::MaskOf(numBits));
    m_window >>= numBits;
    m_count += numBits;
    return value;
  }
  [[gnu::always_inline]] void Finish() { m_packer.Advance(m_count); }

private:
  BitPacker& m_packer;
  uint64_t m_window;
  int m_count = 0;
};

/// Writes only the compressed values, without a length or flags.
template <class Compressor, class... T>
[[gnu::always_inline]] inline void WriteValues(BitPacker& packer, const Compressor& compressor, const T&... values) {
  BatchWriter batch(packer);
  (batch.Add(compressor.GetRequiredBits(), compressor.Compress(values)), ...);
  batch.Finish();
}

/// Returns false if a value is outside the compressor's range.
template <class Compressor, class... T>
[[gnu::always_inline]] inline bool ReadValues(BitPacker& packer, const Compressor& compressor, T&... values) {
  const int numBits = compressor.GetRequiredBits();
  if (size_t(numBits) * sizeof...(values) > packer.BitsLeft()) [[unlikely]] {
    packer.SetOverrun();
    ((values = compressor.Decompress(0)), ...);
    return true;
  }
  BatchReader batch(packer);
  bool areInRange = true;
  auto next = [&]() __attribute__((always_inline)) {
    const uint32_t code = batch.Next(numBits);
    if constexpr (std::same_as<Compressor, CompressorInt>) areInRange &= compressor.IsCode(code);
    return compressor.Decompress(code);
  };
  ((values = next()), ...);
  batch.Finish();
  return areInRange;
}

// Functions for single values
inline void WriteInt(BitPacker& packer, int32_t value, const CompressorInt& compressor) {
  WriteValues(packer, compressor, value);
  packer.IncreaseOriginalSize(4);
}
inline int32_t ReadInt(BitPacker& packer, const CompressorInt& compressor) {
  return compressor.Decompress(packer.Read(compressor.GetRequiredBits()));
}
inline int32_t PeekInt(const BitPacker& packer, const CompressorInt& compressor) {
  return compressor.Decompress(packer.Peek(compressor.GetRequiredBits()));
}
inline void WriteFloat(BitPacker& packer, float value, const CompressorFloat& compressor) {
  WriteValues(packer, compressor, value);
  packer.IncreaseOriginalSize(4);
}
inline float ReadFloat(BitPacker& packer, const CompressorFloat& compressor) {
  return compressor.Decompress(packer.Read(compressor.GetRequiredBits()));
}
inline float PeekFloat(const BitPacker& packer, const CompressorFloat& compressor) {
  return compressor.Decompress(packer.Peek(compressor.GetRequiredBits()));
}

}  // namespace YrvoBandwidthOptimizer::Compression
