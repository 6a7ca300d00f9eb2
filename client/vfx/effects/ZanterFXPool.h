// Pools of single effects and of sequences.
#pragma once
#include "client/vfx/data/FXPoolInfo.h"
#include "client/vfx/effects/ZanterFXBase.h"

#include <array>
#include <deque>
#include <span>

namespace Zanter {

class AnimationEventVFXSequencePreset;
class GameFXPooler;
struct EventVFXPreset;

/// The instances of one template. It grows by one when it runs dry; an instance that was destroyed with the body on
/// which it hung is replaced that way, too.
class ZanterFXPool {
public:
  /// Idle instances rest below the parent.
  ZanterFXPool(const FXPoolInfo& info, Node& parent);
  ZanterFXPool(const ZanterFXPool&) = delete;
  ~ZanterFXPool();

  /// It comes back by itself when it stops.
  Ref<ZanterFXBase> TriggerFromPool(Node* referential, Animator* animator, const VFXPreset* preset);
  /// Still switched off. The caller gives it back.
  Ref<ZanterFXBase> GetFromPool() { return Lend(Use::Borrowed); }
  void ReturnToPool(ZanterFXBase& effect);
  void ExpandPool(int amount);

  /// With the size that it began with.
  const FXPoolInfo& PoolInfo() const { return m_poolInfo; }
  int Size() const { return int(m_instances.size()); }
  int LentCount() const;

private:
  enum class Use { Idle, Triggered, Borrowed };
  struct Instance {
    Ref<ZanterFXBase> m_effect;
    Use m_use = Use::Idle;
  };

  Ref<ZanterFXBase> Lend(Use use);
  Instance* Find(const ZanterFXBase& effect);
  void OnFxStopped(ZanterFXBase& effect);
  void Rest(Instance& instance) const;

  FXPoolInfo m_poolInfo;
  Ref<Node> m_parent;
  std::vector<Instance> m_instances;
};

enum class EventVFXSequence : int32_t { Intro, Loop, Outro, Count };

/// An effect that lasts as long as some state: an intro, a loop until it is stopped, and an outro. Each may be missing.
class ZanterFXBaseSequence {
public:
  explicit ZanterFXBaseSequence(std::span<const EventVFXPreset> presets) : m_EventVFXPresets(presets) {}
  ZanterFXBaseSequence(const ZanterFXBaseSequence&) = delete;
  ~ZanterFXBaseSequence();

  /// Borrows its effects and plays the first.
  void Start(const GameFXPooler& pooler, Node* referential, Animator* animator);
  /// Goes on to the outro at once.
  void Stop();

  bool IsIdle() const { return m_CurrentSequenceElement == EventVFXSequence::Count; }
  /// Changes with each Start.
  uint32_t PlayNumber() const { return m_playNumber; }
  bool IsFxSequenceElement(const ZanterFXBase& effect) const;

private:
  static constexpr size_t ElementCount = size_t(EventVFXSequence::Count);

  void Play(EventVFXSequence element);
  void OnFxSequenceElementStopping(ZanterFXBase& effect);
  void OnFxSequenceElementStopped(ZanterFXBase& effect) { effect.GetNode().SetActive(false); }
  void Forget(ZanterFXBase& effect) const;
  void ReleaseResources();

  std::span<const EventVFXPreset> m_EventVFXPresets;
  std::array<Ref<ZanterFXBase>, ElementCount> m_ZanterFXBases;
  std::array<ZanterFXPool*, ElementCount> m_ZanterFXPools{};
  Ref<Node> m_referential;
  Ref<Animator> m_animator;
  EventVFXSequence m_CurrentSequenceElement = EventVFXSequence::Count;
  uint32_t m_playNumber = 0;
};

class ZanterFXBaseSequencePool {
public:
  static constexpr int m_PoolSize = 10;

  explicit ZanterFXBaseSequencePool(const AnimationEventVFXSequencePreset& preset);
  ZanterFXBaseSequence& Play(const GameFXPooler& pooler, Node* referential, Animator* animator);

private:
  std::span<const EventVFXPreset> m_presets;
  std::deque<ZanterFXBaseSequence> m_FXSequencePool;  // the idle ones are free
};

}  // namespace Zanter
