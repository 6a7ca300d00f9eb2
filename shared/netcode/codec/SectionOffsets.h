#pragma once
#include "base/logging/Logs.h"
#include "shared/netcode/codec/ZanterMessageData.h"

#include <array>

namespace Zanter {

/// Helps to find where the formats of client and server differ. If debug data is enabled, a snapshot begins with the
/// positions of its sections. A reader that begins a section at another position logs this and continues at the right
/// one.
template <int N> struct SectionOffsets {
  std::array<int32_t, N> m_Offsets{};  // in bits, relative to the position at Begin

  /// Sets the position that the offsets are relative to.
  template <class Packet> void Begin(Packet& packet) { m_begin = Position(packet); }

  /// Returns whether a reader is about to begin the section at the wrong position.
  template <class Packet> bool IsMisaligned(const Packet& packet, int index) const {
    return !Packet::IsWriter && packet.m_Context.m_DebugData &&
           int64_t(m_begin) + m_Offsets[size_t(index)] != Position(packet);
  }
  /// Example: "[0][112][304]"
  std::string ToString() const {
    std::string text;
    for (const int32_t offset : m_Offsets) text += Format("[{0}]", offset);
    return text;
  }

  /// Begins a section. `format` is the log message; its arguments are the tick, the section, the expected and the
  /// current position.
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
