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

/// The number of projectiles of one kind that a skater can have in the arena.
struct ProjectilePoolDefinition {
  ProjectilePoolID m_ProjectileType = ProjectilePoolID::Invalid;
  PoolSize m_PoolSize;

  void InvalidateProjectileType() { m_ProjectileType = ProjectilePoolID::Invalid; }
  static void Describe(Schema<ProjectilePoolDefinition>& schema);
};

/// The projectile pools of a skater. Every PawnSettings asset must refer to one, even if it is empty.
class ProjectilePoolSettings : public Asset {
public:
  std::vector<ProjectilePoolDefinition> m_ProjectilePoolDefinitions;  // several entries may have the same type
  static void Describe(Schema<ProjectilePoolSettings>& schema);
};

/// The total pool sizes for all skaters of a match. Each projectile has a networked state in every snapshot, so client
/// and server must calculate the same numbers.
struct RuntimeProjectilePoolSettings {
  std::array<PoolSize, ProjectilePoolCount> m_RuntimePoolSizes;  // indexed by ProjectilePoolID

  /// Pass the settings of all players, including bots. If settings without pools are found, the remaining ones are
  /// ignored.
  explicit RuntimeProjectilePoolSettings(std::span<const PawnSettings* const> players);
};

/// Returns the network id of a projectile, which client and server derive from its name, such as "SimpleProjectile0".
TypeSafeID<INetworkedState> ProjectileNetworkId(ProjectilePoolID kind, int slot);

}  // namespace Zanter
