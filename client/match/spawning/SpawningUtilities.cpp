/*
 * Chooses where pawns come in, and suspends them and brings them back. The registered spawn points
 * are filtered by team and purpose, and GetBestSpawnPoint picks one of the rest at random, by
 * priority or by distance. First spawns and respawns differ in their filter and in where the
 * position comes from. Suspension, by pawn or by network id, ends in SetSuspended, which changes
 * the network component, then the visual, and fires the event last.
 */
#include "client/match/spawning/SpawningUtilities.h"

#include "client/foundation/events/GameplayEvents.h"
#include "client/match/arena/GameModeItemManager.h"
#include "client/match/root/GameManager.h"
#include "client/match/spawning/SpawnPoint.h"
#include "client/pawn/core/PawnNetworkComponent.h"
#include "client/pawn/core/PawnProto.h"
#include "client/startup/boot/Main.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

void SetSuspended(PawnProto& pawn, bool isSuspended) {
  // The pawn's node must carry this component, since it is used without a test.
  PawnNetworkComponent& component = *pawn.GetNode().Find<PawnNetworkComponent>();
  isSuspended ? component.Suspend() : component.Unsuspend();
  if (const Ref<Node> body = pawn.ProtoBB().CurrentProtoVisual()) body->SetActive(!isSuspended);
  EventsContainer::Gameplay::FireSuspendPawn(&pawn, isSuspended);
}

PawnProto* Find(uint32_t networkId) {
  const Ref<GameManager> match = Main::Instance->GameManager();
  // Without a match no id finds a pawn, so the overloads that take an id do nothing then.
  return match ? match->GetPawnProtoFromNetworkID(networkId) : nullptr;
}

using SpawningUtilities::SpawnPointList;

const GameModeItemManager& Items() { return Main::Instance->GameModeItemManager(); }

SpawnPointList All() { return Items().GetAllRegisteredItemsOfType<SpawnPoint>(GameModeItemType::SpawnPoint); }

/// The last of those for which the function gives the highest value.
template <class F> Ref<SpawnPoint> Highest(const SpawnPointList& points, F value) {
  // The list must not be empty. GetBestSpawnPoint makes sure of that before it calls.
  Ref<SpawnPoint> best = points[0];
  for (const Ref<SpawnPoint>& point : points) {
    // Equal values let the later point win: priorities of 1, 3 and 3 give the third point.
    if (value(point) >= value(best)) best = point;
  }
  return best;
}

}  // namespace

// Where they come in -------------------------------------------------------------------------------------------------

SpawnPointList SpawningUtilities::BuildSpawnPointList(SpawnPointList points, uint8_t team, TypeFilter filter) {
  // The list was passed by value, so points are struck from a copy and the caller's own list stays
  // as it was.
  std::erase_if(points, [&](const Ref<SpawnPoint>& point) { return !point->CanSpawnPlayer(team, filter); });
  return points;
}

Ref<SpawnPoint> SpawningUtilities::ResolveSpawnPoint(const std::string& identifier) {
  return Items().GetIdentifiedItem<SpawnPoint>(GameModeItemType::SpawnPoint, identifier);
}

Ref<SpawnPoint> SpawningUtilities::GetBestInitialSpawnPoint(uint8_t team, SelectionType selection,
                                                            std::optional<Vec3> position) {
  return GetBestSpawnPoint(position, selection, BuildSpawnPointList(All(), team, TypeFilter::InitialSpawn));
}

Ref<SpawnPoint> SpawningUtilities::GetBestRespawnPoint(const PawnProto& pawn, SelectionType selection) {
  // The pawn's own place serves as the position, so a choice by distance fails here only when no
  // point is left after the filter.
  return GetBestSpawnPoint(pawn.GetNode().Position(), selection,
                           BuildSpawnPointList(All(), pawn.GetTeamId(), TypeFilter::Respawn));
}

Ref<SpawnPoint> SpawningUtilities::GetBestSpawnPoint(std::optional<Vec3> position, SelectionType selection,
                                                     const SpawnPointList& points) {
  if (points.empty()) return nullptr;
  if (selection == SelectionType::Random) {
    return points[size_t(points[0]->GetWorld().GetRandom().Int(0, int(points.size())))];
  }
  if (selection == SelectionType::HighestPriority) {
    return Highest(points, [](const Ref<SpawnPoint>& point) { return point->Priority(); });
  }
  // Only a choice by distance needs a position. Without one there is no result, even if there are
  // points to choose from.
  if (!position) return nullptr;
  // The sign lets one search for the highest value serve both directions. Squared distances of 4
  // and 25 become -4 and -25 for the nearest, so the first wins; for Furthest they stay positive
  // and the second wins. Squares keep the order of the distances, so no root is needed.
  const float sign = selection == SelectionType::Furthest ? 1 : -1;
  return Highest(points, [&](const Ref<SpawnPoint>& point) {
    return sign * (point->GetNode().Position() - *position).SquaredLength();
  });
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
