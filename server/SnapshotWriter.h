#pragma once
#include "server/Match.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"

namespace Zanter::Server {

class Player;

/// Writes snapshots: the state of the match at one tick, as one client needs it.
class SnapshotWriter {
public:
  /// Simulated faults (see Faults.h): counts above the maximum, a class of notification that doesn't exist, or invalid
  /// values.
  enum class Fault { None, FeedbackCount, AbilityCount, NotificationClass, Values };

  explicit SnapshotWriter(Match& match) : m_match(match), m_referee(match.Scores()) {}

  /// `now` is a time that the client sends back, for measuring the latency.
  void Write(int32_t tick, GameModeToken& token, ZanterPacketWriter& packet, Player& player, PingMessageData::Date now,
             Fault fault = Fault::None);

private:
  void DescribePawns(uint32_t localId);
  Skater* FindSkater(uint32_t id) const;
  void DescribeLocalPawn(const Player& player);
  void Write(ZanterPacketWriter& packet) {
    m_message.Write(packet, m_tick, {m_others, *m_token, m_match.NetworkedStates(), m_notifications});
  }
  void WriteFaulty(Fault fault, ZanterPacketWriter& packet);
  template <class T> void WriteMaxOf(T& field, int numBits, ZanterPacketWriter& packet);

  Match& m_match;
  Referee& m_referee;
  // State of the snapshot that is being written.
  int32_t m_tick = 0;
  GameModeToken* m_token = nullptr;
  GameStateMessageData m_message;
  std::vector<ProtoStateRemoteMessageData> m_others;
  std::vector<INetworkNotification*> m_notifications;
};

}  // namespace Zanter::Server
