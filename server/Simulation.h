#pragma once
#include "engine/physics/CollisionWorld.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "server/Lineup.h"
#include "server/Skater.h"
#include "shared/abilities/system/AbilityPools.h"
#include "shared/pawn/data/PawnUtils.h"

#include <deque>

namespace Zanter::Server {

class ArenaPlan;

/// Plays all pawns by their commands, with the code by which clients predict their own. Its world holds nothing but the
/// pawns and what stops them.
class Simulation final : public ISimulationWorld {
public:
  /// Both outlive it, and the arena has a scene.
  Simulation(Content& content, const PawnUtils& tables, const ArenaPlan& arena, uint64_t seed);
  ~Simulation();

  /// Once. Puts each pawn where its team begins, and tells so in its record. From now on the teams' doors are closed.
  void Spawn(const Lineup& lineup);
  /// Lets each team through its own.
  void OpenDoors();
  /// From now on commands start abilities, which act on the arena through `authority`.
  void EnableAbilities(IAbilityAuthority& authority);
  /// Afterwards the records tell where the pawns are.
  void Play(int32_t tick, bool isMovementAllowed);

  /// In the order of their seats.
  std::deque<Skater>& Skaters() { return m_skaters; }
  // None when there is no such pawn.
  Skater* FindSkater(uint32_t networkId);
  PawnProto* FindPawn(uint32_t networkId) override;
  std::vector<PawnProto*> Pawns() const override;

  const GameTime& CommandTime() const override { return m_time; }
  int32_t Tick() const { return m_time.m_tick; }
  /// What stops pawns, and the pawns themselves.
  CollisionWorld& Collision() override;
  const NavigationMesh* Navigation() const override { return m_navigation.get(); }
  std::optional<Bounds> PlayableSpace() const override;
  const PawnUtils& Tables() const override { return m_tables; }
  FriendlyFire FriendlyFireRules() const override;
  IAbilityAuthority* Authority() override { return m_authority; }
  bool IsMovementAllowed() const { return m_isMovementAllowed; }

  /// The first thing on the way that stops shots and looks: walls, placed ones, and doors.
  std::optional<RayHit> FindObstacle(Vec3 from, Vec3 to);
  bool IsBehindDoor(Vec3 from, Vec3 to);

  // Faults on request, which concern the pawns of players
  float m_playerSpeed = 1;        // other than 1, clients are wrong about their pawns
  bool m_refusesAbility = false;  // the next that a player starts, for as long as he holds its button

private:
  struct Door {
    uint8_t m_team;
    Engine::ColliderSettings m_settings;
    ColliderId m_id = ColliderId::None;
  };

  double EngineTime() const override { return double(m_time.m_tick) * double(m_time.TickInterval()); }
  AbilityPoolManager& Abilities() override { return m_abilities; }
  AbilityParametersPoolManager& AbilityParameters() override { return m_abilityParameters; }

  void Place(SpawnInfoMessageData& pawn) const;
  void LaunchAbilities(Skater& skater);
  std::optional<RayHit> CastRay(Vec3 from, Vec3 to, LayerMask layers);

  SteppedClock m_clock;  // stands still: ticks are all the time that there is
  World m_world;
  const ArenaPlan& m_arena;
  const PawnUtils& m_tables;
  GameTime m_time;
  bool m_isMovementAllowed = false;
  std::vector<Door> m_doors;
  LayerMask m_doorLayers;
  std::unique_ptr<const NavigationMesh> m_navigation;
  IAbilityAuthority* m_authority = nullptr;
  AbilityPoolManager m_abilities;
  AbilityParametersPoolManager m_abilityParameters;
  uint32_t m_refused = 0;        // the pawn whose buttons don't count at present
  std::deque<Skater> m_skaters;  // after the pools, to which they return what they hold
};

}  // namespace Zanter::Server
