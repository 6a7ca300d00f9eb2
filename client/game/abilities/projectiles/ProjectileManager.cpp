#include "client/game/abilities/projectiles/ProjectileManager.h"

#include "base/logging/Logs.h"
#include "client/game/abilities/projectiles/NetworkedProjectile.h"
#include "client/game/abilities/projectiles/ProjectilePoolManager.h"

namespace Zanter {

void ProjectileManager::Initialize(IProjectileHost& host, ProjectilePoolManager& pools) {
  m_host = &host;
  m_pools = &pools;
  m_ActiveProjectiles.reserve(MaxProjectiles);
  m_ProjectilesToDeactivateIndexes.reserve(MaxProjectiles);
}

void ProjectileManager::RegisterProjectile(NetworkedProjectile& projectile) const {
  m_host->RegisterNetworkObject(projectile.GetNetworkedState());
}

void ProjectileManager::OnCommandTick(const GameTime& time) {
  for (size_t i = 0; i < m_ActiveProjectiles.size(); ++i) {
    const ProjectileHandle handle = m_ActiveProjectiles[i];
    if (NetworkedProjectile* projectile = m_pools->GetProjectile(handle); !projectile) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "The active projectile list holds an invalid projectile: pool {0}, entry {1}",
                     handle.PoolID(), handle.PoolEntryIndex());
    } else if (projectile->OnCommandTick(time) == ProjectileStatus::Deactivated) {
      m_ProjectilesToDeactivateIndexes.push_back(i);
    }
  }
  for (auto& ended = m_ProjectilesToDeactivateIndexes; !ended.empty(); ended.pop_back()) {
    m_pools->ReturnToPool(m_ActiveProjectiles[ended.back()]);
    m_ActiveProjectiles.erase(m_ActiveProjectiles.begin() + ptrdiff_t(ended.back()));
  }
}

}  // namespace Zanter
