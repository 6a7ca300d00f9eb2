#include "shared/match/spawning/SpawningUtilities.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "engine/world/World.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/spawning/SpawnPoint.h"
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

using SpawningUtilities::SpawnPointList;

SpawnPointList All(const World& world) {
  const auto* items = world.Get<GameModeItemManager>();
  return items ? items->GetAllRegisteredItemsOfType<SpawnPoint>(GameModeItemType::SpawnPoint) : SpawnPointList();
}

/// Returns the point for which `value` returns the highest number, the last one in case of a tie.
template <class F> Ref<SpawnPoint> Highest(const SpawnPointList& points, F value) {
  if (points.empty()) return nullptr;
  Ref<SpawnPoint> best = points[0];
  for (const Ref<SpawnPoint>& point : points) {
    if (value(point) >= value(best)) best = point;
  }
  return best;
}

}  // namespace

// Selection of spawn points

SpawnPointList SpawningUtilities::FilterSpawnPoints(SpawnPointList points, uint8_t team, TypeFilter filter) {
  std::erase_if(points, [&](const Ref<SpawnPoint>& point) { return !point->CanSpawnPlayer(team, filter); });
  return points;
}

void SpawningUtilities::BuildSpawnPointList(const World& world, SpawnPointList& output, uint8_t team,
                                            TypeFilter filter) {
  for (const Ref<SpawnPoint>& point : FilterSpawnPoints(All(world), team, filter)) output.push_back(point);
}

Ref<SpawnPoint> SpawningUtilities::ResolveSpawnPoint(const World& world, const std::string& identifier) {
  const auto* items = world.Get<GameModeItemManager>();
  if (!items) {
    Logs::LogError(
        Logs::Cat::GAMEPLAY,
        "SpawningUtilities - ResolveSpawnPoint List - GameManager was not available, spawn point selection will fail");
    return nullptr;
  }
  return items->GetIdentifiedItem<SpawnPoint>(GameModeItemType::SpawnPoint, identifier);
}

Ref<SpawnPoint> SpawningUtilities::GetBestInitialSpawnPoint(const World& world, uint8_t team, SelectionType selection,
                                                            std::optional<Vec3> position) {
  return GetBestSpawnPoint(position, selection, FilterSpawnPoints(All(world), team, TypeFilter::InitialSpawn));
}

Ref<SpawnPoint> SpawningUtilities::GetBestRespawnPoint(const PawnProto& pawn, SelectionType selection) {
  return GetBestSpawnPoint(pawn.GetNode().Position(), selection,
                           FilterSpawnPoints(All(*pawn.GetNode().GetWorld()), pawn.GetTeamId(), TypeFilter::Respawn));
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

// Suspension

void SpawningUtilities::SuspendPawn(PawnProto& pawn) { SetSuspended(pawn, true); }
void SpawningUtilities::UnsuspendPawn(PawnProto& pawn) { SetSuspended(pawn, false); }

void SpawningUtilities::SuspendPawn(ISimulationWorld& match, uint32_t networkId) {
  if (PawnProto* pawn = match.FindPawn(networkId)) SuspendPawn(*pawn);
}
void SpawningUtilities::UnsuspendPawn(ISimulationWorld& match, uint32_t networkId) {
  if (PawnProto* pawn = match.FindPawn(networkId)) UnsuspendPawn(*pawn);
}

}  // namespace Zanter
