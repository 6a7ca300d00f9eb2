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

/// Selects spawn points, and suspends pawns.
namespace SpawningUtilities {

enum class TypeFilter : int32_t { InitialSpawn, Respawn };
enum class SelectionType : int32_t { Closest, Furthest, HighestPriority, Random };
enum class SuspensionType : int32_t { Suspend, Unsuspend };
using SpawnPointList = std::vector<Ref<SpawnPoint>>;

/// Returns the points at which players of the team can spawn.
SpawnPointList FilterSpawnPoints(SpawnPointList points, uint8_t team, TypeFilter filter);
/// Appends the suitable spawn points of the world's arena to `output`.
void BuildSpawnPointList(const World& world, SpawnPointList& output, uint8_t team, TypeFilter filter);

// These return null if no spawn point is found.
Ref<SpawnPoint> ResolveSpawnPoint(const World& world, const std::string& identifier);
Ref<SpawnPoint> GetBestInitialSpawnPoint(const World& world, uint8_t team, SelectionType selection,
                                         std::optional<Vec3> position = {});
Ref<SpawnPoint> GetBestRespawnPoint(const PawnProto& pawn, SelectionType selection);
/// Distances are measured from `position`. If it is nullopt, Closest and Furthest return null. If several points are
/// equally good, the last one is returned.
Ref<SpawnPoint> GetBestSpawnPoint(std::optional<Vec3> position, SelectionType selection, const SpawnPointList& points);
Ref<SpawnPoint> GetClosestSpawnPoint(Vec3 position, const SpawnPointList& points);
Ref<SpawnPoint> GetFurthestSpawnPoint(Vec3 position, const SpawnPointList& points);
Ref<SpawnPoint> GetHighestPrioritySpawnPoint(const SpawnPointList& points);
Ref<SpawnPoint> GetRandomSpawnPoint(const SpawnPointList& points);

// A suspended pawn is invisible, doesn't move, and is excluded from the lists of active pawns. Unknown ids are ignored.
void SuspendPawn(PawnProto& pawn);
void UnsuspendPawn(PawnProto& pawn);
void SuspendPawn(ISimulationWorld& match, uint32_t networkId);
void UnsuspendPawn(ISimulationWorld& match, uint32_t networkId);

}  // namespace SpawningUtilities
}  // namespace Zanter
