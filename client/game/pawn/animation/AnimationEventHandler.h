#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/pools/ObjectPool.h"
#include "engine/animation/AnimationState.h"

#include <map>

namespace Engine {
class Animator;
class Asset;
}  // namespace Engine

namespace Tessaryn::Sound {
class SoundEmitter;
}

namespace Zanter {

class AnimationEventAudioPreset;
class AnimationEventVFXPreset;
class PlayerAudioManager;

/// Plays the visual effects that a skater's animation clips trigger.
class IAnimationEventVFXPlayer {
public:
  virtual void Play(const AnimationEventVFXPreset& preset, Animator& animator) = 0;

protected:
  ~IAnimationEventVFXPlayer() = default;
};

/// Filters the events of animation clips. It rejects events of clips with a small weight, and repeated calls of a
/// function until RemoveCoolDown is called.
class AnimationEventValidator : public ZanterBehaviour {
public:
  bool ValidateEvent(NameId function, float clipWeight);
  bool ValidateEventCoolDown(NameId function) { return m_AnimEventTimers[function.Hash()].m_timeRemaining == 0; }
  void RemoveCoolDown(NameId function) { m_AnimEventTimers.erase(function.Hash()); }

  static void Describe(Schema<AnimationEventValidator>& schema);

private:
  struct EventCoolDown {
    float m_timeRemaining = 0;
    double m_lastEventTime = 0;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  float m_coolDownBetweenSameEvent = 0.4f;  // seconds, but it never runs down; 0 allows repeated calls
  float m_minAnimWeightThreshold = 0.2f;
  std::map<uint32_t, EventCoolDown> m_AnimEventTimers;  // the key is the hash of the function's name
};

/// Converts the timed calls in animation clips into sounds and effects. It is on the node of a body's animator.
///
///     { "time": 0.2, "call": ":PlaySound", "asset": "Sounds/Events/Skate_Push" }
///
/// If several clips are blended, only the events of the one with the largest weight are played. This doesn't apply to
/// ApplyAnimationEventData, which is therefore for actions: they would be silent while they fade in.
class AnimationEventHandler : public ZanterBehaviour {
public:
  /// Sets the players of sounds and effects. The pawn owns both, and they outlive its bodies. Either may be null.
  void Setup(const Zanter::PlayerAudioManager* audio, IAnimationEventVFXPlayer* effects);

  // Functions that clips call. An asset of another class is ignored.
  void PlaySound(Ref<Asset> soundEventData) { OnAnimEventPlaySound(soundEventData); }
  /// Only plays the sound if no clip on layer 0 has a larger weight.
  void OnAnimEventPlaySound(Ref<Asset> soundEventData);
  /// While the layer is blending between states, the effects of all clips are played, unless the options contain a "t".
  void OnAnimEventVFX(Ref<Asset> preset, float layer, std::string options);
  /// Plays a preset of sounds, or the one that replaces it for this skater. Stoppable sounds end when the animator
  /// leaves the state of the clip.
  void ApplyAnimationEventData(Ref<Asset> audioPreset);

  /// Stops the stoppable sounds of states that the animator has left, and removes those that have ended.
  void UpdateStoppableAnimEventInfosStatus();
  /// Asks the validator whether the current call may be processed.
  bool CanProcessAnimationEvent(NameId function) const;

  Ref<Tessaryn::Sound::SoundEmitter> SoundEmitter() const { return m_SoundEmitter; }
  const Zanter::PlayerAudioManager* PlayerAudioManager() const { return m_PlayerAudioManager; }
  IAnimationEventVFXPlayer* PlayerVFXManager() const { return m_PlayerVFXManager; }

  static void Describe(Schema<AnimationEventHandler>& schema);

private:
  static constexpr int StoppableCapacity = 20;

  struct ActiveAnimEventInfo {
    ActiveAnimEventInfo() { m_activeGenericPlayingIDs.reserve(15); }

    Ref<AnimationEventAudioPreset> m_preset;
    AnimationState m_state;  // the state whose clip started the sounds
    std::vector<uint32_t> m_activeGenericPlayingIDs;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}

  bool IsHeaviestClip(int layer, bool acceptsTransitions) const;
  /// Updates the sounds of one event. Returns true if they have ended or were stopped now.
  bool UpdateStatus(const ActiveAnimEventInfo& info) const;
  void StopSounds(const ActiveAnimEventInfo& info) const;

  Ref<Animator> m_animator;
  Ref<AnimationEventValidator> m_animationEventValidator;
  Ref<Tessaryn::Sound::SoundEmitter> m_SoundEmitter;
  const Zanter::PlayerAudioManager* m_PlayerAudioManager = nullptr;
  IAnimationEventVFXPlayer* m_PlayerVFXManager = nullptr;
  ObjectPool<ActiveAnimEventInfo> m_stoppableAnimEventInfoPool{"AnimationEventHandler", StoppableCapacity};
  std::vector<std::unique_ptr<ActiveAnimEventInfo>> m_stoppableAnimEventInfos;  // oldest first
};

/// Handles animation events of a skater's body.
class PlayerAnimationEventHandler : public AnimationEventHandler {};

}  // namespace Zanter
