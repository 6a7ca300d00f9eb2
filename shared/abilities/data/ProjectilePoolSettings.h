#pragma once
#include "base/core/TypeSafeID.h"
#include "base/pools/PoolSize.h"
#include "engine/content/Asset.h"
#include "shared/abilities/data/ProjectilePoolID.h"

#include <array>
#include <span>
#include <vector>

namespace Zanter {

class INetworkedState;
class PawnSettings;

/// How many projectiles of one kind a skater may have in the arena.
struct ProjectilePoolDefinition {
  ProjectilePoolID m_ProjectileType = ProjectilePoolID::Invalid;
  PoolSize m_PoolSize;

  void InvalidateProjectileType() { m_ProjectileType = ProjectilePoolID::Invalid; }
  static void Describe(Schema<ProjectilePoolDefinition>& schema);
};

/// Every pawn settings asset names one, even if it is empty.
class ProjectilePoolSettings : public Asset {
public:
  std::vector<ProjectilePoolDefinition> m_ProjectilePoolDefinitions;  // several may name one kind
  static void Describe(Schema<ProjectilePoolSettings>& schema);
};

/// What all skaters of a match need together. Each slot is a networked state in every snapshot, so both ends must come
/// to the same numbers.
struct RuntimeProjectilePoolSettings {
  std::array<PoolSize, ProjectilePoolCount> m_RuntimePoolSizes;  // by ProjectilePoolID

  /// Of all players, bots included. One whose settings name no pools ends the count for all after it.
  explicit RuntimeProjectilePoolSettings(std::span<const PawnSettings* const> players);
};

/// By which both ends know a slot: that of the name "SimpleProjectile0", and so on.
TypeSafeID<INetworkedState> ProjectileNetworkId(ProjectilePoolID kind, int slot);

}  // namespace Zanter
