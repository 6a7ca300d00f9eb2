#pragma once
#include "shared/abilities/data/ProjectilePoolSettings.h"

#include <memory>

namespace Zanter {

class IProjectileHost;
class NetworkedProjectile;

/// A pool for one type of projectile.
class IProjectilePoolHolder {
public:
  virtual ~IProjectilePoolHolder() = default;
  virtual void Initialize() = 0;
  virtual void OnDestroying() = 0;
  virtual ProjectileHandle RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile) = 0;
  virtual NetworkedProjectile* GetProjectile(int index, bool logFailure) = 0;
  virtual void ReturnProjectileToPool(int index) = 0;
};

/// Owns all projectile slots of a match. All of them are created when the match begins, because snapshots contain the
/// state of every slot.
class ProjectilePoolManager {
public:
  /// The host must outlive the pools.
  void InitializePools(IProjectileHost& host, const RuntimeProjectilePoolSettings& sizes);
  void DestroyPools();

  // These are for code that simulates projectiles on this end. An invalid pool id is logged, and results in null or an
  // empty handle.
  ProjectileHandle RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile);
  NetworkedProjectile* GetProjectile(ProjectileHandle handle) { return GetProjectileInternal(handle, true); }
  /// Like GetProjectile, but doesn't log a warning if the projectile has already been returned.
  NetworkedProjectile* TryGetProjectile(ProjectileHandle handle) { return GetProjectileInternal(handle, false); }
  void ReturnToPool(ProjectileHandle handle);

private:
  NetworkedProjectile* GetProjectileInternal(ProjectileHandle handle, bool logFailure);
  /// `error` is the log message, with a placeholder for the id.
  IProjectilePoolHolder* FindHolder(ProjectilePoolID id, std::string_view error) const;

  // Indexed by pool id.
  std::array<std::unique_ptr<IProjectilePoolHolder>, ProjectilePoolCount> m_ProjectilePoolHolders;
};

}  // namespace Zanter
