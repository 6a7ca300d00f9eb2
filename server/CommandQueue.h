#pragma once
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"

namespace Zanter::Server {

/// The commands of one player, from their arrival until their tick is played.
class CommandQueue {
public:
  /// How far ahead of the server a client may be, in ticks.
  static constexpr int32_t MostAhead = 120;

  /// Keeps what is for a tick after `now`. A later copy replaces an earlier one, as the newest command of a message was
  /// still being built.
  void Take(const ControlInputMessageData& message, int32_t now);
  /// The command of a tick. Without one the player goes on with the last: but `Dodge` stands for a press, not for a
  /// button that is held.
  const ControlInputClass& Next(int32_t tick);

  /// Of the latest message, which may be older than others after the client has set its clock anew; -1 while there is
  /// none.
  int32_t NewestTick() const { return m_newestTick; }
  /// Of the last command that was played, however often; 0 while there is none.
  int32_t UsedTick() const { return std::max(m_current.m_ClientTick, 0); }
  /// The last snapshot that the client has applied.
  int32_t AcknowledgedServerTick() const { return m_acknowledgedServerTick; }

private:
  ControlInputClass& PlaceOf(int32_t tick) { return m_commands[size_t(tick) % m_commands.size()]; }

  std::array<ControlInputClass, 128> m_commands;  // by tick
  ControlInputClass m_current;
  int32_t m_newestTick = -1, m_acknowledgedServerTick = -1;
};

}  // namespace Zanter::Server
