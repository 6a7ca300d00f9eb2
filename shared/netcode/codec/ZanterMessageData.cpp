#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

void ZanterMessageData::Write(Buffer& frame, ZanterPacketWriter& packet) {
  packet.Clear();
  Serialize(packet);
  const int room = packet.RequiredSizeForNonAllocPacking();
  if (frame.size() < size_t(room)) frame.resize(size_t(room));
  frame.resize(size_t(packet.PackNonAlloc(frame)));
}

bool ZanterMessageData::Read(Bytes frame, ZanterPacketReader& packet) {
  packet.Unpack(frame);
  if (!packet.HasOverrun()) Serialize(packet);
  return !packet.HasOverrun();
}

}  // namespace Zanter
