#pragma once
#include "shared/netcode/codec/ZanterPacketReader.h"
#include "shared/netcode/codec/ZanterPacketWriter.h"

namespace Zanter {

/// Base class of the messages between client and server. A message is sent as one frame of the transport, and the
/// frame's group id identifies the class (ZanterMessageGroupIds.h). Message objects are created once and reused for
/// every message of their class.
class ZanterMessageData {
public:
  virtual ~ZanterMessageData() = default;

  virtual void Serialize(ZanterPacketWriter& packet) = 0;
  virtual void Serialize(ZanterPacketReader& packet) = 0;

  /// Writes the message into `frame`. `packet` is a buffer used for encoding.
  void Write(Buffer& frame, ZanterPacketWriter& packet);
  /// Returns false if the frame doesn't contain a valid message of this class. The fields are undefined then, and the
  /// message must be dropped.
  [[nodiscard]] bool Read(Bytes frame, ZanterPacketReader& packet);
};

/// Base class for concrete messages. A message lists its fields once, in the order in which they are sent, for reading
/// and writing:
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

/// Serializes the index of an asset in a table. An index beyond the table is read as -1 (no asset), and reading
/// continues.
template <class Packet> void SerializeTableIndex(Packet& packet, int32_t& index, const CompressorInt& table) {
  if constexpr (std::same_as<Packet, ZanterPacketReader>) {
    const uint32_t code = packet.Read(table.GetRequiredBits());
    index = table.IsCode(code) ? table.Decompress(code) : -1;
  } else {
    packet.SerializeInt(index, table);
  }
}

}  // namespace Zanter
