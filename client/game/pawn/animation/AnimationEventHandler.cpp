#include "client/game/pawn/animation/AnimationEventHandler.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundData.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "engine/animation/Animator.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Zanter {
namespace {

constexpr const char* StoppableFunction = "ApplyAnimationEventData";
constexpr int StopFadeMilliseconds = 100;

}  // namespace

// AnimationEventValidator

void AnimationEventValidator::Describe(Schema<AnimationEventValidator>& schema) {
  using T = AnimationEventValidator;
  schema.Fields<&T::m_coolDownBetweenSameEvent, &T::m_minAnimWeightThreshold>();
}

bool AnimationEventValidator::ValidateEvent(NameId function, float clipWeight) {
  if (clipWeight < m_minAnimWeightThreshold || !ValidateEventCoolDown(function)) return false;
  m_AnimEventTimers[function.Hash()] = {m_coolDownBetweenSameEvent, GetWorld().GetTime().Total()};
  return true;
}

// AnimationEventHandler

void AnimationEventHandler::Describe(Schema<AnimationEventHandler>& schema) {
  using T = AnimationEventHandler;
  schema.Calls<&T::PlaySound, &T::OnAnimEventPlaySound, &T::OnAnimEventVFX, &T::ApplyAnimationEventData>();
}

void AnimationEventHandler::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_stoppableAnimEventInfos.reserve(StoppableCapacity);
  m_animator = GetNode().Find<Animator>();
  m_animationEventValidator = GetNode().Find<AnimationEventValidator>();
  m_SoundEmitter = GetNode().Find<Tessaryn::Sound::SoundEmitter>();
}

void AnimationEventHandler::Setup(const Zanter::PlayerAudioManager* audio, IAnimationEventVFXPlayer* effects) {
  m_PlayerAudioManager = audio;
  m_PlayerVFXManager = effects;
}

bool AnimationEventHandler::IsHeaviestClip(int layer, bool acceptsTransitions) const {
  if (!acceptsTransitions && m_animator->Next(layer)) return true;
  const AnimationState& calling = m_animator->Calling();
  return calling.m_weight >= (calling.m_layer == layer ? calling : m_animator->Now(layer)).m_largestWeight;
}

void AnimationEventHandler::OnAnimEventPlaySound(Ref<Asset> soundEventData) {
  const auto* data = dynamic_cast<const Tessaryn::Sound::SoundEventData*>(soundEventData.Get());
  if (!m_animator || !data) return;
  if (IsHeaviestClip(0, true)) data->m_Event.Play(m_SoundEmitter);
}

void AnimationEventHandler::OnAnimEventVFX(Ref<Asset> preset, float layer, std::string options) {
  const auto* effect = dynamic_cast<const AnimationEventVFXPreset*>(preset.Get());
  if (!m_animator || !effect || !m_PlayerVFXManager) return;
  const bool acceptsTransitions = options.find('t') != options.npos;
  if (IsHeaviestClip(RoundToInt(layer), acceptsTransitions)) m_PlayerVFXManager->Play(*effect, *m_animator);
}

void AnimationEventHandler::ApplyAnimationEventData(Ref<Asset> audioPreset) {
  const Ref<AnimationEventAudioPreset> preset = dynamic_cast<AnimationEventAudioPreset*>(audioPreset.Get());
  if (!preset) {
    return Logs::LogWarning(Logs::Cat::VFX,
                            "PlayerFXController.ApplyAnimationEventData - event: {0} - NO AUDIO PRESET!",
                            StoppableFunction);
  }
  if (!m_PlayerAudioManager) return;
  if (!preset->m_IsStoppable || !m_animator) return m_PlayerAudioManager->Play(preset->m_AudioPreset);
  ActiveAnimEventInfo& info = *m_stoppableAnimEventInfos.emplace_back(m_stoppableAnimEventInfoPool.GetFromPool());
  info.m_preset = preset;
  info.m_state = m_animator->Calling();
  info.m_activeGenericPlayingIDs.clear();
  m_PlayerAudioManager->Play(preset->m_AudioPreset, &info.m_activeGenericPlayingIDs);
}

bool AnimationEventHandler::CanProcessAnimationEvent(NameId function) const {
  if (m_animationEventValidator)
    return m_animationEventValidator->ValidateEvent(function, m_animator->Calling().m_weight);
  Logs::LogWarning(Logs::Cat::VFX,
                   "PlayerFXController.CanProcessAnimationEvent, m_animationEventValidator is null. you are not "
                   "filtering any events!!");
  return true;
}

// Stoppable sounds

void AnimationEventHandler::UpdateStoppableAnimEventInfosStatus() {
  for (size_t i = m_stoppableAnimEventInfos.size(); i-- > 0;) {
    std::unique_ptr<ActiveAnimEventInfo>& info = m_stoppableAnimEventInfos[i];
    if (UpdateStatus(*info)) m_stoppableAnimEventInfoPool.ReturnToPool(std::move(info));
  }
  std::erase(m_stoppableAnimEventInfos, nullptr);
}

bool AnimationEventHandler::UpdateStatus(const ActiveAnimEventInfo& info) const {
  const int layer = info.m_state.m_layer;
  if (m_animator->Next(layer).value_or(m_animator->Now(layer)).m_id == info.m_state.m_id) {
    const auto isPlaying = [this](uint32_t id) { return m_SoundEmitter && m_SoundEmitter->IsPlayingID(id); };
    return std::ranges::none_of(info.m_activeGenericPlayingIDs, isPlaying);
  }
  StopSounds(info);
  if (m_animationEventValidator) {
    m_animationEventValidator->RemoveCoolDown(StoppableFunction);
  } else {
    Logs::LogWarning(Logs::Cat::VFX,
                     "PlayerFXController.UpdateStoppableAnimEventInfosStatus, m_animationEventValidator is null!!");
  }
  return true;
}

void AnimationEventHandler::StopSounds(const ActiveAnimEventInfo& info) const {
  if (m_PlayerAudioManager && info.m_preset && info.m_preset->m_AudioPreset) {
    return m_PlayerAudioManager->Stop(info.m_preset->m_AudioPreset);
  }
  for (const uint32_t id : info.m_activeGenericPlayingIDs) Tessaryn::Sound::SoundEvent::Stop(id, StopFadeMilliseconds);
}

}  // namespace Zanter
