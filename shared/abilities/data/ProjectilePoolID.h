#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "engine/type/Enum.h"

namespace Zanter {

/// The kinds of projectiles. A match has an object pool for each.
enum class ProjectilePoolID : int32_t { Invalid = -1, Simple, AoEZone, Boomerang, PlaceableObject, Cosmetic };
inline constexpr size_t ProjectilePoolCount = Engine::CountOf<ProjectilePoolID>;

using ProjectileHandle = IndexedPoolHandle<ProjectilePoolID>;

}  // namespace Zanter
