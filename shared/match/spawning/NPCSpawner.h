#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <vector>

namespace Zanter {

class BehaviorData;
class BotDescriptor;

/// Characters of one kind that belong to the arena.
struct NPCSpawnEntry {
  Ref<BotDescriptor> m_BotDescriptor;
  Ref<BehaviorData> m_BehaviorDataOverride;  // none: the descriptor's
  int32_t m_SpawnCount = 0;
  uint8_t m_NPCTeam = 0;

  static void Describe(Schema<NPCSpawnEntry>& schema);
};

/// Stands beside a spawn point, and tells the server whom to spawn there.
class NPCSpawner : public BaseMapIngredient {
public:
  GameModeItemType TargetType() const override { return GameModeItemType::NPCSpawner; }

  const std::vector<NPCSpawnEntry>& SpawnEntries() const { return m_SpawnEntries; }
  /// Its characters aren't in play until it is activated.
  bool StartSuspended() const { return m_StartSuspended; }
  bool AllowRespawning() const { return m_AllowRespawning; }

  static void Describe(Schema<NPCSpawner>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  std::vector<NPCSpawnEntry> m_SpawnEntries;
  bool m_StartSuspended = false, m_AllowRespawning = false;
};

}  // namespace Zanter
