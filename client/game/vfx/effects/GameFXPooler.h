#pragma once
#include "engine/math/Vec3.h"
#include "engine/object/Object.h"

#include <memory>
#include <unordered_map>

namespace Engine {
class Animator;
class Node;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

class AnimationEventVFXSequencePreset;
class ZanterFXBase;
class ZanterFXBaseSequence;
class ZanterFXBaseSequencePool;
class ZanterFXPool;
struct VFXPreset;

/// The pools of effects for one match. All effects are created before they are needed, and an effect without a pool
/// can't be played. The pooler of the running match is available from the world: `GetWorld().Get<GameFXPooler>()`.
class GameFXPooler {
public:
  GameFXPooler();
  ~GameFXPooler();

  /// Sets the parent node of effects that aren't in use. Must be called before pools are created; otherwise the parent
  /// is Main's node.
  void Initialize(Ref<Node> owner) { m_owner = owner; }
  Ref<Node> Owner() const { return m_owner; }
  /// Takes back the effects of sequences whose skaters have been destroyed.
  void Update();
  /// Does nothing, because the destructor releases the pools.
  void TearDown() {}

  // These return false and log the reason if the effect can't be pooled or already has a pool.
  bool CreateFXPool(const Ref<ZanterFXBase>& original, int poolSize, bool addToExisting);
  bool CreateFXPoolSequence(const AnimationEventVFXSequencePreset* preset);

  // These return null if there is no pool.
  ZanterFXPool* GetFXPool(const Ref<Node>& original) const;
  ZanterFXBaseSequencePool* GetFXPoolSequence(const AnimationEventVFXSequencePreset* preset) const;
  /// Borrows an effect, which is still inactive. The caller must return it to its pool.
  Ref<ZanterFXBase> GetFXInstance(const Ref<Node>& original) const;
  // These play an effect, which returns to its pool by itself when it stops.
  Ref<ZanterFXBase> TriggerZanterFX(const Ref<ZanterFXBase>& original, Node* referential, Animator* animator,
                                    const VFXPreset* preset) const;
  /// Plays an effect that stays at this place. Does nothing if there is no pool.
  void PlayAt(Vec3 place, const Ref<ZanterFXBase>& original) const;
  ZanterFXBaseSequence* TriggerZanterFXSequence(Node* referential, Animator* animator,
                                                const AnimationEventVFXSequencePreset* preset) const;

  const auto& FxPools() const { return m_fxPools; }
  /// Returns the number of effects that are currently borrowed.
  int LentCount() const;

private:
  Ref<Node> m_owner;
  std::unordered_map<int32_t, std::unique_ptr<ZanterFXPool>> m_fxPools;  // indexed by the hash of the template
  std::unordered_map<const AnimationEventVFXSequencePreset*, std::unique_ptr<ZanterFXBaseSequencePool>>
      m_fxSequencePools;
};

}  // namespace Zanter
