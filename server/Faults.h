#pragma once
#include "server/Player.h"
#include "server/SnapshotWriter.h"

#include <deque>
#include <map>

namespace Zanter::Server {

class Contest;

/// What a server does wrong because somebody wants to see how clients take it. docs/game-server.md tells what there is
/// and what to expect.
class Faults {
public:
  /// What they need to do harm.
  struct Reach {
    ITransport& m_transport;
    LinkSimulator &m_sending, &m_receiving;
    std::map<PeerId, Player>& m_players;
    const Clock& m_clock;
    Contest& m_contest;
  };
  explicit Faults(Reach reach) : m_reach(reach) {}

  /// By its name, with an argument behind it if it takes one: "disconnect 614".
  void Play(std::string_view fault);

  // From now on. The server asks for these where it would do the right thing.
  bool m_reject = false;         // nobody is let in
  bool m_full = false;           // and told that there is no seat left
  bool m_foreignKey = false;     // another server's key signs ours
  bool m_flipBit = false;        // encrypted messages arrive with a wrong bit
  bool m_unknownArena = false;   // nobody has the arena that is played
  bool m_noSpawns = false;       // no pawn takes part
  bool m_holdStart = false;      // the match never begins
  bool m_badDescriptor = false;  // the last pawn is of a kind that nobody knows
  bool m_badTeam = false;        // or in a team that doesn't exist

  /// For a while the server does nothing at all, or lets nobody move.
  bool IsStalled() const { return m_reach.m_clock.Now() < m_stalledUntil; }
  bool IsRooted() const { return m_reach.m_clock.Now() < m_rootedUntil; }

  /// Of the next snapshot.
  SnapshotWriter::Fault TakeSnapshotFault();

private:
  struct Switch;
  struct Deed;
  static const Switch s_switches[];
  static const Deed s_deeds[];

  void Disconnect(std::string_view code);
  void FallSilent(std::string_view);
  void SendGarbage(std::string_view id);
  void SendBadCounts(std::string_view);
  void SendBadValues(std::string_view);
  void SpoilLine(std::string_view quality);
  void Push(std::string_view metres);
  void Root(std::string_view seconds);
  void Stall(std::string_view seconds);
  void SpeedUp(std::string_view factor);
  void Hit(std::string_view);
  void RefuseAbility(std::string_view);

  Reach m_reach;
  std::deque<SnapshotWriter::Fault> m_snapshots;
  double m_stalledUntil = 0, m_rootedUntil = 0;
};

}  // namespace Zanter::Server
