#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"

#include "client/game/audio/core/ClusterEmitterPool.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/animation/Animator.h"
#include "engine/type/Enum.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void BaseProjectileAudioVisualComponent::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  const auto make = [this](const Ref<ZanterFXBase>& original) -> Ref<ZanterFXBase> {
    return original ? GetWorld().Instantiate(original, {.m_parent = &GetNode()}) : nullptr;
  };
  m_OnStartPrevizFX = make(m_OnStartPrevizTemplate);
  m_OnStartFX = make(m_OnStartFXTemplate);
  m_LoopingFX = make(m_LoopingFXTemplate);
  m_EventTriggeredFX = make(m_EventTriggeredFXTemplate);
  m_OnEndFX = make(m_OnEndFXTemplate);
  if (!m_ClusterAudio) m_SoundEmitter = GetNode().Find<Tessaryn::Sound::SoundEmitter>();
}

void BaseProjectileAudioVisualComponent::WhenDisabled() {
  Stop();
  ZanterBehaviour::WhenDisabled();
}

void BaseProjectileAudioVisualComponent::Play(ProjectileEventType event, PawnProto* owner) {
  const bool isPreviz = event == ProjectileEventType::OnPrevizStart;
  if (m_PrevizLook) m_PrevizLook->SetActive(isPreviz);
  if (m_PlacedLook) m_PlacedLook->SetActive(!isPreviz);
  if (m_PlayVFX) PlayFx(event);
  if (m_PlaySound) PlaySound(event, owner);
  const Ref<Animator> animator = GetNode().Find<Animator>();
  if (animator && animator->Play(NameOf(event))) animator->Step(0);  // shows the first pose immediately
  m_Played.Raise(event, owner);
}

void BaseProjectileAudioVisualComponent::PlayFx(ProjectileEventType event) {
  const Ref<ZanterFXBase> effect = GetZanterFXForEvent(event);
  if (!effect) return;
  if (m_PreviouslyPlayedFX) m_PreviouslyPlayedFX->Stop(true);
  effect->Play(&GetNode(), nullptr, nullptr);
  m_PreviouslyPlayedFX = effect;
}

void BaseProjectileAudioVisualComponent::PlaySound(ProjectileEventType event, const PawnProto* owner) {
  if (ClusterEmitterPool* emitters = m_ClusterAudio ? GetWorld().Get<ClusterEmitterPool>() : nullptr) {
    auto* cluster = dynamic_cast<Tessaryn::Sound::ClusterSoundEmitter*>(m_SoundEmitter.Get());
    if (cluster) cluster->UpdateReference(&GetNode());
    if (!cluster && owner) m_SoundEmitter = emitters->GetClusterEmitter(&GetNode(), owner);
  }
  const SoundEvent* sound = GetSoundForEvent(event);
  if (sound && m_SoundEmitter) sound->Play(m_SoundEmitter);
}

void BaseProjectileAudioVisualComponent::Stop() {
  constexpr int FadeMs = 100;
  if (const Ref<ZanterFXBase> effect = std::exchange(m_PreviouslyPlayedFX, {})) effect->Stop(true);
  if (!m_SoundEmitter) return;
  if (m_ForceStopSound) m_SoundEmitter->StopAll(FadeMs);
  if (!m_ClusterAudio) return;
  if (ClusterEmitterPool* emitters = GetWorld().Get<ClusterEmitterPool>()) emitters->ReleaseClusterEmitter(&GetNode());
  m_SoundEmitter = {};
}

Ref<ZanterFXBase> BaseProjectileAudioVisualComponent::GetZanterFXForEvent(ProjectileEventType event) const {
  const Ref<ZanterFXBase> byEvent[] = {{}, m_OnStartFX, m_LoopingFX, m_EventTriggeredFX, m_OnEndFX, m_OnStartPrevizFX};
  return byEvent[size_t(event)];
}

const Tessaryn::Sound::SoundEvent* BaseProjectileAudioVisualComponent::GetSoundForEvent(
    ProjectileEventType event) const {
  const SoundEvent* byEvent[] = {nullptr,       &m_OnStartSound,      &m_LoopingSound, &m_EventTriggeredSound,
                                 &m_OnEndSound, &m_OnStartPrevizSound};
  const SoundEvent* sound = byEvent[size_t(event)];
  return sound && sound->IsValid() ? sound : nullptr;
}

void BaseProjectileAudioVisualComponent::Describe(Schema<BaseProjectileAudioVisualComponent>& schema) {
  using T = BaseProjectileAudioVisualComponent;
  schema.Fields<&T::m_PlayVFX, &T::m_PlaySound, &T::m_ForceStopSound, &T::m_ClusterAudio, &T::m_OnStartPrevizSound,
                &T::m_OnStartSound, &T::m_LoopingSound, &T::m_EventTriggeredSound, &T::m_OnEndSound>();
  schema.Optional<&T::m_OnStartPrevizTemplate, &T::m_OnStartFXTemplate, &T::m_LoopingFXTemplate,
                  &T::m_EventTriggeredFXTemplate, &T::m_OnEndFXTemplate, &T::m_PrevizLook, &T::m_PlacedLook>();
}

}  // namespace Zanter
