#include "client/game/abilities/projectiles/ProjectilePoolManager.h"

#include "base/logging/Logs.h"
#include "base/pools/IndexedObjectPool.h"
#include "client/game/abilities/projectiles/ProjectileKinds.h"

namespace Zanter {
namespace {

template <class T> class ProjectilePoolHolder final : public IProjectilePoolHolder {
public:
  ProjectilePoolHolder(IProjectileHost& host, std::string name, PoolSize size)
      : m_host(host), m_Name(std::move(name)), m_ProjectilePoolSizeSettings(size) {}

  void Initialize() override {
    const PoolSize size = m_ProjectilePoolSizeSettings;
    if (size.InitialSize() == 0) return;
    const auto create = [&host = m_host](int slot) { return T::Create(host, slot); };
    const auto reset = [](T&) {};  // a slot is reset when its state becomes inactive
    m_ProjectilePool.emplace(size.InitialSize(), create, reset, size.ReallocAmount(), m_Name);
  }
  void OnDestroying() override { m_ProjectilePool.reset(); }

  ProjectileHandle RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile) override {
    if (!m_ProjectilePool) return {};
    T* element = nullptr;
    const int index = m_ProjectilePool->CreateElement(element);
    projectile = element;
    return ProjectileHandle(id, index);
  }
  NetworkedProjectile* GetProjectile(int index, bool logFailure) override {
    return m_ProjectilePool ? m_ProjectilePool->GetElement(index, logFailure) : nullptr;
  }
  void ReturnProjectileToPool(int index) override {
    if (m_ProjectilePool) m_ProjectilePool->ReturnToPool(index);
  }

private:
  IProjectileHost& m_host;
  const std::string m_Name;
  const PoolSize m_ProjectilePoolSizeSettings;
  std::optional<IndexedObjectPool<T>> m_ProjectilePool;  // nullopt if no character in the match needs this kind
};

}  // namespace

void ProjectilePoolManager::InitializePools(IProjectileHost& host, const RuntimeProjectilePoolSettings& sizes) {
  const auto add = [&]<class T>(std::type_identity<T>, const char* name) {
    constexpr auto kind = size_t(T::PoolID);
    m_ProjectilePoolHolders[kind] =
        std::make_unique<ProjectilePoolHolder<T>>(host, name, sizes.m_RuntimePoolSizes[kind]);
  };
  add(std::type_identity<SimpleProjectile>(), "Simple Projectile");
  add(std::type_identity<AoEZoneProjectile>(), "AoEZone Projectile");
  add(std::type_identity<BoomerangProjectile>(), "Boomerang Projectile");
  add(std::type_identity<PlaceableObjectProjectile>(), "PlaceableObject Projectile");
  add(std::type_identity<CosmeticProjectile>(), "Cosmetic Projectile");

  for (size_t kind = 0; kind < ProjectilePoolCount; ++kind) {
    IProjectilePoolHolder* holder =
        FindHolder(ProjectilePoolID(kind),
                   "ProjectilePoolManager - Pool ID {0} has no associated PoolHolder, this will crash as soon as "
                   "somebody tries to use said projectile type.");
    if (holder) holder->Initialize();
  }
}

void ProjectilePoolManager::DestroyPools() {
  for (const auto& holder : m_ProjectilePoolHolders) {
    if (holder) holder->OnDestroying();
  }
}

IProjectilePoolHolder* ProjectilePoolManager::FindHolder(ProjectilePoolID id, std::string_view error) const {
  IProjectilePoolHolder* holder =
      size_t(id) < ProjectilePoolCount ? m_ProjectilePoolHolders[size_t(id)].get() : nullptr;
  if (!holder) Logs::LogError(Logs::Cat::NETWORKOBJECTS, error, id);
  return holder;
}

ProjectileHandle ProjectilePoolManager::RequestProjectile(ProjectilePoolID id, NetworkedProjectile*& projectile) {
  projectile = nullptr;
  IProjectilePoolHolder* holder =
      FindHolder(id, "Trying to request a Projectile of PoolID {0} - but it is not a valid projectile id.");
  return holder ? holder->RequestProjectile(id, projectile) : ProjectileHandle();
}

NetworkedProjectile* ProjectilePoolManager::GetProjectileInternal(ProjectileHandle handle, bool logFailure) {
  IProjectilePoolHolder* holder =
      FindHolder(handle.PoolID(), "Trying to fetch a Projectile of PoolID {0} - but it is not a valid projectile id.");
  return holder ? holder->GetProjectile(handle.PoolEntryIndex(), logFailure) : nullptr;
}

void ProjectilePoolManager::ReturnToPool(ProjectileHandle handle) {
  IProjectilePoolHolder* holder =
      FindHolder(handle.PoolID(), "Trying to return a Projectile of PoolID {0} - but it is not a valid projectile id.");
  if (holder) holder->ReturnProjectileToPool(handle.PoolEntryIndex());
}

}  // namespace Zanter
