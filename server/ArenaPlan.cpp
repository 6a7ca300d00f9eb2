#include "server/ArenaPlan.h"

#include "shared/match/arena/Arena.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter::Server {

ArenaPlan::ArenaPlan(const ContentTables& tables, std::string_view name, GameModeType mode)
    : m_scene(tables.BuildArena(name)) {
  const Ref<Arena> arena = m_scene ? m_scene->Find<Arena>(In::Children) : nullptr;
  if (!arena) return;
  m_area = arena->PlayableSpace();
  m_positions = PositionRanges::OfArena(arena->FriendlyName(), m_area);
  for (const auto& zone : m_scene->FindAll<BaseNetworkedMapIngredient>()) {
    INetworkedState& state = zone->Identify();
    state.m_IsActive = true;
    m_states.push_back(&state);
  }
  m_zones = m_scene->FindAll<ControlZone>();
  m_spawners = m_scene->FindAll<NPCSpawner>();
  for (const auto& blueprint : m_scene->FindAll<GameModeBlueprintBase>()) {
    if (blueprint->GetGameModeType() != mode) continue;
    m_blueprint = blueprint;
    m_options = blueprint->GameModeOptionsIngredients();
    m_scoring = blueprint->ScoringOptionsIngredients();
  }
}

bool ArenaPlan::AllowsRespawn(const SpawnInfoMessageData& pawn) const {
  return std::ranges::all_of(m_spawners, [&](const Ref<NPCSpawner>& spawner) {
    const Ref<SpawnPoint> point = spawner->GetNode().Find<SpawnPoint>();
    return spawner->AllowRespawning() || !point || point->Identifier() != pawn.m_assignedSpawnPointID;
  });
}

}  // namespace Zanter::Server
