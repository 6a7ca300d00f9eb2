#pragma once
#include "client/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// A request that needs no more than a number.
struct GenericMessageParamI final : Message<GenericMessageParamI> {
  int32_t m_Integer = 0;

  explicit GenericMessageParamI(int32_t integer = 0) : m_Integer(integer) {}
  void Reset() { m_Integer = 0; }

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeInt(m_Integer); }
};

}  // namespace Zanter
