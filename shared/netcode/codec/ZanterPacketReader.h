#pragma once
#include "shared/netcode/codec/ZanterPacket.h"

#include <cmath>

namespace Zanter {

/// Reads the fields of a message that comes from outside. Lengths and counts are checked against what is left before
/// anything is made or filled. When the data ends too soon or can't be true, `HasOverrun` stays set, and the message
/// must be dropped.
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
  /// 0 when there can't be so many: each takes a bit at least.
  void SerializeCount(int32_t& count, int32_t most) { CheckCount(count = ReadInt(), most); }
  void SerializeCount(int32_t& count, const CompressorInt& compressor) {
    SerializeInts(compressor, count);
    CheckCount(count, compressor.Max());
  }
  /// Gives only values of the enumeration. An unknown one is logged and leaves the field as it was.
  template <class E> void SerializeEnum(E& value) { SerializeEnum(value, value); }
  template <class E> void SerializeEnum(E& value, E otherwise) {
    constexpr CompressorInt range = MessageCompressors::GetEnumCompressor<E>();
    value = Known<E>(range, range.Decompress(Read(range.GetRequiredBits())), otherwise);
  }
  template <class E> void SerializeEnumByte(E& value) {
    value = Known<E>(MessageCompressors::RangeOf<E>(), ReadByte(), value);
  }

  /// Never infinite, and always a number.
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
  /// A code that stands for no value of the range can't be true.
  template <class... T> [[gnu::always_inline]] void SerializeInts(const CompressorInt& compressor, T&... values) {
    if (!ReadValues(*this, compressor, values...)) [[unlikely]]
      SetOverrun();
  }
  template <class... T> [[gnu::always_inline]] void SerializeFloats(const CompressorFloat& compressor, T&... values) {
    const int numBits = compressor.GetRequiredBits();
    if (size_t(1 + numBits) * sizeof...(values) > BitsLeft()) [[unlikely]]
      return void(((values = ReadBool() ? compressor.Decompress(Read(numBits)) : 0), ...));
    JointRead joint(*this);
    ((values = joint.Next(1) ? compressor.Decompress(joint.Next(numBits)) : 0), ...);
    joint.Finish();
  }

private:
  void CheckCount(int32_t& count, int32_t most) {
    if (count >= 0 && count <= most && size_t(count) <= BitsLeft()) return;
    count = 0;
    SetOverrun();
  }
  template <class E> static E Known(const CompressorInt& range, int32_t number, E otherwise) {
    if (number >= range.Min() && number <= range.Max()) [[likely]]
      return E(number);
    LogUnknown(TypeName<E>(), number);
    return otherwise;
  }
  static void LogUnknown(std::string_view enumeration, int32_t value);
};

}  // namespace Zanter
