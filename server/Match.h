#pragma once
#include "server/ArenaPlan.h"
#include "server/Drones.h"
#include "server/Lineup.h"
#include "server/MatchPhases.h"
#include "server/Pickups.h"
#include "server/Referee.h"
#include "server/fight/Fight.h"
#include "shared/match/data/KillNotification.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter::Server {

class Bots;

/// Simulates everything in the arena during one match, without the network. It takes the players' commands and advances
/// tick by tick. The order's level determines how much is simulated.
class Match {
public:
  /// Both arguments must outlive this object.
  Match(const ContentTables& tables, const MatchOrder& order);
  Match(const Match&) = delete;
  ~Match();

  /// Assigns the seats. Their records may be changed until `Begin`.
  void SetUp(const Lineup::Authentications& players);
  /// Spawns the pawns. `missingPawns` is the number of pawns at the end of the lineup that clients can't create because
  /// of a simulated fault. Clients choose the sizes of their projectile pools by the pawns that they create, and the
  /// server must use the same sizes.
  void Begin(size_t missingPawns = 0);

  /// A player replaces a bot, which plays on until `TakeOver`.
  void Join(uint32_t id, const ClientAuthenticationMessageData& player);
  /// The player has loaded the match and takes over from the bot, but not its scores. Returns null if no bot was
  /// playing for them.
  const Skater* TakeOver(uint32_t id);
  /// A bot replaces a player.
  void Leave(uint32_t id);
  /// Sets the command for the next tick, of a player or of a spectator. Ignored while a bot controls the skater.
  void Command(uint32_t id, const ControlInputClass& command);
  /// Simulates one tick: drones, bots, pawns, contacts, projectiles, deaths, zones and pickups. If `isRooted` is true,
  /// no skater can move.
  void Tick(int32_t tick, GameModeState phase, bool isRooted = false);
  /// Returns whether a team has reached the score to win.
  bool HasWinner() const;

  const ArenaPlan& Arena() const { return m_arena; }
  Lineup& Pawns() { return m_lineup; }
  const Lineup& Pawns() const { return m_lineup; }
  Drones& SpectatorDrones() { return m_drones; }
  Referee& Scores() { return m_referee; }
  const Referee& Scores() const { return m_referee; }
  /// Simulates the pawns. Null at SimulationLevel::Protocol.
  Simulation* GetSimulation() { return m_simulation.get(); }
  /// Simulates attacks and deaths. Null below SimulationLevel::Match, and before `Begin`.
  Fight* GetFight() { return m_fight ? &*m_fight : nullptr; }
  /// The dead skaters and the time until each respawns.
  const RespawnMessageData& Respawns() const;
  /// The states of the arena and the projectile slots, sorted by id, as snapshots need them.
  std::span<INetworkedState* const> NetworkedStates() const { return m_states; }
  std::vector<uint32_t> NetworkIds() const;

  Event<const KillNotification&> m_killed;
  Event<const Skater&> m_respawned;

private:
  Skater* FindSkater(uint32_t id) const { return m_simulation ? m_simulation->FindSkater(id) : nullptr; }
  void PrepareProjectiles(size_t pawns);
  void OnDied(const Skater& killer, const Skater& victim);

  const ContentTables& m_tables;
  const MatchOrder& m_order;
  const PawnUtils m_pawnTables;
  const ArenaPlan m_arena;
  Lineup m_lineup;
  Drones m_drones;
  Referee m_referee;
  Pickups m_pickups;
  std::unique_ptr<Simulation> m_simulation;
  Projectiles m_projectiles;
  std::optional<Fight> m_fight;
  std::unique_ptr<Bots> m_bots;  // null without a simulation, or if the arena has no bounds
  std::vector<INetworkedState*> m_states;
  GameModeState m_phase = GameModeState::NotStarted;
};

}  // namespace Zanter::Server
