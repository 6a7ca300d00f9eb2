#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <vector>

namespace Zanter {

class BehaviorData;
class BotDescriptor;

/// Non-player characters of one kind that belong to the arena.
struct NPCSpawnEntry {
  Ref<BotDescriptor> m_BotDescriptor;
  Ref<BehaviorData> m_BehaviorDataOverride;  // null to use the behaviour of the descriptor
  int32_t m_SpawnCount = 0;
  uint8_t m_NPCTeam = 0;

  static void Describe(Schema<NPCSpawnEntry>& schema);
};

/// Defines which characters the server spawns at the SpawnPoint on the same node.
class NPCSpawner : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::NPCSpawner; }

  const std::vector<NPCSpawnEntry>& SpawnEntries() const { return m_SpawnEntries; }
  /// If true, the characters are suspended until the spawner is activated.
  bool StartSuspended() const { return m_StartSuspended; }
  bool AllowRespawning() const { return m_AllowRespawning; }

  static void Describe(Schema<NPCSpawner>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  std::vector<NPCSpawnEntry> m_SpawnEntries;
  bool m_StartSuspended = false, m_AllowRespawning = false;
};

}  // namespace Zanter
