#pragma once
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/math/Curve.h"

#include <span>

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Moves one property of an element from a start to an end value, on the game's time. Every (re)start first undoes its
/// own effect and then measures from what it finds, so playing twice adds nothing up. A target that the file leaves out
/// is the one beside the tween.
class UITweenBase : public Component {
public:
  enum class TweenPlayType { OnceOnEnable, Loop, PingPong, OnceTriggered };
  enum class TweenState { Start, End };

  Curve m_animationCurve = Curve::Line(0, 0, 1, 1);
  float m_duration = 1;  // seconds
  TweenPlayType m_tweenPlayType = TweenPlayType::OnceOnEnable;
  bool m_manuallyUpdated = false;  // never runs by itself: a provider sets its time
  bool m_deactivateOnFinished = false;

  float duration() const { return m_duration; }
  TweenPlayType tweenPlayType() const { return m_tweenPlayType; }

  void PlayForward() { Play(TweenState::Start, TweenState::End); }
  void PlayBackward() { Play(TweenState::End, TweenState::Start); }
  /// It holds its first value for so many seconds.
  void PlayForwardDelay(float delay);
  void PlayBackwardDelay(float delay);
  void JumpToStart() { Play(TweenState::Start, TweenState::Start); }
  void JumpToEnd() { Play(TweenState::End, TweenState::End); }
  /// Both switch its node on.
  void JumpTo(TweenState state);
  void TweenTo(TweenState state);
  /// Only a OnceOnEnable tween ever finishes; a manually updated one always has.
  bool FinishedTween() const;

  void SetTime(float time);
  void Initialise();
  void DeInitialise();

  static void Describe(Schema<UITweenBase>&);

protected:
  /// Captures the target's values, and gives them back.
  virtual void InitialiseTween() = 0;
  virtual void ResetTween() = 0;
  virtual void UpdateTween(float lerpPosition) = 0;

  void WhenEnabled() override;
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDisabled() override;

private:
  enum class TweenDelta { TweenToStart, TweenToEnd };

  void Play(TweenState from, TweenState to);
  void PlayOnEnable();
  void Advance(float seconds);

  TweenDelta m_tweenDelta = TweenDelta::TweenToStart;
  TweenState m_tweenState = TweenState::Start;  // the end that it last reached or jumped to
  float m_timer = 0, m_delayTimer = 0;
  bool m_initialised = false, m_hasStarted = false;
};

/// What tweens of colours share: up to two graphics, such as a picture and its label.
class UITweenTint : public UITweenBase {
public:
  Ref<Graphic> m_graphic, m_label;
  static void Describe(Schema<UITweenTint>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;

private:
  Colour m_initialGraphicColor = Colour::Clear, m_initialTextColor = Colour::Clear;
};

/// Without any target it fades the group beside it, or else the graphic.
class UITweenAlpha : public UITweenTint {
public:
  float m_startAlpha = 1, m_endAlpha = 0;
  Ref<Group> m_canvasGroup;
  static void Describe(Schema<UITweenAlpha>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;
  void UpdateTween(float lerpPosition) override;

private:
  float m_initialCanvasGroupAlpha = 1;
};

class UITweenColor : public UITweenTint {
public:
  Colour m_startColor = Colour::Black, m_endColor = Colour::White;
  static void Describe(Schema<UITweenColor>&);

protected:
  void InitialiseTween() override;
  void UpdateTween(float lerpPosition) override;
};

/// Start and end are offsets from where the element was. A curve may overshoot.
class UITweenPosition : public UITweenBase {
public:
  Vec2 m_startPosition, m_endPosition;
  Ref<Rect> m_rectTransform;
  static void Describe(Schema<UITweenPosition>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;
  void UpdateTween(float lerpPosition) override;

private:
  Vec2 m_initialPosition;
};

/// Start and end are fractions of a rectangle's size, counted from the element's anchor.
class UITweenNormalizedPos : public UITweenPosition {
public:
  Ref<Rect> m_canvasRectTransform;  // none: the parent's
  static void Describe(Schema<UITweenNormalizedPos>&);

protected:
  void UpdateTween(float lerpPosition) override;
};

/// Factors of its own node's scale. A curve may overshoot.
class UITweenScale : public UITweenBase {
public:
  Vec2 m_startScale{1, 1}, m_endScale{1.1f, 1.1f};
  static void Describe(Schema<UITweenScale>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;
  void UpdateTween(float lerpPosition) override;

private:
  Vec2 m_initialScale;
};

/// Factors of an element's size.
class UITweenSize : public UITweenBase {
public:
  Vec2 m_startScale{1, 1}, m_endScale{1.1f, 1.1f};
  Ref<Rect> m_rectTransform;
  static void Describe(Schema<UITweenSize>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;
  void UpdateTween(float lerpPosition) override;

private:
  Vec2 m_initialSize;
};

struct UITweenHelpers {
  using Tweens = std::span<const Ref<UITweenBase>>;
  using TweenState = UITweenBase::TweenState;

  static bool HasTransitionFinished(Tweens tweens);
  static void JumpTo(Tweens tweens, TweenState state) { GoToState(tweens, state, true); }
  static void TweenTo(Tweens tweens, TweenState state) { GoToState(tweens, state, false); }
  static void GoToState(Tweens tweens, TweenState state, bool instantJump);
};

}  // namespace Velk::Corvale::Orvix
