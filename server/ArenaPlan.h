#pragma once
#include "engine/math/Bounds.h"
#include "engine/object/Node.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameModeType.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/netcode/replication/ContentTables.h"
#include "shared/netcode/replication/INetworkedState.h"

namespace Zanter {
class ControlZone;
class GameModeBlueprintBase;
class NPCSpawner;
struct SpawnInfoMessageData;
}  // namespace Zanter

namespace Zanter::Server {

/// What a game server needs to know about an arena: its zones, and the rules of a game mode there. It reads the same
/// scene that the client plays in, but never wakes it up.
class ArenaPlan {
public:
  /// Reads the arena's scene. If the content has no such arena, the plan is empty.
  ArenaPlan(const ContentTables& tables, std::string_view arena, GameModeType mode = GameModeType::Domination);

  /// The scene, whose components aren't awake. Null if the content has no such arena.
  const Node* Scene() const { return m_scene.get(); }
  const PositionRanges& Positions() const { return m_positions; }
  /// The space in which skaters can move. Nullopt if the scene doesn't define it.
  const std::optional<Bounds>& Area() const { return m_area; }
  /// The data of the game mode in this arena. Null if the arena doesn't offer the mode.
  Ref<GameModeBlueprintBase> Blueprint() const { return m_blueprint; }
  bool OffersMode() const { return bool(m_blueprint); }
  // These return default values if the arena has no settings of its own.
  const GameModeOptions& Options() const { return m_options ? *m_options : m_defaultOptions; }
  const GameScoringOptions& Scoring() const { return m_scoring ? *m_scoring : m_defaultScoring; }
  const std::vector<Ref<ControlZone>>& Zones() const { return m_zones; }
  const std::vector<Ref<NPCSpawner>>& Spawners() const { return m_spawners; }
  /// Returns whether a pawn may respawn after its death. Only the spawner of an NPC can forbid it.
  bool AllowsRespawn(const SpawnInfoMessageData& pawn) const;
  std::span<INetworkedState* const> NetworkedStates() const { return m_states; }

private:
  std::unique_ptr<Node> m_scene;
  PositionRanges m_positions;
  std::optional<Bounds> m_area;
  Ref<GameModeBlueprintBase> m_blueprint;
  Ref<GameModeOptions> m_options;
  Ref<GameScoringOptions> m_scoring;
  GameModeOptions m_defaultOptions;
  GameScoringOptions m_defaultScoring;
  std::vector<Ref<ControlZone>> m_zones;
  std::vector<Ref<NPCSpawner>> m_spawners;
  std::vector<INetworkedState*> m_states;
};

}  // namespace Zanter::Server
