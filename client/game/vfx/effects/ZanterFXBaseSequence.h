#pragma once
#include "client/game/vfx/effects/ZanterFXPool.h"

#include <array>
#include <span>

namespace Zanter {

class AnimationEventVFXSequencePreset;
class GameFXPooler;
struct EventVFXPreset;

enum class EventVFXSequence : int32_t { Intro, Loop, Outro, Count };

/// An effect that lasts as long as some state: an intro, a loop until it is stopped, and an outro. Each may be missing.
class ZanterFXBaseSequence {
public:
  ZanterFXBaseSequence() = default;
  ZanterFXBaseSequence(const ZanterFXBaseSequence&) = delete;
  ~ZanterFXBaseSequence();

  /// One for each element.
  void OnCreate(std::span<const EventVFXPreset> presets);
  /// Idle, and without effects.
  void Reset();
  /// Borrows its effects.
  void Initialize(const GameFXPooler& pooler, Node* referential, Animator* animator);
  /// None for a missing element, which is over at once.
  Ref<ZanterFXBase> Play(EventVFXSequence element);
  /// Goes on to the outro at once.
  void Stop();
  /// Gives its effects back.
  void ReleaseResources();

  bool IsIdle() const { return m_CurrentSequenceElement == EventVFXSequence::Count; }
  /// What it was playing has been destroyed, with the body on which it hung. It will never end by itself.
  bool IsOrphaned() const { return !IsIdle() && !Current(); }
  /// Changes with each Initialize.
  uint32_t PlayNumber() const { return m_playNumber; }
  bool IsFxSequenceElement(const ZanterFXBase& effect) const;

  Event<ZanterFXBaseSequence&> m_FxSequenceStopped;  // its outro is ending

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
  bool m_SkipToEnd = false;  // from the intro to the outro
  uint32_t m_playNumber = 0;
};

/// The sequences of one preset. They keep their addresses for as long as it lives.
class ZanterFXBaseSequencePool {
public:
  static constexpr int m_PoolSize = 10;

  explicit ZanterFXBaseSequencePool(const AnimationEventVFXSequencePreset* preset);
  ZanterFXBaseSequencePool(const ZanterFXBaseSequencePool&) = delete;

  /// It comes back by itself. None from a pool without a preset.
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
