#pragma once
#include "shared/netcode/codec/ZanterPacketReader.h"
#include "shared/netcode/codec/ZanterPacketWriter.h"

namespace Zanter {

/// What client and server send each other. A message travels as one frame of the transport, whose group id tells the
/// class (ZanterMessageGroupIds.h). Message objects are made once and used for every message of their class.
class ZanterMessageData {
public:
  virtual ~ZanterMessageData() = default;

  virtual void Serialize(ZanterPacketWriter& packet) = 0;
  virtual void Serialize(ZanterPacketReader& packet) = 0;

  /// Fills a frame. `packet` is where the message is put together.
  void Write(Buffer& frame, ZanterPacketWriter& packet);
  /// False when the frame holds no such message. The fields mean nothing then: drop it.
  [[nodiscard]] bool Read(Bytes frame, ZanterPacketReader& packet);
};

/// Makes a class a message. It lists its fields once, in the order in which they travel, for both directions:
///
///     struct GivePlayerControlMessageData : Message<GivePlayerControlMessageData> {
///       uint32_t m_networkID = 0;
///       bool m_EnableLocalPrediction = false;
///
///       template <class Packet> void SerializeInternal(Packet& packet) {
///         packet.SerializeUInt(m_networkID);
///         packet.SerializeBool(m_EnableLocalPrediction);
///       }
///     };
template <class T, class Base = ZanterMessageData> class Message : public Base {
public:
  void Serialize(ZanterPacketWriter& packet) override { static_cast<T*>(this)->SerializeInternal(packet); }
  void Serialize(ZanterPacketReader& packet) override { static_cast<T*>(this)->SerializeInternal(packet); }
};

/// The place of an asset in a table. One that lies beyond the table is read as -1, none, and the message goes on.
template <class Packet> void SerializePlace(Packet& packet, int32_t& place, const CompressorInt& table) {
  if constexpr (std::same_as<Packet, ZanterPacketReader>) {
    const uint32_t code = packet.Read(table.GetRequiredBits());
    place = table.IsCode(code) ? table.Decompress(code) : -1;
  } else {
    packet.SerializeInt(place, table);
  }
}

}  // namespace Zanter
