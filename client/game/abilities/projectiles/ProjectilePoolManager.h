#pragma once
#include "shared/abilities/data/ProjectilePoolSettings.h"

#include <memory>

namespace Zanter {

class IProjectileHost;
class NetworkedProjectile;

/// The pool of one kind of projectiles.
class IProjectilePoolHolder {
public:
  virtual ~IProjectilePoolHolder() = default;
  virtual void Initialize() = 0;
  virtual void OnDestroying() = 0;
  virtual ProjectileHandle RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile) = 0;
  virtual NetworkedProjectile* GetProjectile(int index, bool logFailure) = 0;
  virtual void ReturnProjectileToPool(int index) = 0;
};

/// Owns the projectile slots of a match. All are made when it begins, as snapshots carry the state of each.
class ProjectilePoolManager {
public:
  /// The host outlives the pools.
  void InitializePools(IProjectileHost& host, const RuntimeProjectilePoolSettings& sizes);
  void DestroyPools();

  // For who simulates projectiles on this end. A bad pool id is logged, and gives nothing.
  ProjectileHandle RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile);
  NetworkedProjectile* GetProjectile(ProjectileHandle handle) { return GetProjectileInternal(handle, true); }
  /// Without a warning about a handle that has been returned.
  NetworkedProjectile* TryGetProjectile(ProjectileHandle handle) { return GetProjectileInternal(handle, false); }
  void ReturnToPool(ProjectileHandle handle);

private:
  NetworkedProjectile* GetProjectileInternal(ProjectileHandle handle, bool logFailure);
  /// `error` has a place for the id.
  IProjectilePoolHolder* FindHolder(ProjectilePoolID id, std::string_view error) const;

  std::array<std::unique_ptr<IProjectilePoolHolder>, ProjectilePoolCount> m_ProjectilePoolHolders;  // by pool id
};

}  // namespace Zanter
