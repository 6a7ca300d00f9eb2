#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// For requests that have a single value.
class GenericMessageParam : public ZanterMessageData {};

struct GenericMessageParamI final : Message<GenericMessageParamI, GenericMessageParam> {
  int32_t m_Integer = 0;

  explicit GenericMessageParamI(int32_t integer = 0) : m_Integer(integer) {}
  void Set(int32_t i) { m_Integer = i; }
  void Reset() { m_Integer = 0; }

  template <class Packet> void SerializeInternal(Packet& packet) { packet.SerializeInt(m_Integer); }
};

}  // namespace Zanter
