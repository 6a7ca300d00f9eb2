#include "client/game/ui_toolkit/motion/Tweens.h"

#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {
namespace {

Vec2 LerpUnclamped(Vec2 from, Vec2 to, float fraction) { return from + (to - from) * fraction; }

}  // namespace

void UITweenBase::Initialise() {
  DeInitialise();
  InitialiseTween();
  m_initialised = true;
}

void UITweenBase::DeInitialise() {
  if (std::exchange(m_initialised, false)) ResetTween();
}

void UITweenBase::SetTime(float time) {
  if (!m_initialised) Initialise();
  UpdateTween(m_animationCurve.At(m_duration > 0 ? time / m_duration : 1));
}

void UITweenBase::Play(TweenState from, TweenState to) {
  JumpTo(from);
  TweenTo(to);
}

void UITweenBase::PlayForwardDelay(float delay) {
  m_delayTimer = delay;
  PlayForward();
}

void UITweenBase::PlayBackwardDelay(float delay) {
  m_delayTimer = delay;
  PlayBackward();
}

void UITweenBase::JumpTo(TweenState state) {
  TweenTo(state);
  m_tweenState = state;  // set after TweenTo, because activating the node may have started the tween
  m_timer = state == TweenState::End ? m_duration : 0;
  UpdateTween(m_animationCurve.At(state == TweenState::End ? 1 : 0));
}

void UITweenBase::TweenTo(TweenState state) {
  Initialise();
  GetNode().SetActive(true);
  m_tweenDelta = state == TweenState::End ? TweenDelta::TweenToEnd : TweenDelta::TweenToStart;
  Advance(m_delayTimer > 0 ? 0 : GetWorld().GetTime().Delta());
}

void UITweenBase::Advance(float seconds) {
  const bool isForward = m_tweenDelta == TweenDelta::TweenToEnd;
  m_timer += isForward ? seconds : -seconds;
  if (m_timer > m_duration || m_timer < 0) {
    if (m_tweenPlayType == TweenPlayType::Loop) {
      m_timer += isForward ? -m_duration : m_duration;
    } else if (m_tweenPlayType == TweenPlayType::PingPong) {
      m_timer = (isForward ? 2 * m_duration : 0) - m_timer;
      m_tweenDelta = isForward ? TweenDelta::TweenToStart : TweenDelta::TweenToEnd;
    } else {
      m_tweenState = isForward ? TweenState::End : TweenState::Start;
    }
  }
  m_timer = Clamp(m_timer, 0, m_duration);
  UpdateTween(m_animationCurve.At(m_duration > 0 ? m_timer / m_duration : float(isForward)));
}

bool UITweenBase::FinishedTween() const {
  if (m_manuallyUpdated) return true;
  const bool hasArrived = (m_tweenDelta == TweenDelta::TweenToEnd) == (m_tweenState == TweenState::End);
  return m_tweenPlayType == TweenPlayType::OnceOnEnable && hasArrived;
}

void UITweenBase::PlayOnEnable() {
  if (!m_manuallyUpdated && m_tweenPlayType != TweenPlayType::OnceTriggered) PlayForward();
}

void UITweenBase::WhenEnabled() {
  if (m_hasStarted) PlayOnEnable();
}

void UITweenBase::WhenStarted() {
  m_hasStarted = true;
  if (!m_initialised) Initialise();  // a binder or provider may have initialised it already
  PlayOnEnable();
}

void UITweenBase::EachFrame() {
  const float seconds = GetWorld().GetTime().Delta();
  if (FinishedTween()) {
    if (m_deactivateOnFinished) GetNode().SetActive(false);
  } else if (m_delayTimer > 0) {
    m_delayTimer -= seconds;
  } else {
    Advance(seconds);
  }
}

void UITweenBase::Describe(Schema<UITweenBase>& s) {
  using Self = UITweenBase;
  s.Fields<&Self::m_animationCurve, &Self::m_duration, &Self::m_tweenPlayType, &Self::m_manuallyUpdated,
           &Self::m_deactivateOnFinished>();
  s.Calls<&Self::PlayForward, &Self::PlayBackward, &Self::PlayForwardDelay, &Self::PlayBackwardDelay,
          &Self::JumpToStart, &Self::JumpToEnd>();
}

// Colours

void UITweenTint::InitialiseTween() {
  if (m_graphic) m_initialGraphicColor = m_graphic->m_tint;
  if (m_label) m_initialTextColor = m_label->m_tint;
}

void UITweenTint::ResetTween() {
  if (m_graphic) m_graphic->m_tint = m_initialGraphicColor;
  if (m_label) m_label->m_tint = m_initialTextColor;
}

void UITweenTint::Describe(Schema<UITweenTint>& s) { s.Optional<&UITweenTint::m_graphic, &UITweenTint::m_label>(); }

