#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// For messages without data, which consist only of their id.
struct EmptyMessageData final : Message<EmptyMessageData> {
  static EmptyMessageData& Instance() {
    static EmptyMessageData instance;
    return instance;
  }
  template <class Packet> void SerializeInternal(Packet&) {}
};

}  // namespace Zanter
