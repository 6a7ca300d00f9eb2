#include "client/game/match/spawning/RespawnManager.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/type/Schema.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/pawn/core/PawnProto.h"

#include <algorithm>
#include <cmath>

namespace Zanter {
namespace {

using Respawn = RespawnMessageData::Respawn;

const PawnProto* LocalPawn() {
  const Ref<GameManager> match = Main::Instance->GameManager();
  return match ? match->LocalPawnProto() : nullptr;
}

}  // namespace

void RespawnManager::Describe(Schema<RespawnManager>& schema) {
  schema.Fields<&RespawnManager::m_SpawnPointSelection>();
}

void RespawnManager::ApplyState(const RespawnMessageData& respawns) {
  const PawnProto* localPawn = LocalPawn();
  const auto isLocalPawn = [localPawn](const Respawn& respawn) {
    return localPawn && respawn.m_networkId == localPawn->NetworkID();
  };

  std::vector<Respawn>& delays = m_RespawnDelays.m_RespawnInfo;
  const auto hasReturned = [&](const Respawn& respawn) { return !respawns.Find(respawn.m_networkId); };
  const bool hasLocalPawnReturned =
      std::ranges::any_of(delays, [&](const Respawn& respawn) { return isLocalPawn(respawn) && hasReturned(respawn); });
  std::erase_if(delays, hasReturned);
  if (hasLocalPawnReturned) EventsContainer::Gameplay::FireLocalPlayerWaitingToRespawn(true, false, 0);

  for (const Respawn& respawn : respawns.m_RespawnInfo) {
    if (m_RespawnDelays.Find(respawn.m_networkId)) continue;
    const float delay = std::isfinite(respawn.m_delay) ? respawn.m_delay : 0;
    delays.push_back({respawn.m_networkId, delay});
    if (isLocalPawn(respawn)) EventsContainer::Gameplay::FireLocalPlayerWaitingToRespawn(false, true, delay);
  }
}

Ref<SpawnPoint> RespawnManager::GetSpawnPointForTeam(uint8_t team) const {
  const Ref<SpawnPoint> point = SpawningUtilities::GetBestInitialSpawnPoint(GetWorld(), team, m_SpawnPointSelection);
  if (!point) {
    Logs::LogError(Logs::Cat::GAMEPLAY,
                   "Unable to find a spawnpoint for player of Team #{0}, most likely the map does not have a valid "
                   "start point, please add one.",
                   team);
  }
  return point;
}

/// Reports the remaining time once per second, and in each frame if the server takes longer than announced.
void RespawnManager::OnUpdate(float deltatime) {
  const PawnProto* localPawn = LocalPawn();
  if (!localPawn) return;
  for (Respawn& respawn : m_RespawnDelays.m_RespawnInfo) {
    const float before = respawn.m_delay, left = before - deltatime;
    const bool isDue = left <= 0;
    if (!isDue) respawn.m_delay = left;
    if (respawn.m_networkId != localPawn->NetworkID()) continue;
    if (isDue || std::floor(left) != std::floor(before)) {
      EventsContainer::Gameplay::FireLocalPlayerWaitingToRespawn(true, true, std::ceil(left));
    }
  }
}

}  // namespace Zanter
