#pragma once
#include "base/pools/IndexedObjectPool.h"
#include "base/pools/IndexedPoolHandle.h"
#include "shared/abilities/system/IAbilityVisuals.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"

namespace Zanter {

/// Makes what projectiles and abilities look like before the match begins, and lends it out. A handle stands for an
/// instance until that is returned.
class NetworkedTemplatePoolManager final : public IAbilityVisuals {
public:
  void InitializePools(World& world, const RuntimeNetworkedTemplatePoolSettings& settings);
  /// The instances go with the scene.
  void DestroyPools();

  /// The instance is switched off and lies among the others until somebody changes that.
  template <class T> Handle RequestNetworkedTemplate(NetworkedTemplatePoolID id, Ref<T>& component) {
    Ref<Component> any;
    const Handle handle = Request(id, any);
    component = dynamic_cast<T*>(any.Get());
    return handle;
  }
  /// None, and a log line, when the handle stands for nothing.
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
  /// None, and a log line, when there is no such pool.
  Pool* Find(NetworkedTemplatePoolID id, std::string_view wish);

  Ref<Node> m_ProjectileContainer;  // where instances rest
  RuntimeNetworkedTemplatePoolSettings m_RuntimePoolSettings;
  std::array<std::unique_ptr<Pool>, RuntimeNetworkedTemplatePoolSettings::PoolCount> m_pools;
};

}  // namespace Zanter
