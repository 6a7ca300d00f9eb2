#pragma once
#include "shared/netcode/codec/ZanterPacket.h"

#include <cmath>

namespace Zanter {

/// Writes the fields of a message. Values outside a compressor's range are clamped to it.
class ZanterPacketWriter final : public ZanterPacket<ZanterPacketWriter> {
public:
  using ZanterPacket::ZanterPacket;
  static constexpr bool IsWriter = true;

  void SerializeString(const std::string& text) { WriteStringUTF8(text); }
  /// Writes the length, then the bytes.
  void SerializeBytes(const Buffer& bytes) {
    WriteInt(int32_t(bytes.size()));
    WriteBytes(bytes);
  }

  /// Writes the lowest bits of an integer or an enumeration.
  template <class T> void SerializeByte(const T& value, int numBits = 8) { Write(numBits, uint32_t(value)); }
  void SerializeBool(bool value) { WriteBool(value); }
  void SerializeShort(int16_t value) { Put(16, uint16_t(value)); }
  void SerializeInt(int32_t value) { WriteInt(value); }
  void SerializeInt(int32_t value, const CompressorInt& compressor) { SerializeInts(compressor, value); }
  void SerializeUInt(uint32_t value) { WriteUInt(value); }
  /// Writes the number of elements that follow.
  void SerializeCount(int32_t count, int32_t /*max*/) { WriteInt(count); }
  void SerializeCount(int32_t count, const CompressorInt& compressor) { SerializeInts(compressor, count); }
  /// `fallback` is the value that a reader uses in place of an unknown one.
  template <class E> void SerializeEnum(E value, E /*fallback*/ = {}) {
    static constexpr CompressorInt compressor = MessageCompressors::GetEnumCompressor<E>();
    SerializeInts(compressor, int32_t(value));
  }
  /// Writes the enumeration's value in 8 bits.
  template <class E> void SerializeEnumByte(E value) { WriteByte(uint8_t(value)); }

  /// Writes one bit if the value is near 0. Other values are quantized, or written exactly if they are outside the
  /// common range.
  void SerializeFloat(float value) {
    constexpr const CompressorFloat& common = MessageCompressors::DefaultFloatCompressor;
    if (!(value > common.Min() && value < common.Max())) [[unlikely]] {
      Put(2, 1);
      return WriteFloat(value);
    }
    const bool isNearZero = std::abs(value) < common.Epsilon();
    Put(isNearZero ? 1 : 2 + common.GetRequiredBits(), isNearZero ? 0 : uint64_t(common.Compress(value)) << 2 | 3);
  }
  void SerializeFloat(float value, const CompressorFloat& compressor) { SerializeFloats(compressor, value); }

  // These write adjacent fields of one type in a group, which is faster. The result is the same as with single writes.
  template <class... T> [[gnu::always_inline]] void SerializeBools(const T&... values) {
    BatchWriter batch(*this);
    (batch.Add(1, values), ...);
    batch.Finish();
  }
  template <class... T> [[gnu::always_inline]] void SerializeInts(const CompressorInt& compressor, const T&... values) {
    WriteValues(*this, compressor, values...);
  }
  template <class... T>
  [[gnu::always_inline]] void SerializeFloats(const CompressorFloat& compressor, const T&... values) {
    BatchWriter batch(*this);
    auto add = [&](float value) {
      if (std::abs(value) >= compressor.Epsilon()) {
        batch.Add(1 + compressor.GetRequiredBits(), uint64_t(compressor.Compress(value)) << 1 | 1);
      } else {
        batch.Add(1, 0);
      }
    };
    (add(values), ...);
    batch.Finish();
  }
};

}  // namespace Zanter