void UITweenAlpha::InitialiseTween() {
  if (!m_graphic && !m_label && !m_canvasGroup) {
    m_canvasGroup = GetNode().Find<Group>();
    if (!m_canvasGroup) m_graphic = GetNode().Find<Graphic>();
  }
  UITweenTint::InitialiseTween();
  if (m_canvasGroup) m_initialCanvasGroupAlpha = m_canvasGroup->m_opacity;
}

void UITweenAlpha::ResetTween() {
  UITweenTint::ResetTween();
  if (m_canvasGroup) m_canvasGroup->m_opacity = m_initialCanvasGroupAlpha;
}

void UITweenAlpha::UpdateTween(float lerpPosition) {
  const float alpha = Lerp(m_startAlpha, m_endAlpha, lerpPosition);
  if (m_graphic) m_graphic->m_tint.a = alpha;
  if (m_label) m_label->m_tint.a = alpha;
  if (m_canvasGroup) m_canvasGroup->m_opacity = alpha;
}

void UITweenAlpha::Describe(Schema<UITweenAlpha>& s) {
  s.Fields<&UITweenAlpha::m_startAlpha, &UITweenAlpha::m_endAlpha>().Optional<&UITweenAlpha::m_canvasGroup>();
}

void UITweenColor::InitialiseTween() {
  if (!m_graphic && !m_label) m_graphic = GetNode().Find<Graphic>();
  UITweenTint::InitialiseTween();
}

void UITweenColor::UpdateTween(float lerpPosition) {
  const Colour colour = Lerp(m_startColor, m_endColor, lerpPosition);
  if (m_graphic) m_graphic->m_tint = colour;
  if (m_label) m_label->m_tint = colour;
}

void UITweenColor::Describe(Schema<UITweenColor>& s) {
  s.Fields<&UITweenColor::m_startColor, &UITweenColor::m_endColor>();
}

// Positions and sizes

void UITweenPosition::InitialiseTween() {
  if (!m_rectTransform) m_rectTransform = RectTransform::Of(GetNode());
  m_initialPosition = m_rectTransform->m_offset;
}

void UITweenPosition::ResetTween() { m_rectTransform->m_offset = m_initialPosition; }

void UITweenPosition::UpdateTween(float lerpPosition) {
  m_rectTransform->m_offset = m_initialPosition + LerpUnclamped(m_startPosition, m_endPosition, lerpPosition);
}

void UITweenPosition::Describe(Schema<UITweenPosition>& s) {
  s.Fields<&UITweenPosition::m_startPosition, &UITweenPosition::m_endPosition>();
  s.Optional<&UITweenPosition::m_rectTransform>();
}

void UITweenNormalizedPos::UpdateTween(float lerpPosition) {
  if (!m_canvasRectTransform) m_canvasRectTransform = GetNode().Parent()->Find<RectTransform>(In::Parents);
  m_rectTransform->m_offset =
      Scale(LerpUnclamped(m_startPosition, m_endPosition, lerpPosition), m_canvasRectTransform->Size());
}

void UITweenNormalizedPos::Describe(Schema<UITweenNormalizedPos>& s) {
  s.Optional<&UITweenNormalizedPos::m_canvasRectTransform>();
}

void UITweenScale::InitialiseTween() {
  const Vec3 scale = GetNode().LocalPose().m_scale;
  m_initialScale = {scale.x, scale.y};
}

void UITweenScale::ResetTween() { GetNode().SetLocalScale({m_initialScale.x, m_initialScale.y, 0}); }

void UITweenScale::UpdateTween(float lerpPosition) {
  const Vec2 scale = Scale(m_initialScale, LerpUnclamped(m_startScale, m_endScale, lerpPosition));
  GetNode().SetLocalScale({scale.x, scale.y, 0});
}

void UITweenScale::Describe(Schema<UITweenScale>& s) {
  s.Fields<&UITweenScale::m_startScale, &UITweenScale::m_endScale>();
}

void UITweenSize::InitialiseTween() {
  if (!m_rectTransform) m_rectTransform = RectTransform::Of(GetNode());
  m_initialSize = m_rectTransform->m_size;
}

void UITweenSize::ResetTween() { m_rectTransform->m_size = m_initialSize; }

void UITweenSize::UpdateTween(float lerpPosition) {
  m_rectTransform->m_size = Scale(m_initialSize, LerpUnclamped(m_startScale, m_endScale, Clamp01(lerpPosition)));
}

void UITweenSize::Describe(Schema<UITweenSize>& s) {
  s.Fields<&UITweenSize::m_startScale, &UITweenSize::m_endScale>().Optional<&UITweenSize::m_rectTransform>();
}

bool UITweenHelpers::HasTransitionFinished(Tweens tweens) {
  return std::ranges::all_of(tweens, [](const Ref<UITweenBase>& tween) { return tween->FinishedTween(); });
}

void UITweenHelpers::GoToState(Tweens tweens, TweenState state, bool instantJump) {
  for (const Ref<UITweenBase>& tween : tweens) instantJump ? tween->JumpTo(state) : tween->TweenTo(state);
}

}  // namespace Velk::Corvale::Orvix
