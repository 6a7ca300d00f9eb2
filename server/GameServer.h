#pragma once
#include "engine/world/Clock.h"
#include "server/Contest.h"
#include "server/Faults.h"
#include "server/modes/Mode.h"
#include "shared/netcode/replication/ContentTables.h"

#include <map>
#include <set>

namespace Zanter::Server {

/// Plays one match with the clients of a transport. It has no thread and no global state, and acts only within `Step`:
///
///     GameServer server(transport, clock, tables, order);
///     for (; !server.IsOver(); clock.Sleep(1.0 / GameServer::TicksPerSecond)) server.Step();
class GameServer final : private IAudience {
public:
  static constexpr int TicksPerSecond = 60, TicksPerSnapshot = 2, FirstTick = 100;

  /// With an identity, all packets are encrypted.
  GameServer(ITransport& transport, const Clock& clock, const ContentTables& tables, MatchOrder order,
             const ServerIdentity* identity = nullptr);
  GameServer(const GameServer&) = delete;
  ~GameServer();
  /// Why that match can't be played. Empty when it can.
  static std::string WhatIsWrong(const ContentTables& tables, const MatchOrder& order);
  /// The same after setting the match up and playing a moment of its fight, which shows whether all its files are
  /// there.
  static std::string Rehearse(const ContentTables& tables, const MatchOrder& order);

  /// Reads what has come, plays every tick that is due, and answers. An exception is logged, and ends the match for all
  /// players with the result NetworkFlow_ServerShutdown.
  void Step();
  /// Tells all clients that the server ends.
  void Shutdown();
  bool IsDeserted() const { return m_players.empty(); }
  /// All players have left, after the match or before its end.
  bool IsOver() const { return (m_begun || m_hasFailed) && IsDeserted(); }
  /// An exception has ended the match.
  bool HasFailed() const { return m_hasFailed; }

  /// Who plays, and where everybody is.
  const Lineup& Pawns() const { return m_contest.Pawns(); }
  /// Who holds which zone, and what that has brought.
  const Referee& Scores() const { return m_contest.Scores(); }
  /// For tests that set a scene.
  Contest& GetContest() { return m_contest; }

  /// Tells all who watch the match, each once.
  void Announce(Notices::Notification notification) override;

  /// Passes a line of a stream's chat on to all players, "!chant go team". False for what is no command.
  bool RelayChat(std::string_view line);
  /// Does something wrong, to see how clients take it.
  void Play(std::string_view fault) { m_faults.Play(fault); }

  void Welcome(PeerId client);
  /// Those who came after the end. The next match welcomes them.
  const std::set<PeerId>& Waiting() const { return m_waiting; }

private:
  struct Message;
  static const Message s_messages[];

  void Advance();
  void Fail();
  void DismissPlayers(ZanterResult::Code code);
  void DismissSilentClients();
  void Take(const NetEvent& event);
  void TakeFrame(const NetEvent& frame);
  void SendFrame(const NetEvent& frame, Delivery delivery);
  void PlayTick();
  void BeginMatch();
  void OnKill(const KillNotification& kill);
  void OnRespawn(const Skater& skater) { TurnView(skater.Id(), skater.m_spawn.m_rotation); }
  void Broadcast(ZanterMessageGroupIds id, ZanterMessageData& message) override;
  void TurnView(uint32_t pawn, Quat rotation) override;
  int32_t AcknowledgedTick() const override;
  void Notify(Player& player, Notices::Notification notification);
  void Talk(Player& player);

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

  ITransport& m_transport;
  const Clock& m_clock;
  const ContentTables& m_tables;
  const MatchOrder m_order;
  Contest m_contest;
  const ServerIdentity* const m_identity;
  LinkSimulator m_sending, m_receiving;
  ZanterPacketWriter m_writer;
  ZanterPacketReader m_reader;

  std::map<PeerId, Player> m_players;
  std::set<PeerId> m_waiting;

  const std::unique_ptr<Mode> m_mode;
  SnapshotWriter m_snapshots{m_contest};
  Faults m_faults{{m_transport, m_sending, m_receiving, m_players, m_clock, m_contest}};
  int32_t m_nextNotification = 0;

  const double m_start;
  int32_t m_tick = FirstTick;
  std::optional<double> m_firstVersion, m_begun, m_clockStarted, m_controlGiven, m_ended;
  bool m_hasFailed = false;
};

}  // namespace Zanter::Server
