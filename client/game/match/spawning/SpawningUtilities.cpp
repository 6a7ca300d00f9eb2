#include "client/game/match/spawning/SpawningUtilities.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/arena/GameModeItemManager.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/spawning/SpawnPoint.h"
#include "client/game/startup/boot/Main.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnNetworkComponent.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

void SetSuspended(PawnProto& pawn, bool isSuspended) {
  PawnNetworkComponent& component = *pawn.GetNode().Find<PawnNetworkComponent>();
  isSuspended ? component.Suspend() : component.Unsuspend();
  if (const Ref<Node> body = pawn.ProtoBB().CurrentProtoVisual()) body->SetActive(!isSuspended);
  EventsContainer::Gameplay::FireSuspendPawn(&pawn, isSuspended);
}

PawnProto* Find(uint32_t networkId) {
  const Ref<GameManager> match = Main::Instance->GameManager();
  return match ? match->GetPawnProtoFromNetworkID(networkId) : nullptr;
}

using SpawningUtilities::SpawnPointList;

const GameModeItemManager& Items() { return Main::Instance->GameModeItemManager(); }

SpawnPointList All() { return Items().GetAllRegisteredItemsOfType<SpawnPoint>(GameModeItemType::SpawnPoint); }

/// The last of those for which the function gives the highest value.
template <class F> Ref<SpawnPoint> Highest(const SpawnPointList& points, F value) {
  if (points.empty()) return nullptr;
  Ref<SpawnPoint> best = points[0];
  for (const Ref<SpawnPoint>& point : points) {
    if (value(point) >= value(best)) best = point;
  }
  return best;
}

}  // namespace

// Where they come in -------------------------------------------------------------------------------------------------

SpawnPointList SpawningUtilities::FilterSpawnPoints(SpawnPointList points, uint8_t team, TypeFilter filter) {
  std::erase_if(points, [&](const Ref<SpawnPoint>& point) { return !point->CanSpawnPlayer(team, filter); });
  return points;
}

void SpawningUtilities::BuildSpawnPointList(SpawnPointList& output, uint8_t team, TypeFilter filter) {
  for (const Ref<SpawnPoint>& point : FilterSpawnPoints(All(), team, filter)) output.push_back(point);
}

Ref<SpawnPoint> SpawningUtilities::ResolveSpawnPoint(const std::string& identifier) {
  if (!Main::Instance) {
    Logs::LogError(
        Logs::Cat::GAMEPLAY,
        "SpawningUtilities - ResolveSpawnPoint List - GameManager was not available, spawn point selection will fail");
    return nullptr;
  }
  return Items().GetIdentifiedItem<SpawnPoint>(GameModeItemType::SpawnPoint, identifier);
}

Ref<SpawnPoint> SpawningUtilities::GetBestInitialSpawnPoint(uint8_t team, SelectionType selection,
                                                            std::optional<Vec3> position) {
  return GetBestSpawnPoint(position, selection, FilterSpawnPoints(All(), team, TypeFilter::InitialSpawn));
}

Ref<SpawnPoint> SpawningUtilities::GetBestRespawnPoint(const PawnProto& pawn, SelectionType selection) {
  return GetBestSpawnPoint(pawn.GetNode().Position(), selection,
                           FilterSpawnPoints(All(), pawn.GetTeamId(), TypeFilter::Respawn));
}

Ref<SpawnPoint> SpawningUtilities::GetBestSpawnPoint(std::optional<Vec3> position, SelectionType selection,
                                                     const SpawnPointList& points) {
  switch (selection) {
    case SelectionType::Closest: return position ? GetClosestSpawnPoint(*position, points) : nullptr;
    case SelectionType::Furthest: return position ? GetFurthestSpawnPoint(*position, points) : nullptr;
    case SelectionType::HighestPriority: return GetHighestPrioritySpawnPoint(points);
    case SelectionType::Random: return GetRandomSpawnPoint(points);
  }
  return nullptr;
}

Ref<SpawnPoint> SpawningUtilities::GetClosestSpawnPoint(Vec3 position, const SpawnPointList& points) {
  return Highest(points, [&](const auto& point) { return -(point->GetNode().Position() - position).SquaredLength(); });
}

Ref<SpawnPoint> SpawningUtilities::GetFurthestSpawnPoint(Vec3 position, const SpawnPointList& points) {
  return Highest(points, [&](const auto& point) { return (point->GetNode().Position() - position).SquaredLength(); });
}

Ref<SpawnPoint> SpawningUtilities::GetHighestPrioritySpawnPoint(const SpawnPointList& points) {
  return Highest(points, [](const auto& point) { return point->Priority(); });
}

Ref<SpawnPoint> SpawningUtilities::GetRandomSpawnPoint(const SpawnPointList& points) {
  return points.empty() ? nullptr : points[size_t(points[0]->GetWorld().GetRandom().Int(0, int(points.size())))];
}

// Suspension ---------------------------------------------------------------------------------------------------------

void SpawningUtilities::SuspendPawn(PawnProto& pawn) { SetSuspended(pawn, true); }
void SpawningUtilities::UnsuspendPawn(PawnProto& pawn) { SetSuspended(pawn, false); }

void SpawningUtilities::SuspendPawn(uint32_t networkId) {
  if (PawnProto* pawn = Find(networkId)) SuspendPawn(*pawn);
}
void SpawningUtilities::UnsuspendPawn(uint32_t networkId) {
  if (PawnProto* pawn = Find(networkId)) UnsuspendPawn(*pawn);
}

}  // namespace Zanter
