#pragma once
#include "engine/physics/CollisionWorld.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "server/Lineup.h"
#include "server/Skater.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/pawn/data/PawnUtils.h"

#include <deque>
#include <limits>

namespace Zanter::Server {

class ArenaPlan;

/// Simulates all pawns from their commands, with the same code that clients use to predict their own pawn. Its world
/// contains only the pawns and the obstacles. ISimulationWorld explains the overridden functions.
class Simulation final : public ISimulationWorld {
public:
  /// The references must outlive this object, and the arena must have a scene.
  Simulation(Content& content, const PawnUtils& tables, const ArenaPlan& arena, uint64_t seed);
  ~Simulation();

  /// Places each pawn where its team starts, and writes the position to the pawn's record in the lineup
  /// (SpawnInfoMessageData). Closes the doors of the teams. Call it once.
  void Spawn(const Lineup& lineup);
  /// Lets each team pass its own door. Doors still stop everyone else, and shots.
  void OpenDoors();
  /// Lets commands start abilities from now on. The abilities act on the arena through `authority`.
  void EnableAbilities(IAbilityAuthority& authority);
  /// Simulates one tick. Afterwards the records contain the new positions of the pawns.
  void Tick(int32_t tick, bool isMovementAllowed);

  /// The pawns, in the lineup's order: players and bots, then NPCs.
  std::deque<Skater>& Skaters() { return m_skaters; }
  // These return null if there is no such pawn.
  Skater* FindSkater(uint32_t networkId);
  PawnProto* FindPawn(uint32_t networkId) override;
  std::vector<PawnProto*> Pawns() const override;

  std::span<const SkaterHistory::Skater> SolidSkaters(int32_t snapshotTick) const override {
    return m_skaterHistory.At(snapshotTick, m_time.m_tick);
  }

  const GameTime& CommandTime() const override { return m_time; }
  int32_t Tick() const { return m_time.m_tick; }
  /// The obstacles and the pawns themselves.
  CollisionWorld& Collision() override;
  const NavigationMesh* Navigation() const override { return m_navigation.get(); }
  std::optional<Bounds> PlayableSpace() const override;
  const PawnUtils& Tables() const override { return m_tables; }
  FriendlyFire FriendlyFireRules() const override;
  IAbilityAuthority* Authority() override { return m_authority; }
  bool IsMovementAllowed() const { return m_isMovementAllowed; }

  /// Finds the first obstacle that blocks shots and sight: a wall, a placed wall or a door.
  std::optional<RayHit> FindObstacle(Vec3 from, Vec3 to);

  /// Adds a placed wall, and returns the number with which it is removed. A client predicts its own skater among the
  /// walls that it sees. So a skater is stopped by the walls in the snapshot that its command acknowledges, and by no
  /// others.
  int AddWall(Engine::ColliderSettings wall);
  void RemoveWall(int number);

  // Faults that testers trigger, see Faults.h. They affect the pawns of players.
  float m_playerSpeed = 1;        // if it isn't 1, clients predict their pawns wrongly
  bool m_refusesAbility = false;  // ignores the next ability that a player starts, until the player releases the button

private:
  struct Door {
    uint8_t m_team;
    Engine::ColliderSettings m_settings;
    ColliderId m_id = ColliderId::None;
  };

  double EngineTime() const override { return double(m_time.m_tick) * double(m_time.TickInterval()); }
  AbilityPoolManager& Abilities() override { return m_abilities; }
  AbilityParametersPoolManager& AbilityParameters() override { return m_abilityParameters; }

  struct PlacedWall {
    Engine::ColliderSettings m_settings;
    int32_t m_firstSnapshot, m_endSnapshot = std::numeric_limits<int32_t>::max();
    ColliderId m_id = ColliderId::None;  // none while it isn't in the collision world
  };

  void Place(SpawnInfoMessageData& pawn) const;
  void LaunchAbilities(Skater& skater);
  void RecordSkaters();
  void ShowWallsOf(int32_t snapshotTick);

  SteppedClock m_clock;  // never advances, because ticks are the only time here
  World m_world;
  const ArenaPlan& m_arena;
  const PawnUtils& m_tables;
  GameTime m_time;
  bool m_isMovementAllowed = false;
  std::vector<Door> m_doors;
  std::unique_ptr<const NavigationMesh> m_navigation;
  IAbilityAuthority* m_authority = nullptr;
  AbilityPoolManager m_abilities;
  AbilityParametersPoolManager m_abilityParameters;
  uint32_t m_refused = 0;        // id of the pawn whose buttons are ignored until all are released; 0: none
  std::deque<Skater> m_skaters;  // declared after the pools, because skaters return their abilities to them
  SkaterHistory m_skaterHistory;
  std::vector<PlacedWall> m_placedWalls;
};

}  // namespace Zanter::Server
