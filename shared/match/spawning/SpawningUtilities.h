#pragma once
#include "engine/math/Vec3.h"
#include "engine/object/Object.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
class World;
}

namespace Zanter {
using namespace Engine;

class ISimulationWorld;
class PawnProto;
class SpawnPoint;

/// Where pawns may come into the match, and how they leave it for a while.
namespace SpawningUtilities {

enum class TypeFilter : int32_t { InitialSpawn, Respawn };
enum class SelectionType : int32_t { Closest, Furthest, HighestPriority, Random };
enum class SuspensionType : int32_t { Suspend, Unsuspend };
using SpawnPointList = std::vector<Ref<SpawnPoint>>;

/// Those of the points where players of a team may come in.
SpawnPointList FilterSpawnPoints(SpawnPointList points, uint8_t team, TypeFilter filter);
/// Appends those of the world's arena.
void BuildSpawnPointList(const World& world, SpawnPointList& output, uint8_t team, TypeFilter filter);

// Each returns null when there is no such point.
Ref<SpawnPoint> ResolveSpawnPoint(const World& world, const std::string& identifier);
Ref<SpawnPoint> GetBestInitialSpawnPoint(const World& world, uint8_t team, SelectionType selection,
                                         std::optional<Vec3> position = {});
Ref<SpawnPoint> GetBestRespawnPoint(const PawnProto& pawn, SelectionType selection);
/// Distances count from the position; without one there is neither a closest nor a furthest point. Of equals, the last
/// one is taken.
Ref<SpawnPoint> GetBestSpawnPoint(std::optional<Vec3> position, SelectionType selection, const SpawnPointList& points);
Ref<SpawnPoint> GetClosestSpawnPoint(Vec3 position, const SpawnPointList& points);
Ref<SpawnPoint> GetFurthestSpawnPoint(Vec3 position, const SpawnPointList& points);
Ref<SpawnPoint> GetHighestPrioritySpawnPoint(const SpawnPointList& points);
Ref<SpawnPoint> GetRandomSpawnPoint(const SpawnPointList& points);

// A suspended pawn isn't seen, doesn't move, and is in no list of those who play. Nothing happens for the id of a pawn
// that doesn't exist.
void SuspendPawn(PawnProto& pawn);
void UnsuspendPawn(PawnProto& pawn);
void SuspendPawn(ISimulationWorld& match, uint32_t networkId);
void UnsuspendPawn(ISimulationWorld& match, uint32_t networkId);

}  // namespace SpawningUtilities
}  // namespace Zanter
