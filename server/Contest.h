#pragma once
#include "server/ArenaPlan.h"
#include "server/Lineup.h"
#include "server/Phases.h"
#include "server/Pickups.h"
#include "server/Referee.h"
#include "server/fight/Fight.h"
#include "shared/match/data/KillNotification.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter::Server {

class Bots;

/// All that happens in the arena during one match, without the network: commands go in, and tick by tick it plays as
/// much as the order's level says.
class Contest {
public:
  /// Both outlive it.
  Contest(const ContentTables& tables, const MatchOrder& order);
  Contest(const Contest&) = delete;
  ~Contest();

  /// Gives out the seats. Their records may be changed until `Begin`.
  void SetUp(const Lineup::Answers& players);
  /// Spawns the pawns. Clients size their pools by the pawns that they can make: `missingPawns` are those at the end of
  /// the lineup that they won't.
  void Begin(size_t missingPawns = 0);

  /// What a seat's player wants in the next tick.
  void Command(uint32_t seat, const ControlInputClass& command);
  /// Bots, pawns, contacts, projectiles, deaths, zones and pickups.
  void Play(int32_t tick, GameModeState phase, bool isRooted = false);
  /// A team has reached the score to win.
  bool HasWinner() const;

  const ArenaPlan& Arena() const { return m_arena; }
  Lineup& Pawns() { return m_lineup; }
  const Lineup& Pawns() const { return m_lineup; }
  Referee& Scores() { return m_referee; }
  const Referee& Scores() const { return m_referee; }
  /// None at the level Protocol.
  Simulation* GetSimulation() { return m_simulation.get(); }
  /// None below the level Match, and before `Begin`.
  Fight* GetFight() { return m_fight ? &*m_fight : nullptr; }
  /// Who is dead, and for how much longer.
  const RespawnMessageData& Respawns() const;
  /// The arena's and those of the projectile slots, by rising id, as snapshots need them.
  std::span<INetworkedState* const> NetworkedStates() const { return m_states; }
  std::vector<uint32_t> NetworkIds() const;

  Event<const KillNotification&> m_killed;
  Event<const Skater&> m_respawned;

private:
  void PrepareProjectiles(size_t pawns);
  void OnDied(const Skater& killer, const Skater& victim);

  const ContentTables& m_tables;
  const MatchOrder& m_order;
  const PawnUtils m_pawnTables;
  const ArenaPlan m_arena;
  Lineup m_lineup;
  Referee m_referee;
  Pickups m_pickups;
  std::unique_ptr<Simulation> m_simulation;
  Projectiles m_projectiles;
  std::optional<Fight> m_fight;
  std::unique_ptr<Bots> m_bots;  // none without a simulation, or in an arena without bounds
  std::vector<INetworkedState*> m_states;
  GameModeState m_phase = GameModeState::NotStarted;
};

}  // namespace Zanter::Server
