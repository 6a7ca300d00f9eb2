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

/// What a game server needs of an arena: its zones, and the rules by which a mode is played there. It reads the scene
/// that the client plays in, but never wakes it.
class ArenaPlan {
public:
  /// An arena that the content doesn't have is an empty one.
  ArenaPlan(const ContentTables& tables, std::string_view arena, GameModeType mode = GameModeType::Domination);

  /// Asleep. None for an arena that the content doesn't have.
  const Node* Scene() const { return m_scene.get(); }
  const PositionRanges& Positions() const { return m_positions; }
  /// How far skaters can get. None when the scene doesn't mark it out.
  const std::optional<Bounds>& Area() const { return m_area; }
  /// None when it doesn't offer the mode.
  Ref<GameModeBlueprintBase> Blueprint() const { return m_blueprint; }
  bool OffersMode() const { return bool(m_blueprint); }
  // Everything by default where the arena says nothing.
  const GameModeOptions& Options() const { return m_options ? *m_options : m_usualOptions; }
  const GameScoringOptions& Scoring() const { return m_scoring ? *m_scoring : m_usualScoring; }
  const std::vector<Ref<ControlZone>>& Zones() const { return m_zones; }
  const std::vector<Ref<NPCSpawner>>& Spawners() const { return m_spawners; }
  /// An NPC comes back if its spawner says so, everybody else in any case.
  bool AllowsRespawn(const SpawnInfoMessageData& pawn) const;
  std::span<INetworkedState* const> NetworkedStates() const { return m_states; }

private:
  std::unique_ptr<Node> m_scene;
  PositionRanges m_positions;
  std::optional<Bounds> m_area;
  Ref<GameModeBlueprintBase> m_blueprint;
  Ref<GameModeOptions> m_options;
  Ref<GameScoringOptions> m_scoring;
  GameModeOptions m_usualOptions;
  GameScoringOptions m_usualScoring;
  std::vector<Ref<ControlZone>> m_zones;
  std::vector<Ref<NPCSpawner>> m_spawners;
  std::vector<INetworkedState*> m_states;
};

}  // namespace Zanter::Server
