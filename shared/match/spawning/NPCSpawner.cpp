/*
 * Describes the data of NPC spawners and deactivates a spawner on waking if it is set to start
 * suspended.
 */
#include "shared/match/spawning/NPCSpawner.h"

#include "engine/type/Schema.h"

namespace Zanter {

void NPCSpawnEntry::Describe(Schema<NPCSpawnEntry>& schema) {
  using T = NPCSpawnEntry;
  schema.Fields<&T::m_BotDescriptor, &T::m_SpawnCount, &T::m_NPCTeam>().Optional<&T::m_BehaviorDataOverride>();
}

void NPCSpawner::Describe(Schema<NPCSpawner>& schema) {
  schema.Fields<&NPCSpawner::m_SpawnEntries, &NPCSpawner::m_StartSuspended, &NPCSpawner::m_AllowRespawning>();
}

void NPCSpawner::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseMapIngredient::OnAwake(rbr);
  // Runs after the base has woken. SpawnPoint::OnSwitched can activate the spawner later.
  if (m_StartSuspended) Deactivate();
}

}  // namespace Zanter
