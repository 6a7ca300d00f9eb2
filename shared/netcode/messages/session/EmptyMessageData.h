#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// For messages whose id says everything.
struct EmptyMessageData final : Message<EmptyMessageData> {
  static EmptyMessageData& Instance() {
    static EmptyMessageData instance;
    return instance;
  }
  template <class Packet> void SerializeInternal(Packet&) {}
};

}  // namespace Zanter
