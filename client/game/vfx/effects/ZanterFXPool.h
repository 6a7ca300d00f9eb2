#pragma once
#include "base/pools/ObjectPool.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "shared/vfx/FXPoolInfo.h"

#include <optional>

namespace Zanter {

/// The instances of one template. It grows by one when it runs dry; an instance that was destroyed with the body on
/// which it hung is replaced that way, too.
class ZanterFXPool {
public:
  ZanterFXPool() = default;
  ZanterFXPool(const ZanterFXPool&) = delete;

  // Idle instances rest below the parent.
  void Initialize(const FXPoolInfo* info, Node& parent);
  void Initialize(const Ref<ZanterFXBase>& original, int size, Node& parent);
  bool IsInitialized() const { return m_templateFXPool.has_value(); }
  void ExpandPool(int amount) { m_templateFXPool->ExpandPool(std::max(amount, 0)); }
  /// Destroys the idle instances.
  void TearDown() { m_templateFXPool->Dispose(); }

  // None from a pool without a template.
  /// It comes back by itself when it stops.
  Ref<ZanterFXBase> TriggerFromPool(Node* referential, Animator* animator, const VFXPreset* preset);
  /// Still switched off. The caller gives it back.
  Ref<ZanterFXBase> GetFromPool() { return Lend(false); }
  void ReturnToPool(ZanterFXBase& effect);

  /// With the size that it began with.
  const FXPoolInfo& PoolInfo() const { return m_poolInfo; }
  /// How many it has made.
  int Size() const { return m_templateFXPool ? m_templateFXPool->Size() : 0; }
  int LentCount() const;

private:
  /// Owns an effect, which may hang on something that outlives the pool, such as the camera.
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
