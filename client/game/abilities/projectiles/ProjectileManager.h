#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/abilities/data/ProjectilePoolID.h"
#include "shared/netcode/ticks/GameTime.h"

#include <vector>

namespace Zanter {

class IProjectileHost;
class NetworkedProjectile;
class ProjectilePoolManager;

/// Ticks the projectiles that were requested from the pools on this end, and returns those that have ended. The slots
/// that mirror the server need none of this.
class ProjectileManager : public ZanterBehaviour {
public:
  static constexpr size_t MaxProjectiles = 63;

  /// Both belong to the match, on whose node this stands.
  void Initialize(IProjectileHost& host, ProjectilePoolManager& pools);
  void RegisterProjectile(NetworkedProjectile& projectile) const;
  void OnCommandTick(const GameTime& time);

  std::vector<ProjectileHandle> m_ActiveProjectiles;

  static void Describe(Schema<ProjectileManager>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}

  IProjectileHost* m_host = nullptr;
  ProjectilePoolManager* m_pools = nullptr;
  std::vector<size_t> m_ProjectilesToDeactivateIndexes;
};

}  // namespace Zanter
