#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "base/pools/IndexedPoolHandle.h"
#include "shared/abilities/system/IAbilityVisuals.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"

namespace Zanter {

/// Pools of visuals for projectiles and abilities. The visuals are created before the match begins and are then
/// borrowed. A handle identifies a borrowed visual until it is returned.
class NetworkedTemplatePoolManager final : public IAbilityVisuals {
public:
  void InitializePools(World& world, const RuntimeNetworkedTemplatePoolSettings& settings);
  /// Doesn't destroy the visuals, because they are destroyed with the scene.
  void DestroyPools();

  /// Borrows a visual. It is inactive, and still has the pool's node as its parent. `component` is null if there is no
  /// such pool.
  template <class T> Handle RequestNetworkedTemplate(NetworkedTemplatePoolID id, Ref<T>& component) {
    Ref<Component> any;
    const Handle handle = Request(id, any);
    component = dynamic_cast<T*>(any.Get());
    return handle;
  }
  /// Returns null and logs an error if the handle isn't valid.
  template <class T> Ref<T> GetNetworkedTemplate(Handle handle) { return dynamic_cast<T*>(Get(handle, true)); }
  template <class T> Ref<T> TryGetNetworkedTemplate(Handle handle) { return dynamic_cast<T*>(Get(handle, false)); }
  void ReturnToPool(Handle handle);

  Handle RequestVisual(NetworkedTemplatePoolID pool, Ref<Node>& visual) override;
  void PlayVisual(Handle visual, ProjectileEventType event, PawnProto& owner) override;
  void ReturnVisual(Handle visual) override { ReturnToPool(visual); }

  const RuntimeNetworkedTemplatePoolSettings& RuntimePoolSettings() const { return m_RuntimePoolSettings; }

private:
  using Pool = IndexedObjectPool<Component>;
  struct Kind;
  static const Kind s_kinds[];

  Ref<Component> Make(NetworkedTemplatePoolID id);
  Handle Request(NetworkedTemplatePoolID id, Ref<Component>& component);
  Component* Get(Handle handle, bool logFailure);
  /// Returns null and logs the reason if there is no such pool. `action` completes the log message, such as "fetched".
  Pool* Find(NetworkedTemplatePoolID id, std::string_view action);

  Ref<Node> m_ProjectileContainer;  // parent of the visuals that aren't in use
  RuntimeNetworkedTemplatePoolSettings m_RuntimePoolSettings;
  std::array<std::unique_ptr<Pool>, RuntimeNetworkedTemplatePoolSettings::PoolCount> m_pools;
};

}  // namespace Zanter
