#pragma once
#include "engine/canvas/core/Group.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/math/Curve.h"

#include <span>

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Base of the tweens, which move one property of an element from a start value to an end value in game time. Each
/// start first restores the property's original value, so playing a tween repeatedly doesn't add up. If the file names
/// no target, the tween changes the component on its own node.
class UITweenBase : public Component {
public:
  enum class TweenPlayType { OnceOnEnable, Loop, PingPong, OnceTriggered };
  enum class TweenState { Start, End };

  Curve m_animationCurve = Curve::Line(0, 0, 1, 1);
  float m_duration = 1;  // seconds
  TweenPlayType m_tweenPlayType = TweenPlayType::OnceOnEnable;
  bool m_manuallyUpdated = false;  // if true, the tween doesn't run by itself: a UIAnimationProviderTween sets its time
  bool m_deactivateOnFinished = false;

  float duration() const { return m_duration; }
  TweenPlayType tweenPlayType() const { return m_tweenPlayType; }

  void PlayForward() { Play(TweenState::Start, TweenState::End); }
  void PlayBackward() { Play(TweenState::End, TweenState::Start); }
  /// Stays at the first value for `delay` seconds before it starts.
  void PlayForwardDelay(float delay);
  void PlayBackwardDelay(float delay);
  void JumpToStart() { Play(TweenState::Start, TweenState::Start); }
  void JumpToEnd() { Play(TweenState::End, TweenState::End); }
  /// JumpTo and TweenTo activate the node.
  void JumpTo(TweenState state);
  void TweenTo(TweenState state);
  /// Returns true once a OnceOnEnable tween has reached its end. Always true for manually updated tweens, always false
  /// for the other types.
  bool FinishedTween() const;

  void SetTime(float time);
  void Initialise();
  void DeInitialise();

  static void Describe(Schema<UITweenBase>&);

protected:
  /// InitialiseTween stores the target's original values, and ResetTween restores them.
  virtual void InitialiseTween() = 0;
  virtual void ResetTween() = 0;
  virtual void UpdateTween(float lerpPosition) = 0;

  void WhenEnabled() override;
  void WhenStarted() override;
  void EachFrame() override;

private:
  enum class TweenDelta { TweenToStart, TweenToEnd };

  void Play(TweenState from, TweenState to);
  void PlayOnEnable();
  void Advance(float seconds);

  TweenDelta m_tweenDelta = TweenDelta::TweenToStart;
  TweenState m_tweenState = TweenState::Start;  // the end that the tween reached or jumped to last
  float m_timer = 0, m_delayTimer = 0;
  bool m_initialised = false, m_hasStarted = false;
};

/// Base of the tweens that change colours. They have up to two targets, such as an image and its label.
class UITweenTint : public UITweenBase {
public:
  Ref<Graphic> m_graphic, m_label;
  static void Describe(Schema<UITweenTint>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;

private:
  Colour m_initialGraphicColor = Colour::Transparent, m_initialTextColor = Colour::Transparent;
};

/// Fades its targets. If the file names none, it fades the Group on its node or, if there is none, the Graphic.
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

/// Moves an element. Start and end are offsets from its original position. The curve may go beyond them.
class UITweenPosition : public UITweenBase {
public:
  Vec2 m_startPosition, m_endPosition;
  Ref<RectTransform> m_rectTransform;
  static void Describe(Schema<UITweenPosition>&);

protected:
  void InitialiseTween() override;
  void ResetTween() override;
  void UpdateTween(float lerpPosition) override;

private:
  Vec2 m_initialPosition;
};

/// Moves an element relative to its anchor. Start and end are fractions of the size of another rectangle.
class UITweenNormalizedPos : public UITweenPosition {
public:
  Ref<RectTransform> m_canvasRectTransform;  // if null, the parent's rectangle is used
  static void Describe(Schema<UITweenNormalizedPos>&);

protected:
  void UpdateTween(float lerpPosition) override;
};

/// Scales its own node. Start and end are factors of the original scale. The curve may go beyond them.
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

/// Changes the size of an element. Start and end are factors of its original size.
class UITweenSize : public UITweenBase {
public:
  Vec2 m_startScale{1, 1}, m_endScale{1.1f, 1.1f};
  Ref<RectTransform> m_rectTransform;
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
