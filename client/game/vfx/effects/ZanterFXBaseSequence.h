#pragma once
#include "client/game/vfx/effects/ZanterFXPool.h"

#include <array>
#include <span>

namespace Zanter {

class AnimationEventVFXSequencePreset;
class GameFXPooler;
struct EventVFXPreset;

enum class EventVFXSequence : int32_t { Intro, Loop, Outro, Count };

/// An effect that lasts as long as a state. It consists of an intro, a loop that plays until Stop is called, and an
/// outro. Each of them is optional.
class ZanterFXBaseSequence {
public:
  ZanterFXBaseSequence() = default;
  ZanterFXBaseSequence(const ZanterFXBaseSequence&) = delete;
  ~ZanterFXBaseSequence();

  /// `presets` has one entry for each element.
  void OnCreate(std::span<const EventVFXPreset> presets);
  /// Makes the sequence idle and removes its effects.
  void Reset();
  /// Borrows the effects from their pools.
  void Initialize(const GameFXPooler& pooler, Node* referential, Animator* animator);
  /// Returns null if the sequence doesn't have this element, which then ends immediately.
  Ref<ZanterFXBase> Play(EventVFXSequence element);
  /// Continues with the outro immediately.
  void Stop();
  /// Returns the effects to their pools.
  void ReleaseResources();

  bool IsIdle() const { return m_CurrentSequenceElement == EventVFXSequence::Count; }
  /// Returns whether the current effect was destroyed together with the body to which it was attached. Such a sequence
  /// never ends by itself.
  bool IsOrphaned() const { return !IsIdle() && !Current(); }
  /// Changes with each Initialize.
  uint32_t PlayNumber() const { return m_playNumber; }
  bool IsFxSequenceElement(const ZanterFXBase& effect) const;

  Event<ZanterFXBaseSequence&> m_FxSequenceStopped;  // raised when the outro is about to end

private:
  static constexpr size_t ElementCount = size_t(EventVFXSequence::Count);

  const Ref<ZanterFXBase>& Current() const { return m_ZanterFXBases[size_t(m_CurrentSequenceElement)]; }
  void Advance();
  void OnFxSequenceElementStopping(ZanterFXBase& effect);
  void OnFxSequenceElementStopped(ZanterFXBase& effect);
  void Forget(ZanterFXBase& effect) const;

  std::span<const EventVFXPreset> m_EventVFXPresets;
  std::array<Ref<ZanterFXBase>, ElementCount> m_ZanterFXBases;
  std::array<ZanterFXPool*, ElementCount> m_ZanterFXPools{};
  Ref<Node> m_referential;
  Ref<Animator> m_animator;
  EventVFXSequence m_CurrentSequenceElement = EventVFXSequence::Count;
  bool m_SkipToEnd = false;  // go from the intro directly to the outro
  uint32_t m_playNumber = 0;
};

/// A pool of sequences for one preset. The addresses of the sequences don't change while the pool exists.
class ZanterFXBaseSequencePool {
public:
  static constexpr int m_PoolSize = 10;

  explicit ZanterFXBaseSequencePool(const AnimationEventVFXSequencePreset* preset);
  ZanterFXBaseSequencePool(const ZanterFXBaseSequencePool&) = delete;

  /// Plays a sequence, which returns to the pool by itself when it has ended. Returns null if the pool has no preset.
  ZanterFXBaseSequence* Play(const GameFXPooler& pooler, Node* referential, Animator* animator);
  void ReleaseOrphans();

private:
  std::unique_ptr<ZanterFXBaseSequence> OnCreatePoolFXSequenceInstance();
  void OnFxSequenceStopped(ZanterFXBaseSequence& sequence);

  const AnimationEventVFXSequencePreset* m_AnimationEventPresetSequence;
  ObjectPool<ZanterFXBaseSequence> m_FXSequencePool;
  std::vector<std::unique_ptr<ZanterFXBaseSequence>> m_playing;
};

}  // namespace Zanter
