#pragma once
#include "client/netcode/messages/GameStateMessageData.h"
#include "server/Referee.h"

namespace Zanter::Server {

class Player;
class Simulation;

/// Tells each client what it needs to know of the match at one tick.
class SnapshotWriter {
public:
  /// What can be wrong with a snapshot on request: counts of more than there can be, a kind of notification that
  /// doesn't exist, or values without a meaning.
  enum class Fault { None, FeedbackCount, AbilityCount, NotificationClass, Values };

  /// Without a simulation nobody is told to move.
  SnapshotWriter(const Lineup& lineup, Simulation* simulation, Referee& referee,
                 std::span<INetworkedState* const> networkObjects)
      : m_lineup(lineup), m_simulation(simulation), m_referee(referee), m_networkObjects(networkObjects) {}

  /// `now` is the time that the client shall send back.
  void Write(int32_t tick, ZanterPacketWriter& packet, Player& player, PingMessageData::Date now,
             Fault fault = Fault::None);

private:
  void DescribePawns(uint32_t ownId);
  void DescribeOwn(const Player& player);
  void Write(ZanterPacketWriter& packet) {
    m_message.Write(packet, m_tick, {m_others, m_referee.m_token, m_networkObjects, m_notifications});
  }
  void WriteWrongly(Fault fault, ZanterPacketWriter& packet);
  template <class T> void WriteMostOf(T& field, int numBits, ZanterPacketWriter& packet);

  const Lineup& m_lineup;
  Simulation* const m_simulation;
  Referee& m_referee;
  const std::span<INetworkedState* const> m_networkObjects;
  int32_t m_tick = 0;
  GameStateMessageData m_message;
  std::vector<ProtoStateRemoteMessageData> m_others;
  std::vector<INetworkNotification*> m_notifications;
};

}  // namespace Zanter::Server
