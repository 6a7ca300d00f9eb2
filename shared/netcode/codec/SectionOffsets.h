#pragma once
#include "base/logging/Logs.h"
#include "shared/netcode/codec/ZanterMessageData.h"

#include <array>

namespace Zanter {

/// Finds out where two ends have stopped to understand each other. With debug data on, a snapshot begins with the
/// places of its sections; a reader that enters one elsewhere logs it and goes on at the right place.
template <int N> struct SectionOffsets {
  std::array<int32_t, N> m_Offsets{};  // in bits, from where the sections are counted

  /// They are counted from here.
  template <class Packet> void Begin(Packet& packet) { m_begin = Position(packet); }

  /// A reader is about to enter that section at the wrong place.
  template <class Packet> bool IsAstray(const Packet& packet, int index) const {
    return !Packet::IsWriter && packet.m_Context.m_DebugData &&
           int64_t(m_begin) + m_Offsets[size_t(index)] != Position(packet);
  }
  /// "[0][112][304]"
  std::string ToString() const {
    std::string text;
    for (const int32_t offset : m_Offsets) text += Format("[{0}]", offset);
    return text;
  }

  /// `format` is filled with the tick, the section, the expected and the current position.
  template <class Packet>
  void Enter(Packet& packet, int index, std::string_view section, std::string_view format, int32_t serverTick) {
    if (!packet.m_Context.m_DebugData) return;
    int32_t& offset = m_Offsets[size_t(index)];
    if constexpr (Packet::IsWriter) {
      offset = packet.WritePos() - m_begin;
    } else if (const int64_t expected = int64_t(m_begin) + offset; expected != packet.ReadPos()) {
      Logs::LogError(Logs::Cat::NETWORK, format, serverTick, section, expected, packet.ReadPos());
      packet.SetReadPos(expected);
    }
  }

  template <class Packet> void SerializeInternal(Packet& packet) {
    for (int32_t& offset : m_Offsets) packet.SerializeInt(offset);
  }

private:
  template <class Packet> static int Position(const Packet& packet) {
    return Packet::IsWriter ? packet.WritePos() : packet.ReadPos();
  }

  int m_begin = 0;
};

}  // namespace Zanter
