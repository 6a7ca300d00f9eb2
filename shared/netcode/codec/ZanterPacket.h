#pragma once
#include "base/core/TypeSafeID.h"
#include "engine/math/Quat.h"
#include "engine/math/Vec2.h"
#include "shared/netcode/codec/BitPacker.h"
#include "shared/netcode/codec/CodecContext.h"
#include "shared/netcode/codec/CompressorExtensions.h"

namespace Zanter {
using namespace YrvoBandwidthOptimizer::BitPacking;
using namespace YrvoBandwidthOptimizer::Compression;

class INetworkedState;

/// Base class of the reader and the writer of messages. Both have the same functions, which take a field by reference
/// and either write it or read into it. So a message lists its fields once, in a template for both.
template <class Self> class ZanterPacket : public BitPacker {
public:
  /// `capacity` is the initial size in chunks of 32 bits. The packet grows when needed.
  explicit ZanterPacket(int capacity, CodecContext context = {}) : BitPacker(capacity), m_Context(std::move(context)) {}

  CodecContext m_Context;

  void SerializeVector2(Vec2& value) {
    This().SerializeFloat(value.x);
    This().SerializeFloat(value.y);
  }
  void SerializeVector2(Vec2& value, const CompressorFloat& compressor) {
    This().SerializeFloats(compressor, value.x, value.y);
  }
  void SerializeVector3(Vec3& value) {
    This().SerializeFloat(value.x);
    This().SerializeFloat(value.y);
    This().SerializeFloat(value.z);
  }
  void SerializeVector3(Vec3& value, const CompressorFloat& compressor) {
    This().SerializeFloats(compressor, value.x, value.y, value.z);
  }
  /// Quantizes the position to the playable space, if the arena defines one.
  void SerializePosition(Vec3& value) {
    const PositionRanges& ranges = m_Context.m_Positions;
    if (!ranges.Float_Position_X) return SerializeVector3(value);
    This().SerializeFloat(value.x, *ranges.Float_Position_X);
    This().SerializeFloat(value.y, *ranges.Float_Position_Y);
    This().SerializeFloat(value.z, *ranges.Float_Position_Z);
  }
  void SerializeQuaternion(Quat& value) {
    This().SerializeFloats(MessageCompressors::Float_Quaternion, value.x, value.y, value.z, value.w);
  }

  void SerializeListInt(std::vector<int32_t>& list) {
    SerializeList(list, [this](int32_t& element) { This().SerializeInt(element); });
  }
  void SerializeListNetworkIDs(std::vector<TypeSafeID<INetworkedState>>& list) {
    SerializeList(list, [this](TypeSafeID<INetworkedState>& element) { element.Serialize(This()); });
  }

private:
  static constexpr int32_t MaxListLength = 255;

  Self& This() { return static_cast<Self&>(*this); }
  template <class T, class F> void SerializeList(std::vector<T>& list, F serialize) {
    auto count = int32_t(list.size());
    This().SerializeCount(count, MaxListLength);
    list.resize(size_t(count));
    for (T& element : list) serialize(element);
  }
};

}  // namespace Zanter
