#pragma once
#include "base/pools/ObjectPool.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "shared/vfx/FXPoolInfo.h"

#include <optional>

namespace Zanter {

/// A pool of effects that were created from one template. If it is empty, it creates one more effect. This also
/// replaces effects that were destroyed together with the body to which they were attached.
class ZanterFXPool {
public:
  ZanterFXPool() = default;
  ZanterFXPool(const ZanterFXPool&) = delete;

  // `parent` is the parent node of effects that aren't in use.
  void Initialize(const FXPoolInfo* info, Node& parent);
  void Initialize(const Ref<ZanterFXBase>& original, int size, Node& parent);
  bool IsInitialized() const { return m_templateFXPool.has_value(); }
  void ExpandPool(int amount) { m_templateFXPool->ExpandPool(std::max(amount, 0)); }
  /// Destroys the effects that aren't in use.
  void TearDown() { m_templateFXPool->Dispose(); }

  // These return null if the pool has no template.
  /// Plays an effect, which returns to the pool by itself when it stops.
  Ref<ZanterFXBase> TriggerFromPool(Node* referential, Animator* animator, const VFXPreset* preset);
  /// Borrows an effect, which is still inactive. The caller must return it with ReturnToPool.
  Ref<ZanterFXBase> GetFromPool() { return Lend(false); }
  void ReturnToPool(ZanterFXBase& effect);

  /// Returns the template and the initial size of the pool.
  const FXPoolInfo& PoolInfo() const { return m_poolInfo; }
  /// Returns the number of effects that the pool has created.
  int Size() const { return m_templateFXPool ? m_templateFXPool->Size() : 0; }
  int LentCount() const;

private:
  /// Owns one effect. The effect may be attached to a node that outlives the pool, such as the camera.
  struct Instance {
    ~Instance();
    ZanterFXPool* m_pool = nullptr;
    Ref<ZanterFXBase> m_effect;
    bool m_returnsWhenStopped = false;
  };
  using Instances = std::vector<std::unique_ptr<Instance>>;

  std::unique_ptr<Instance> OnCreatePoolFXInstance();
  Ref<ZanterFXBase> Lend(bool returnsWhenStopped);
  Instances::iterator FindLent(const ZanterFXBase& effect);
  void OnFxStopped(ZanterFXBase& effect);
  void TakeBack(Instances::iterator lent);
  void Rest(Node& effect) const;

  FXPoolInfo m_poolInfo;
  Ref<Node> m_parent;
  std::optional<ObjectPool<Instance>> m_templateFXPool;
  Instances m_lent;
};

}  // namespace Zanter
