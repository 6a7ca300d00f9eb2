#include "client/netcode/messages/ControlInputMessageData.h"

#include "client/netcode/messages/SwipeMessageData.h"

namespace Zanter {
namespace {

constexpr CompressorFloat s_cameraOffset{-500, 500, 0.001f};

/// Without the tolerance of the vectors' own comparison.
template <class T> bool IsExactly(const T& a, const T& b) { return a == b; }
bool IsExactly(const Vec2& a, const Vec2& b) { return a.x == b.x && a.y == b.y; }
bool IsExactly(const Vec3& a, const Vec3& b) { return a.x == b.x && a.y == b.y && a.z == b.z; }

/// A bit that tells whether a field differs from that of the command before, and the field if it does.
template <class Packet, class T, class F> void SerializeChange(Packet& packet, T& field, const T& before, F serialize) {
  bool hasChanged = Packet::IsWriter && !IsExactly(field, before);
  packet.SerializeBool(hasChanged);
  if (hasChanged) {
    serialize(field);
  } else {
    field = before;
  }
}

template <class Packet>
void SerializeChanges(Packet& packet, ControlInputClass& command, const ControlInputClass& before) {
  const auto change = [&](auto field, auto serialize) {
    SerializeChange(packet, command.*field, before.*field, serialize);
  };
  const auto direction = [&](Vec3& v) { packet.SerializeVector3(v, MessageCompressors::Float_NormalizedVector); };
  const auto offset = [&](Vec3& v) { packet.SerializeVector3(v, s_cameraOffset); };
  const auto point = [&](Vec2& v) { packet.SerializeVector2(v, SwipeMessageData::SwipePadPointCompressor); };
  const auto flag = [&](bool& v) { packet.SerializeBool(v); };
  const auto number = [&](int32_t& v) { packet.SerializeInt(v); };
  const auto id = [&](uint32_t& v) { packet.SerializeUInt(v); };

  change(&ControlInputClass::m_AckknowledgedServerTick, number);
  change(&ControlInputClass::m_CameraForward, direction);
  change(&ControlInputClass::m_CameraUp, direction);
  change(&ControlInputClass::m_CameraOffset, offset);
  change(&ControlInputClass::m_CamTargetLocked, flag);
  change(&ControlInputClass::m_ButtonStateArray, number);
  change(&ControlInputClass::m_RawInput, point);
  change(&ControlInputClass::m_BillboardTargetNetworkID, id);
  change(&ControlInputClass::m_BillboardLockTargetNetworkID, id);
  change(&ControlInputClass::m_SwipeStartPoint, point);
  change(&ControlInputClass::m_SwipeEndPoint, point);
  change(&ControlInputClass::m_ModalFlipSwitch, flag);
}

}  // namespace

template <class Packet> void ControlInputMessageData::SerializeInternal(Packet& packet) {
  m_PingFromClient.SerializeInternal(packet);
  m_PongForServer.SerializeInternal(packet);

  ControlInputClass none;
  none.ResetAll();
  const ControlInputClass* before = &none;
  for (ControlInputClass& command : m_ControlInputs) {
    packet.SerializeInt(command.m_ClientTick);
    if (command.m_ClientTick == -1) {
      command.ResetAll();
    } else {
      SerializeChanges(packet, command, *before);
    }
    before = &command;
  }
}

template void ControlInputMessageData::SerializeInternal(ZanterPacketWriter&);
template void ControlInputMessageData::SerializeInternal(ZanterPacketReader&);

}  // namespace Zanter
