#pragma once
#include "client/game/ui_toolkit/motion/Tweens.h"
#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/event/Event.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Base of the animations that a UIAnimationSequencer plays: shows a given moment of the animation. Raises
/// m_onAnimationEnd when the time reaches the end, and m_onAnimationStart when it is set to the start or returns there,
/// but not when the animation begins to play.
class UIAnimationProvider : public Component {
public:
  bool m_reversePlayback = false;
  // Deactivate the node before the start, and after the end.
  bool m_inactiveAtStart = false, m_inactiveAtEnd = false;
  Event<> m_onAnimationStart, m_onAnimationEnd;

  /// Time in seconds, which may be before the start or after the end.
  void SetTime(float time);
  virtual float GetDuration() const = 0;
  virtual void Initialise() = 0;
  virtual void DeInitialise() = 0;
  static void Describe(Schema<UIAnimationProvider>&);

protected:
  virtual void SetTimeInternal(float seconds) = 0;
  /// Applies the pose of the last time again, without raising events.
  void Reapply() { SetTimeInternal(m_reversePlayback ? GetDuration() - m_lastTime : m_lastTime); }

private:
  float m_lastTime = 0;
};

/// Plays tweens, whose files must contain `"manuallyUpdated": true`. If the file lists no tweens, those on the same
/// node are used.
class UIAnimationProviderTween : public UIAnimationProvider {
public:
  std::vector<Ref<UITweenBase>> m_tweenBases;

  float GetDuration() const override;
  void Initialise() override;
  void DeInitialise() override;
  void WhenLoaded() override;
  static void Describe(Schema<UIAnimationProviderTween>&);

protected:
  void SetTimeInternal(float seconds) override;
};

/// Plays an animation clip on the nodes and fields below its own node. Function calls that the clip contains are
/// ignored.
class UIAnimationProviderAnimClip : public UIAnimationProvider {
public:
  Ref<AnimationClip> m_animationClip;
  bool m_autoPlayLooping = false;

  float GetDuration() const override { return m_animationClip ? m_animationClip->m_length : 0; }
  void Initialise() override { SetTime(0); }
  void DeInitialise() override { SetTime(0); }
  static void Describe(Schema<UIAnimationProviderAnimClip>&);

protected:
  void SetTimeInternal(float seconds) override;
  void EachFrame() override;

private:
  void FindTargets();

  Ref<AnimationClip> m_foundFor;
  std::vector<Ref<Node>> m_bones;  // in the order of the clip's bones
  std::vector<FieldBinding> m_fields;
  float m_autoPlayTime = 0;
};

/// Plays several animations on one timeline, forwards to its end or backwards to its start. Uses game time.
class UIAnimationSequencer : public Component {
public:
  struct AnimationProvider {
    Ref<UIAnimationProvider> m_uIAnimationProvider;
    float m_startTime = 0;  // seconds after the start of the timeline
    static void Describe(Schema<AnimationProvider>&);
  };
  bool m_playOnEnable = false;
  std::vector<AnimationProvider> m_animations;
  bool m_deactivateOnFinished = false;  // deactivates the node when no animation is running

  float GetDuration() const;
  void SetTime(float time);
  void Initialise();
  void DeInitialise();
  /// AnimateToEnd and AnimateToStart activate the node, unless the timeline is already there. With `skip`, they jump.
  void AnimateToEnd(bool skip);
  void AnimateToStart(bool skip);
  void AnimateToTime(float targetTime, bool skip);
  bool FinishedTransition() const;
  static void Describe(Schema<UIAnimationSequencer>&);

protected:
  void WhenEnabled() override;
  void EachFrame() override;

private:
  float m_currentTime = 0;  // seconds; goes slightly beyond the target time in the last frame of a run
  float m_targetTime = 0, m_targetTimeDelta = 0;
};

}  // namespace Velk::Corvale::Orvix
