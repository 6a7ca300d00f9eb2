#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/abilities/data/ProjectilePoolID.h"
#include "shared/netcode/ticks/GameTime.h"

#include <vector>

namespace Zanter {

class IProjectileHost;
class NetworkedProjectile;
class ProjectilePoolManager;

/// Updates the projectiles that are simulated on this end, and returns finished ones to their pools. Slots that
/// display the server's projectiles aren't updated here.
class ProjectileManager : public ZanterBehaviour {
public:
  static constexpr size_t MaxProjectiles = 63;

  /// The match owns both objects, and this component is on the match's node.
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
