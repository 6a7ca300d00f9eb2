#include "client/game/ui_toolkit/motion/Sequencer.h"

#include "engine/animation/FindBelow.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {

void UIAnimationProvider::SetTime(float time) {
  const float duration = GetDuration(), last = std::exchange(m_lastTime, time);
  if (time >= duration && last < duration) {
    m_onAnimationEnd.Raise();
    if (m_inactiveAtEnd) GetNode().SetActive(false);
  } else if (time < duration && last >= duration) {
    GetNode().SetActive(true);
  }
  if (time <= 0 && last >= 0) {
    m_onAnimationStart.Raise();
    if (m_inactiveAtStart) GetNode().SetActive(false);
  } else if (time > 0 && last <= 0 && !(time >= duration && m_inactiveAtEnd)) {
    GetNode().SetActive(true);
  }
  Reapply();
}

void UIAnimationProvider::Describe(Schema<UIAnimationProvider>& s) {
  using Self = UIAnimationProvider;
  s.Fields<&Self::m_reversePlayback, &Self::m_inactiveAtStart, &Self::m_inactiveAtEnd, &Self::m_onAnimationStart,
           &Self::m_onAnimationEnd>();
}

// Providers of tweens

void UIAnimationProviderTween::WhenLoaded() {
  if (m_tweenBases.empty()) m_tweenBases = GetNode().FindAll<UITweenBase>(In::Self);
}

float UIAnimationProviderTween::GetDuration() const {
  float longest = 0;
  for (const Ref<UITweenBase>& tween : m_tweenBases) longest = Max(longest, tween ? tween->duration() : 0);
  return longest;
}

void UIAnimationProviderTween::SetTimeInternal(float seconds) {
  for (const Ref<UITweenBase>& tween : m_tweenBases) {
    if (tween) tween->SetTime(seconds);
  }
}

void UIAnimationProviderTween::Initialise() {
  SetTime(0);
  for (const Ref<UITweenBase>& tween : m_tweenBases) {
    if (tween) tween->Initialise();
  }
  Reapply();  // without this, the original pose would be drawn for one frame
}

void UIAnimationProviderTween::DeInitialise() {
  for (const Ref<UITweenBase>& tween : m_tweenBases) {
    if (!tween) continue;
    tween->DeInitialise();
    tween->GetNode().SetActive(true);
  }
}

void UIAnimationProviderTween::Describe(Schema<UIAnimationProviderTween>& s) {
  s.Fields<&UIAnimationProviderTween::m_tweenBases>();
}

// Providers of clips

void UIAnimationProviderAnimClip::FindTargets() {
  m_foundFor = m_animationClip;
  m_bones.clear();
  m_fields.clear();
  for (const auto& bone : m_animationClip->m_bones) m_bones.emplace_back(FindBelow(GetNode(), bone.m_bone));
  for (const auto& field : m_animationClip->m_fields) m_fields.emplace_back(GetNode(), field.m_field);
}

void UIAnimationProviderAnimClip::SetTimeInternal(float seconds) {
  if (!m_animationClip) return;
  if (m_foundFor != m_animationClip) FindTargets();
  for (size_t i = 0; i < m_bones.size(); ++i) {
    if (!m_bones[i]) continue;
    Pose pose = m_bones[i]->LocalPose();
    m_animationClip->m_bones[i].Apply(seconds, pose);
    m_bones[i]->SetLocalPose(pose);
  }
  for (size_t i = 0; i < m_fields.size(); ++i) {
    if (m_fields[i]) m_fields[i].Write(m_animationClip->m_fields[i].At(seconds, m_fields[i].IsBool()));
  }
}

void UIAnimationProviderAnimClip::EachFrame() {
  if (!m_autoPlayLooping) return;
  m_autoPlayTime += GetWorld().GetTime().Delta();
  if (m_autoPlayTime > GetDuration()) m_autoPlayTime -= GetDuration();
  SetTimeInternal(m_autoPlayTime);
}

void UIAnimationProviderAnimClip::Describe(Schema<UIAnimationProviderAnimClip>& s) {
  s.Fields<&UIAnimationProviderAnimClip::m_animationClip, &UIAnimationProviderAnimClip::m_autoPlayLooping>();
}

// The sequencer

float UIAnimationSequencer::GetDuration() const {
  float end = 0;
  for (const auto& [provider, start] : m_animations) end = Max(end, provider ? start + provider->GetDuration() : 0);
  return end;
}

void UIAnimationSequencer::SetTime(float time) {
  for (const auto& [provider, start] : m_animations) {
    if (provider) provider->SetTime(time - start);
  }
}

void UIAnimationSequencer::Initialise() {
  for (const auto& [provider, start] : m_animations) {
    if (provider) provider->Initialise();
  }
}

void UIAnimationSequencer::DeInitialise() {
  for (const auto& [provider, start] : m_animations) {
    if (provider) provider->DeInitialise();
  }
}

void UIAnimationSequencer::AnimateToEnd(bool skip) {
  if (m_currentTime >= GetDuration()) return;
  GetNode().SetActive(true);
  AnimateToTime(GetDuration(), skip);
}

void UIAnimationSequencer::AnimateToStart(bool skip) {
  if (m_currentTime <= 0) return;
  GetNode().SetActive(true);
  AnimateToTime(0, skip);
}

void UIAnimationSequencer::AnimateToTime(float targetTime, bool skip) {
  m_targetTime = targetTime;
  m_targetTimeDelta = targetTime - m_currentTime;
  if (skip) SetTime(m_currentTime = targetTime);
}

bool UIAnimationSequencer::FinishedTransition() const {
  return m_targetTimeDelta > 0 ? m_currentTime >= m_targetTime : m_currentTime <= m_targetTime;
}

void UIAnimationSequencer::WhenEnabled() {
  if (!m_playOnEnable) return;
  Initialise();
  AnimateToStart(true);
  AnimateToEnd(false);
}

void UIAnimationSequencer::EachFrame() {
  if (!FinishedTransition()) {
    SetTime(m_currentTime += Sign(m_targetTime - m_currentTime) * GetWorld().GetTime().Delta());
  } else if (m_deactivateOnFinished) {
    GetNode().SetActive(false);
  }
}

void UIAnimationSequencer::AnimationProvider::Describe(Schema<AnimationProvider>& s) {
  s.Named<&AnimationProvider::m_uIAnimationProvider>("provider").Fields<&AnimationProvider::m_startTime>();
}

void UIAnimationSequencer::Describe(Schema<UIAnimationSequencer>& s) {
  using Self = UIAnimationSequencer;
  s.Fields<&Self::m_playOnEnable, &Self::m_animations, &Self::m_deactivateOnFinished>();
  s.Calls<&Self::AnimateToEnd, &Self::AnimateToStart>();
}

}  // namespace Velk::Corvale::Orvix
