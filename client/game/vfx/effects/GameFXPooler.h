#pragma once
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

/// The effects of one match, which are created before they are needed. An effect without a pool doesn't play. The
/// running match's pooler is found through the world: `GetWorld().Get<GameFXPooler>()`.
class GameFXPooler {
public:
  GameFXPooler();
  ~GameFXPooler();

  /// Where effects rest while nobody shows them. Comes before all pools; without it they rest below Main.
  void Initialize(Ref<Node> owner) { m_owner = owner; }
  Ref<Node> Owner() const { return m_owner; }
  /// Takes back what the sequences of skaters who have left had borrowed.
  void Update();
  /// Nothing is to be done: the pools end with the pooler.
  void TearDown() {}

  // False, and a line in the log, for what can't be pooled or already is.
  bool CreateFXPool(const Ref<ZanterFXBase>& original, int poolSize, bool addToExisting);
  bool CreateFXPoolSequence(const AnimationEventVFXSequencePreset* preset);

  // None without a pool.
  ZanterFXPool* GetFXPool(const Ref<Node>& original) const;
  ZanterFXBaseSequencePool* GetFXPoolSequence(const AnimationEventVFXSequencePreset* preset) const;
  /// Still switched off. The caller gives it back to its pool.
  Ref<ZanterFXBase> GetFXInstance(const Ref<Node>& original) const;
  // These go back by themselves when they stop.
  Ref<ZanterFXBase> TriggerZanterFX(const Ref<ZanterFXBase>& original, Node* referential, Animator* animator,
                                    const VFXPreset* preset) const;
  ZanterFXBaseSequence* TriggerZanterFXSequence(Node* referential, Animator* animator,
                                                const AnimationEventVFXSequencePreset* preset) const;

  const auto& FxPools() const { return m_fxPools; }
  /// The effects that are out of their pools.
  int LentCount() const;

private:
  Ref<Node> m_owner;
  std::unordered_map<int32_t, std::unique_ptr<ZanterFXPool>> m_fxPools;  // by the template's hash
  std::unordered_map<const AnimationEventVFXSequencePreset*, std::unique_ptr<ZanterFXBaseSequencePool>>
      m_fxSequencePools;
};

}  // namespace Zanter
