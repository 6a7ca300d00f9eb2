#include "client/game/vfx/effects/ZanterFXBaseSequence.h"

#include "base/logging/Logs.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/effects/GameFXPooler.h"
#include "engine/animation/Animator.h"

namespace Zanter {

ZanterFXBaseSequence::~ZanterFXBaseSequence() {
  for (const Ref<ZanterFXBase>& effect : m_ZanterFXBases) {
    if (effect) Forget(*effect);
  }
}

void ZanterFXBaseSequence::OnCreate(std::span<const EventVFXPreset> presets) {
  m_EventVFXPresets = presets;
  Reset();
}

void ZanterFXBaseSequence::Reset() {
  m_CurrentSequenceElement = EventVFXSequence::Count;
  m_referential = nullptr;
  m_ZanterFXBases = {};
  m_ZanterFXPools = {};
}

void ZanterFXBaseSequence::Initialize(const GameFXPooler& pooler, Node* referential, Animator* animator) {
  ++m_playNumber;
  m_referential = referential;
  m_animator = animator;
  m_CurrentSequenceElement = EventVFXSequence::Intro;
  m_SkipToEnd = false;
  for (size_t i = 0; i < ElementCount; ++i) {
    const Ref<Node>& original = m_EventVFXPresets[i].m_ZanterVFXTemplate;
    m_ZanterFXPools[i] = original ? pooler.GetFXPool(original) : nullptr;
    m_ZanterFXBases[i] = m_ZanterFXPools[i] ? m_ZanterFXPools[i]->GetFromPool() : nullptr;
  }
}

Ref<ZanterFXBase> ZanterFXBaseSequence::Play(EventVFXSequence element) {
  m_CurrentSequenceElement = element;
  const Ref<ZanterFXBase> effect = Current();
  if (!effect) return Advance(), nullptr;
  effect->GetNode().SetActive(true);
  effect->SetEnabled(true);
  effect->m_fxStopping.Add(Bind<&ZanterFXBaseSequence::OnFxSequenceElementStopping>(this));
  effect->m_fxStopped.Add(Bind<&ZanterFXBaseSequence::OnFxSequenceElementStopped>(this));
  effect->Play(m_referential.Get(), m_animator.Get(), &m_EventVFXPresets[size_t(element)]);
  return effect;
}

void ZanterFXBaseSequence::Advance() {
  using enum EventVFXSequence;
  if (m_CurrentSequenceElement == Outro) {
    m_CurrentSequenceElement = Count;
    m_FxSequenceStopped.Raise(*this);
  } else if (!IsIdle()) {
    Play(m_CurrentSequenceElement == Intro && !m_SkipToEnd ? Loop : Outro);
  }
}

void ZanterFXBaseSequence::OnFxSequenceElementStopping(ZanterFXBase& effect) {
  effect.m_fxStopping.RemoveAllOf(this);
  Advance();
}

void ZanterFXBaseSequence::OnFxSequenceElementStopped(ZanterFXBase& effect) {
  effect.GetNode().SetActive(false);
  effect.SetEnabled(false);
  effect.m_fxStopped.RemoveAllOf(this);
}

void ZanterFXBaseSequence::Stop() {
  if (m_CurrentSequenceElement >= EventVFXSequence::Outro || IsOrphaned()) return;
  m_SkipToEnd = true;
  const Ref<ZanterFXBase> effect = Current();
  effect->Stop(true);
  effect->Stopping();
}

bool ZanterFXBaseSequence::IsFxSequenceElement(const ZanterFXBase& effect) const {
  return std::ranges::count(m_ZanterFXBases, &effect, &Ref<ZanterFXBase>::Get) > 0;
}

void ZanterFXBaseSequence::Forget(ZanterFXBase& effect) const {
  effect.m_fxStopping.RemoveAllOf(this);
  effect.m_fxStopped.RemoveAllOf(this);
}

void ZanterFXBaseSequence::ReleaseResources() {
  for (size_t i = 0; i < ElementCount; ++i) {
    if (!m_ZanterFXBases[i]) continue;
    Forget(*m_ZanterFXBases[i]);
    m_ZanterFXPools[i]->ReturnToPool(*m_ZanterFXBases[i]);
  }
  Reset();
}

// Pool

ZanterFXBaseSequencePool::ZanterFXBaseSequencePool(const AnimationEventVFXSequencePreset* preset)
    : m_AnimationEventPresetSequence(preset),
      m_FXSequencePool(
          "ZanterFXSequencePool_" + (preset ? std::string(preset->Name()) : "invalid fx sequence"), m_PoolSize,
          [this] { return OnCreatePoolFXSequenceInstance(); }, 1) {
  m_playing.reserve(m_PoolSize);
}

std::unique_ptr<ZanterFXBaseSequence> ZanterFXBaseSequencePool::OnCreatePoolFXSequenceInstance() {
  if (!m_AnimationEventPresetSequence) {
    Logs::LogError(Logs::Cat::VFX, "ZanterFXSequencePool.CreatePoolInstance() -> invalid fx sequence preset!");
    return nullptr;
  }
  auto sequence = std::make_unique<ZanterFXBaseSequence>();
  sequence->OnCreate(m_AnimationEventPresetSequence->GetEventVFXPresets());
  sequence->m_FxSequenceStopped.Add(Bind<&ZanterFXBaseSequencePool::OnFxSequenceStopped>(this));
  return sequence;
}

ZanterFXBaseSequence* ZanterFXBaseSequencePool::Play(const GameFXPooler& pooler, Node* referential,
                                                     Animator* animator) {
  std::unique_ptr<ZanterFXBaseSequence> taken = m_FXSequencePool.GetFromPool();
  if (!taken) return nullptr;
  ZanterFXBaseSequence* sequence = m_playing.emplace_back(std::move(taken)).get();
  sequence->Initialize(pooler, referential, animator);
  sequence->Play(EventVFXSequence::Intro);
  return sequence;
}

void ZanterFXBaseSequencePool::OnFxSequenceStopped(ZanterFXBaseSequence& sequence) {
  sequence.ReleaseResources();
  const auto playing = std::ranges::find(m_playing, &sequence, &std::unique_ptr<ZanterFXBaseSequence>::get);
  m_FXSequencePool.ReturnToPool(std::move(*playing));
  m_playing.erase(playing);
}

void ZanterFXBaseSequencePool::ReleaseOrphans() {
  for (size_t i = m_playing.size(); i-- > 0;) {
    if (m_playing[i]->IsOrphaned()) OnFxSequenceStopped(*m_playing[i]);
  }
}

}  // namespace Zanter
