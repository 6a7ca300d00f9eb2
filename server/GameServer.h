#pragma once
#include "engine/world/Clock.h"
#include "server/Faults.h"
#include "server/Match.h"
#include "server/modes/Mode.h"
#include "shared/netcode/replication/ContentTables.h"

#include <map>
#include <set>

namespace Zanter::Server {

/// Runs one match for the clients of a transport. It has no thread and no global state, and only acts within `Step`:
///
///     GameServer server(transport, clock, tables, order);
///     for (; !server.IsOver(); clock.Sleep(1.0 / GameServer::TicksPerSecond)) server.Step();
class GameServer final : private IMatchClients {
public:
  static constexpr int TicksPerSecond = 60, TicksPerSnapshot = 2, FirstTick = 100;

  /// If `identity` isn't null, all packets are encrypted.
  GameServer(ITransport& transport, const Clock& clock, const ContentTables& tables, MatchOrder order,
             const ServerIdentity* identity = nullptr);
  GameServer(const GameServer&) = delete;
  ~GameServer();
  /// Explains why the match can't be played. Returns an empty string if it can.
  static std::string Validate(const ContentTables& tables, const MatchOrder& order);
  /// Does the same, but also sets the match up and simulates one tick of the fight, which shows whether all files are
  /// there.
  static std::string DryRun(const ContentTables& tables, const MatchOrder& order);

  /// Reads the messages that have arrived, simulates all ticks that are due, and replies. An exception is logged, and
  /// ends the match for all players with the result NetworkFlow_ServerShutdown.
  void Step();
  /// Disconnects all clients with the message that the server shuts down.
  void Shutdown();
  /// True if no client is connected.
  bool IsEmpty() const { return m_players.empty(); }
  /// True if all players have left, either after the match or before its end.
  bool IsOver() const { return (m_begun || m_hasFailed) && IsEmpty(); }
  /// True if an exception has ended the match.
  bool HasFailed() const { return m_hasFailed; }

  /// The players and bots, and their positions.
  const Lineup& Pawns() const { return m_match.Pawns(); }
  /// The owners of the zones, and the scores.
  const Referee& Scores() const { return m_match.Scores(); }
  /// Lets tests set up a situation.
  Match& GetMatch() { return m_match; }

  /// Sends a notification to all clients that receive snapshots.
  void Announce(NotificationQueue::Notification notification) override;

  /// Sends a line from a stream's chat, such as "!chant go team", to all players. Returns false if it isn't a command.
  bool RelayChat(std::string_view line);
  /// Triggers a fault, to test how clients react.
  void Trigger(std::string_view fault) { m_faults.Trigger(fault); }

  /// Adds a client that is connected already, such as one that was waiting for this match.
  void AddClient(PeerId client);
  /// Clients that connected after the fight, in the order of their arrival. The next match accepts them.
  const std::set<PeerId>& Waiting() const { return m_waiting; }

private:
  struct Message;
  static const Message s_messages[];

  void Advance();
  void Fail();
  void DisconnectAll(ZanterResult::Code code);
  void DisconnectSilentClients();
  void HandleEvent(const NetEvent& event);
  void RemoveClient(PeerId client);
  void Authenticate(Player& player, Bytes response);
  PeerId ChooseId(PeerId current, const std::string& profile) const;
  void HandleFrame(const NetEvent& frame);
  void SendFrame(const NetEvent& frame, Delivery delivery);
  void Tick();
  void BeginMatch();
  void OnKill(const KillNotification& kill);
  void OnRespawn(const Skater& skater) { TurnView(skater.Id(), skater.m_spawn.m_rotation); }
  void Broadcast(ZanterMessageGroupIds id, ZanterMessageData& message) override;
  void TurnView(uint32_t pawn, Quat rotation) override;
  int32_t AcknowledgedTick() const override;
  void Notify(Player& player, NotificationQueue::Notification notification);
  void SendDueMessages(Player& player);

  bool IsSpectator(const Player& player) const { return m_match.Pawns().IsSpectator(player.Id()); }
  /// Whether the match waits for this client: it takes part, won't be refused, and isn't a spectator.
  bool IsAwaited(const Player& player) const {
    return player.m_version && m_tables.AreOf(*player.m_version) && !IsSpectator(player);
  }
  bool IsComplete() const;
  bool HaveAllLoaded() const;
  bool HaveAllControl() const;

  void Challenge(Player&);
  void Accept(Player&);
  void SendVersion(Player&);
  void RefuseContent(Player&);
  void SendArena(Player&);
  void SendOptions(Player&);
  void StartClock(Player&);
  void GiveControl(Player&);
  void SendEnd(Player&);
  void SendSnapshots();
  void SendDroneStates();

  ITransport& m_transport;
  const Clock& m_clock;
  const ContentTables& m_tables;
  const MatchOrder m_order;
  Match m_match;
  const ServerIdentity* const m_identity;
  LinkSimulator m_sending, m_receiving;
  ZanterPacketWriter m_writer;
  ZanterPacketReader m_reader;

  std::map<PeerId, Player> m_players;
  std::set<PeerId> m_waiting;
  std::map<PeerId, std::string> m_profiles;  // of the last client that was accepted with the id
  std::set<PeerId> m_lost;                   // ids of clients that have crashed or lost their connection

  const std::unique_ptr<Mode> m_mode;
  SnapshotWriter m_snapshots{m_match};
  Faults m_faults{{m_transport, m_sending, m_receiving, m_players, m_clock, m_match}};
  int32_t m_nextNotification = 0;

  const double m_start;
  int32_t m_tick = FirstTick;
  // Times at which a client first sent its version, the match began, a client first got the clock, a client first got
  // control, and the match ended. Null until then.
  std::optional<double> m_firstVersion, m_begun, m_clockStarted, m_controlGiven, m_ended;
  bool m_hasFailed = false;
};

}  // namespace Zanter::Server
