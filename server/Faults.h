#pragma once
#include "server/Player.h"
#include "server/SnapshotWriter.h"

#include <deque>
#include <map>

namespace Zanter::Server {

class Match;

/// Simulates faults of the server, to test how clients react. docs/game-server.md lists them with their expected
/// effects.
class Faults {
public:
  /// The objects that faults act on.
  struct Context {
    ITransport& m_transport;
    LinkSimulator &m_sending, &m_receiving;
    std::map<PeerId, Player>& m_players;
    const Clock& m_clock;
    Match& m_match;
  };
  explicit Faults(Context context) : m_context(context) {}

  /// Triggers a fault by its name, with an argument after it if it takes one: "disconnect 614".
  void Trigger(std::string_view fault);

  // Faults that stay active until the server ends. They are checked where they take effect.
  bool m_reject = false;         // rejects all clients
  bool m_full = false;           // rejects all clients, as if no seat were free
  bool m_foreignKey = false;     // signs with another server's key
  bool m_flipBit = false;        // sends encrypted messages with a wrong bit
  bool m_unknownArena = false;   // tells clients to load an arena that doesn't exist
  bool m_noSpawns = false;       // sends an empty list of pawns
  bool m_holdStart = false;      // never starts the match
  bool m_badDescriptor = false;  // gives the last pawn a character that doesn't exist
  bool m_badTeam = false;        // gives the last pawn a team that doesn't exist

  /// While stalled, the server does nothing at all. While rooted, no skater can move.
  bool IsStalled() const { return m_context.m_clock.Now() < m_stalledUntil; }
  bool IsRooted() const { return m_context.m_clock.Now() < m_rootedUntil; }

  /// Returns the fault for the next snapshot, and removes it from the list.
  SnapshotWriter::Fault TakeSnapshotFault();

private:
  struct Switch;
  struct Action;
  static const Switch s_switches[];
  static const Action s_actions[];

  void Disconnect(std::string_view code);
  void FallSilent(std::string_view);
  void SendGarbage(std::string_view id);
  void SendBadCounts(std::string_view);
  void SendBadValues(std::string_view);
  void DegradeLink(std::string_view quality);
  void Push(std::string_view metres);
  void Root(std::string_view seconds);
  void Stall(std::string_view seconds);
  void SpeedUp(std::string_view factor);
  void Hit(std::string_view);
  void RefuseAbility(std::string_view);

  Context m_context;
  std::deque<SnapshotWriter::Fault> m_snapshots;
  double m_stalledUntil = 0, m_rootedUntil = 0;
};

}  // namespace Zanter::Server
