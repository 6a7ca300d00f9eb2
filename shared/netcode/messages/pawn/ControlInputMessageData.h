#pragma once
#include "shared/netcode/messages/pawn/SwipeMessageData.h"
#include "shared/netcode/messages/session/PingMessageData.h"
#include "shared/netcode/ticks/ControlInputClass.h"

#include <array>

namespace Zanter {

/// The newest commands of a pawn, sent once a frame. At 60 frames a second, each command is sent ten times, so that a
/// lost packet has no effect. To save space, only the differences to the previous command are written.
///
/// An entry without a tick is empty, and is reset on both ends. The camera offset and the modal switch aren't reset,
/// and the next command in the list is compared with them. Therefore a receiver must keep one message object for each
/// sender, and read all messages into it.
struct ControlInputMessageData final : Message<ControlInputMessageData> {
  static constexpr int InputBufferSize = 10;
  static constexpr CompressorFloat CameraOffsetCompressor{-500, 500, 0.001f};

  std::array<ControlInputClass, InputBufferSize> m_ControlInputs;  // sorted from oldest to newest
  PingMessageData m_PingFromClient, m_PongForServer;

  template <class Packet> void SerializeInternal(Packet& packet) {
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

private:
  /// Writes one bit for each field, which says whether it has changed since the previous command, followed by the value
  /// if it has.
  template <class Packet>
  static void SerializeChanges(Packet& packet, ControlInputClass& command, const ControlInputClass& before) {
    const auto change = [&](auto field, auto serialize) {
      bool hasChanged = Packet::IsWriter && !IsExactly(command.*field, before.*field);
      packet.SerializeBool(hasChanged);
      if (hasChanged) {
        serialize(command.*field);
      } else {
        command.*field = before.*field;
      }
    };
    const auto direction = [&](Vec3& v) { packet.SerializeVector3(v, MessageCompressors::Float_NormalizedVector); };
    const auto offset = [&](Vec3& v) { packet.SerializeVector3(v, CameraOffsetCompressor); };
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

  // These compare exactly, whereas the operators of vectors have a tolerance.
  template <class T> static bool IsExactly(const T& a, const T& b) { return a == b; }
  static bool IsExactly(const Vec2& a, const Vec2& b) { return a.x == b.x && a.y == b.y; }
  static bool IsExactly(const Vec3& a, const Vec3& b) { return a.x == b.x && a.y == b.y && a.z == b.z; }
};

}  // namespace Zanter
