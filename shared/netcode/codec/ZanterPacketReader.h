#pragma once
#include "shared/netcode/codec/ZanterPacket.h"

#include <cmath>

namespace Zanter {

/// Reads the fields of a message received from the network. Lengths and counts are checked against the remaining data
/// before any memory is allocated or filled. If the data is too short, or a length or count is impossible, `HasOverrun`
/// stays true and the message must be dropped.
class ZanterPacketReader final : public ZanterPacket<ZanterPacketReader> {
public:
  using ZanterPacket::ZanterPacket;
  static constexpr bool IsWriter = false;

  void SerializeString(std::string& text) { ReadString(text); }
  void SerializeBytes(Buffer& bytes) {
    const int32_t length = ReadInt();
    if (length < 0 || size_t(length) > BitsLeft() / 8) return SetOverrun();
    bytes.resize(size_t(length));
    ReadBytes(bytes);
  }

  template <class T> void SerializeByte(T& value, int numBits = 8) { value = T(Read(numBits)); }
  void SerializeBool(bool& value) { value = ReadBool(); }
  void SerializeShort(int16_t& value) { value = int16_t(Take(16)); }
  void SerializeInt(int32_t& value) { value = ReadInt(); }
  void SerializeInt(int32_t& value, const CompressorInt& compressor) { SerializeInts(compressor, value); }
  void SerializeUInt(uint32_t& value) { value = ReadUInt(); }
  /// Sets `count` to 0 and the overrun flag if the remaining data can't contain that many elements. Each takes at least
  /// one bit.
  void SerializeCount(int32_t& count, int32_t max) { CheckCount(count = ReadInt(), max); }
  void SerializeCount(int32_t& count, const CompressorInt& compressor) {
    SerializeInts(compressor, count);
    CheckCount(count, compressor.Max());
  }
  /// Reads only valid values of the enumeration. An unknown value is logged, and the field keeps its old value or gets
  /// the fallback.
  template <class E> void SerializeEnum(E& value) { SerializeEnum(value, value); }
  template <class E> void SerializeEnum(E& value, E fallback) {
    constexpr CompressorInt range = MessageCompressors::GetEnumCompressor<E>();
    value = Known<E>(range, range.Decompress(Read(range.GetRequiredBits())), fallback);
  }
  template <class E> void SerializeEnumByte(E& value) {
    value = Known<E>(MessageCompressors::RangeOf<E>(), ReadByte(), value);
  }

  /// Reads a finite number. Infinity and NaN become 0.
  void SerializeFloat(float& value) {
    constexpr const CompressorFloat& common = MessageCompressors::DefaultFloatCompressor;
    value = 0;
    if (!ReadBool()) return;
    if (ReadBool()) [[likely]] {
      value = common.Decompress(Read(common.GetRequiredBits()));
    } else if (const float exact = ReadFloat(); std::isfinite(exact)) {
      value = exact;
    }
  }
  void SerializeFloat(float& value, const CompressorFloat& compressor) { SerializeFloats(compressor, value); }

  template <class... T> [[gnu::always_inline]] void SerializeBools(T&... values) {
    static_assert(sizeof...(values) <= 7);
    const uint64_t bytes = Take(sizeof...(values)) * 0x0002040810204081 & 0x0101010101010101;  // one for each bit
    bool flags[8];
    std::memcpy(flags, &bytes, 8);
    const bool* next = flags;
    ((values = *next++), ...);
  }
  /// Sets the overrun flag if a value is outside the compressor's range.
  template <class... T> [[gnu::always_inline]] void SerializeInts(const CompressorInt& compressor, T&... values) {
    if (!ReadValues(*this, compressor, values...)) [[unlikely]]
      SetOverrun();
  }
  template <class... T> [[gnu::always_inline]] void SerializeFloats(const CompressorFloat& compressor, T&... values) {
    const int numBits = compressor.GetRequiredBits();
    if (size_t(1 + numBits) * sizeof...(values) > BitsLeft()) [[unlikely]]
      return void(((values = ReadBool() ? compressor.Decompress(Read(numBits)) : 0), ...));
    BatchReader batch(*this);
    ((values = batch.Next(1) ? compressor.Decompress(batch.Next(numBits)) : 0), ...);
    batch.Finish();
  }

private:
  void CheckCount(int32_t& count, int32_t max) {
    if (count >= 0 && count <= max && size_t(count) <= BitsLeft()) return;
    count = 0;
    SetOverrun();
  }
  template <class E> static E Known(const CompressorInt& range, int32_t number, E fallback) {
    if (number >= range.Min() && number <= range.Max()) [[likely]]
      return E(number);
    LogUnknown(TypeName<E>(), number);
    return fallback;
  }
  static void LogUnknown(std::string_view enumeration, int32_t value);
};

}  // namespace Zanter
