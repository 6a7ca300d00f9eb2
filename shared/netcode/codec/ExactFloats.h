#pragma once
#include "engine/math/Vec2.h"
#include "engine/math/Vec3.h"
#include "shared/netcode/codec/MessageCompressors.h"

#include <array>
#include <cmath>
#include <span>

namespace Zanter {

/// A packet that reads and writes nothing, but collects pointers to a message's floats in the order in which they are
/// sent.
class FloatFields {
public:
  static constexpr bool IsWriter = true;

  void SerializeFloat(float& value) { m_fields[m_count++] = &value; }
  void SerializeFloat(float& value, const CompressorFloat&) { SerializeFloat(value); }
  void SerializeVector2(Vec2& value) { SerializeFloat(value.x), SerializeFloat(value.y); }
  void SerializeVector3(Vec3& value) { SerializeFloat(value.x), SerializeFloat(value.y), SerializeFloat(value.z); }
  void SerializeBool(bool) {}
  void SerializeByte(uint8_t) {}
  void SerializeUInt(uint32_t) {}
  void SerializeInt(int32_t) {}
  void SerializeInt(int32_t, const CompressorInt&) {}
  template <class... T> void SerializeInts(const CompressorInt&, const T&...) {}
  template <class E> void SerializeEnum(E, E = {}) {}

  std::span<float* const> All() const { return std::span(m_fields).first(m_count); }

private:
  std::array<float*, 16> m_fields{};
  size_t m_count = 0;
};

/// Replaces rounded floats of a received message by the receiver's exact values, where both are equal within the
/// precision. Floats are sent with two decimal places, and a clock that is off by half a hundredth would end its phase
/// a tick too early or too late.
template <class T> void TakeExactFloats(T& received, T predicted) {
  FloatFields rounded, exact;
  received.SerializeInternal(rounded);
  predicted.SerializeInternal(exact);
  for (size_t i = 0; i < rounded.All().size(); ++i) {
    float& value = *rounded.All()[i];
    if (std::abs(value - *exact.All()[i]) < MessageCompressors::DefaultPrecision) value = *exact.All()[i];
  }
}

}  // namespace Zanter
