#pragma once
#include "client/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// For messages whose id says everything.
struct EmptyMessageData final : Message<EmptyMessageData> {
  template <class Packet> void SerializeInternal(Packet&) {}
};

}  // namespace Zanter
