#pragma once
#include "shared/match/arena/BaseMapIngredient.h"
#include "shared/match/spawning/SpawningUtilities.h"

namespace Zanter {

class NPCSpawner;

/// A place where pawns can enter the arena.
class SpawnPoint : public BaseMapIngredient {
public:
  enum class Type : int32_t { SpawnOnly, RespawnOnly, SpawnAndRespawn };
  enum class TeamFilter : int32_t { AnyTeam, SpecificTeam };
  enum class PawnFilter : int32_t { Player, NPC };

  /// Spawn point id of a pawn that has no assigned spawn point.
  static constexpr std::string_view InvalidSpawnPointID = "";

  GameModeItemType TargetType() const override { return GameModeItemType::SpawnPoint; }

  Type SpawnPointType() const { return m_SpawnPointType; }
  uint8_t TeamID() const { return m_TeamID; }
  int32_t Priority() const { return m_Priority; }
  PawnFilter AllowedPawnFilter() const { return m_AllowedPawnFilter; }
  const std::vector<Ref<Node>>& SpawnPositions() const { return m_SpawnPositions; }
  bool CanSpawnPlayer(uint8_t team, SpawningUtilities::TypeFilter filter) const;
  /// Returns a different position for each player of a team: one from SpawnPositions if available, or else one next to
  /// the point.
  Vec3 GetPositionAroundSpawnPoint(int32_t playerIndexInTeam) const;

  static void Describe(Schema<SpawnPoint>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  /// Activates or deactivates the NPCSpawner as well.
  void OnSwitched(bool isActivated) override;

  bool m_EnableSpawnPoint = true;
  Type m_SpawnPointType = Type::SpawnAndRespawn;
  TeamFilter m_TeamFilter = TeamFilter::AnyTeam;
  uint8_t m_TeamID = 0;
  int32_t m_Priority = 0;
  PawnFilter m_AllowedPawnFilter = PawnFilter::Player;
  std::vector<Ref<Node>> m_SpawnPositions;
  Ref<NPCSpawner> m_NPCSpawner;  // component of the same node; may be null
};

}  // namespace Zanter
