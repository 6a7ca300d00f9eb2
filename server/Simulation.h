#pragma once
#include "client/abilities/system/AbilityPools.h"
#include "client/pawn/core/ISimulationWorld.h"
#include "client/pawn/core/PawnProto.h"
#include "client/pawn/data/PawnUtils.h"
#include "engine/physics/CollisionWorld.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "server/Lineup.h"

#include <map>

namespace Zanter {
class AppliedMovementSystemHandler;
}

namespace Zanter::Server {

/// Moves all pawns by their commands, with the code by which clients predict their own. Its world holds nothing but the
/// pawns and what stops them.
class Simulation final : public ISimulationWorld {
public:
  /// The arena sleeps, and outlives this.
  Simulation(Content& content, const Node& arena, uint64_t seed);

  /// Puts each pawn where its team begins, and tells so in its record. From now on the doors of the teams are closed.
  void Spawn(const Lineup& lineup);
  /// Lets each team through its own.
  void OpenDoors();
  /// What a pawn's player wants in the next tick.
  void Command(uint32_t networkId, const ControlInputClass& command);
  /// Afterwards the records tell where the pawns are.
  void Play(int32_t tick, bool isMovementAllowed, const Lineup& lineup);

  /// None when there is no such pawn.
  PawnProto* FindPawn(uint32_t networkId) override;
  /// What stops pawns.
  CollisionWorld& Collision() override;
  std::optional<Bounds> PlayableSpace() const override;
  bool IsMovementAllowed() const { return m_isMovementAllowed; }

  float m_playerSpeed = 1;  // other than 1, clients are wrong about their pawns

private:
  struct Skater {
    std::unique_ptr<PawnProto> m_pawn;
    AppliedMovementSystemHandler* m_movement;
  };

  struct Door {
    uint8_t m_team;
    Engine::ColliderSettings m_settings;
    ColliderId m_id = ColliderId::None;
  };

  const GameTime& CommandTime() const override { return m_time; }
  double EngineTime() const override { return double(m_time.m_tick) * double(m_time.TickInterval()); }
  const PawnUtils& Tables() const override { return m_tables; }
  AbilityPoolManager& Abilities() override { return m_abilities; }
  AbilityParametersPoolManager& AbilityParameters() override { return m_abilityParameters; }

  Pose PlaceFor(const SpawnInfoMessageData& pawn, int placeInTeam) const;

  SteppedClock m_clock;  // stands still: ticks are all the time that there is
  World m_world;
  const Node& m_arena;
  const PawnUtils m_tables;
  AbilityPoolManager m_abilities;
  AbilityParametersPoolManager m_abilityParameters;
  GameTime m_time;
  bool m_isMovementAllowed = false;
  std::vector<Door> m_doors;
  std::map<uint32_t, Skater> m_skaters;
};

}  // namespace Zanter::Server
