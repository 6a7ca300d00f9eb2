#pragma once
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"

namespace Zanter::Server {

/// Stores the commands of one player from their arrival until the server simulates their tick.
class CommandQueue {
public:
  /// Commands that are more ticks ahead of the server than this are ignored.
  static constexpr int32_t MaxAhead = 120;
  /// The last command is repeated for this number of ticks. Then the client has probably crashed, and the pawn stops.
  static constexpr int32_t MaxRepetitions = 120;

  /// Stores the commands for ticks after `now`. A later copy of a command replaces the earlier one, because the newest
  /// command in a message may not have been complete.
  void Store(const ControlInputMessageData& message, int32_t now);
  /// Returns the command for a tick. If it is missing, repeats the last one, but without `Dodge`, because that button
  /// triggers a single dodge and isn't held.
  const ControlInputClass& Next(int32_t tick);

  /// The tick of the newest command in the latest message, or -1 before the first one. It can go back when the client
  /// corrects its clock.
  int32_t NewestTick() const { return m_newestTick; }
  /// The tick of the last command that was simulated, not counting repetitions. 0 before the first one.
  int32_t UsedTick() const { return std::max(m_current.m_ClientTick, 0); }
  /// The tick of the last snapshot that the client has applied.
  int32_t AcknowledgedServerTick() const { return m_acknowledgedServerTick; }

private:
  ControlInputClass& SlotOf(int32_t tick) { return m_commands[size_t(tick) % m_commands.size()]; }

  std::array<ControlInputClass, 128> m_commands;  // index: tick modulo size
  ControlInputClass m_current;
  int32_t m_newestTick = -1, m_acknowledgedServerTick = -1;
};

}  // namespace Zanter::Server
