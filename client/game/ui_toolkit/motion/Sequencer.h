#pragma once
#include "client/game/ui_toolkit/motion/Tweens.h"
#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/event/Event.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Turns a time into a pose. Its events are raised when the time crosses an end.
class UIAnimationProvider : public Component {
public:
  bool m_reversePlayback = false;
  bool m_inactiveAtStart = false, m_inactiveAtEnd = false;  // its node is off before the start, after the end
  Event<> m_onAnimationStart, m_onAnimationEnd;

  /// Seconds; also before the start and after the end.
  void SetTime(float time);
  virtual float GetDuration() const = 0;
  virtual void Initialise() = 0;
  virtual void DeInitialise() = 0;
  static void Describe(Schema<UIAnimationProvider>&);

protected:
  virtual void SetTimeInternal(float seconds) = 0;
  /// The pose of the last time again, without events.
  void Repose() { SetTimeInternal(m_reversePlayback ? GetDuration() - m_lastTime : m_lastTime); }

private:
  float m_lastTime = 0;
};

/// Drives tweens, which say `"manuallyUpdated": true`. Unless its file lists some, they are those beside it.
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

/// Samples a clip's bones and fields on its node. The clip's calls aren't made.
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
  std::vector<Ref<Node>> m_bones;  // as the clip lists them
  std::vector<FieldPlace> m_fields;
  float m_autoPlayTime = 0;
};

/// Places providers on one time line, and runs that to its end or back, on the game's time.
class UIAnimationSequencer : public Component {
public:
  struct AnimationProvider {
    Ref<UIAnimationProvider> m_uIAnimationProvider;
    float m_startTime = 0;  // seconds on the time line
    static void Describe(Schema<AnimationProvider>&);
  };
  bool m_playOnEnable = false;
  std::vector<AnimationProvider> m_animations;
  bool m_deactivateOnFinished = false;  // its node is off whenever it is idle

  float GetDuration() const;
  void SetTime(float time);
  void Initialise();
  void DeInitialise();
  /// These two switch its node on, unless it is there already.
  void AnimateToEnd(bool skip);
  void AnimateToStart(bool skip);
  void AnimateToTime(float targetTime, bool skip);
  bool FinishedTransition() const;
  static void Describe(Schema<UIAnimationSequencer>&);

protected:
  void WhenEnabled() override;
  void EachFrame() override;

private:
  float m_currentTime = 0;  // the last step of a run passes the target
  float m_targetTime = 0, m_targetTimeDelta = 0;
};

}  // namespace Velk::Corvale::Orvix
