#pragma once
#include "shared/netcode/codec/ZanterPacket.h"

#include <random>

/// Takes the place of a packet reader, and fills the fields of a message with random values that can be transmitted.
class RandomPacket : public Zanter::ZanterPacket<RandomPacket> {
public:
  RandomPacket(uint32_t seed, const Zanter::CodecContext& context) : ZanterPacket(1, context), m_random(seed) {}
  static constexpr bool IsWriter = false;

  size_t BitsLeft() const { return 100; }

  void SerializeString(std::string& text) { text.assign(Next(20), char('a' + Next(26))); }
  void SerializeBytes(Zanter::Buffer& bytes) { bytes.assign(Next(20), uint8_t(Next(256))); }
  template <class T> void SerializeByte(T& value, int numBits = 8) {
    value = T(m_random() & (~uint32_t(0) >> (32 - numBits)));
  }
  void SerializeBool(bool& value) { value = Next(2); }
  void SerializeShort(int16_t& value) { value = int16_t(m_random()); }
  /// Most values are small.
  void SerializeInt(int32_t& value) { value = int32_t(m_random()) >> Next(31); }
  void SerializeInt(int32_t& value, const Zanter::CompressorInt& range) {
    value = range.Min() + int32_t(Next(uint32_t(range.Max() - range.Min()) + 1));
  }
  void SerializeUInt(uint32_t& value) { value = m_random() >> Next(32); }
  void SerializeCount(int32_t& count, int32_t max) { count = int32_t(Next(uint32_t(std::min(max, 8)) + 1)); }
  void SerializeCount(int32_t& count, const Zanter::CompressorInt& range) { SerializeInt(count, range); }
  template <class E> void SerializeEnum(E& value, E = {}) {
    int32_t number;
    SerializeInt(number, Zanter::MessageCompressors::RangeOf<E>());
    value = E(number);
  }
  template <class E> void SerializeEnumByte(E& value) { SerializeEnum(value); }

  void SerializeFloat(float& value) {
    if (Next(4) == 0) {
      value = float(int32_t(m_random()));
    } else {
      SerializeFloat(value, Zanter::MessageCompressors::DefaultFloatCompressor);
    }
  }
  void SerializeFloat(float& value, const Zanter::CompressorFloat& range) {
    const uint32_t code = m_random() & (~uint32_t(0) >> (32 - std::min(range.GetRequiredBits(), 20)));
    value = Next(3) ? range.Decompress(code) : 0;
  }
  template <class... T> void SerializeBools(T&... values) { (SerializeBool(values), ...); }
  template <class... T> void SerializeInts(const Zanter::CompressorInt& range, T&... values) {
    (SerializeInt(values, range), ...);
  }
  template <class... T> void SerializeFloats(const Zanter::CompressorFloat& range, T&... values) {
    (SerializeFloat(values, range), ...);
  }

private:
  uint32_t Next(uint32_t below) { return m_random() % below; }
  std::mt19937 m_random;
};
