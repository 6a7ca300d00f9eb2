#include "client/game/match/legacy/PlayerAnimStateFXBehaviour.h"

#include "base/logging/Logs.h"
#include "client/game/match/legacy/PlayerBHV.h"
#include "engine/animation/Animator.h"

namespace Zanter {

void PlayerAnimStateFXBehaviour::Initialize(PlayerBlackboard& blackboard) {
  m_player = blackboard.m_playerBHV;
  Node& model = *blackboard.m_playerModel;
  if (m_onEnterZanterFXTemplate) m_onEnterZanterFXPool.Initialize(m_onEnterZanterFXTemplate, m_fxPoolSize, model);
  if (m_onExitZanterFXTemplate) m_onExitZanterFXPool.Initialize(m_onExitZanterFXTemplate, m_fxPoolSize, model);
  blackboard.m_AnimController->m_entered.Add(Bind<&PlayerAnimStateFXBehaviour::OnStateEnter>(this));
  blackboard.m_AnimController->m_left.Add(Bind<&PlayerAnimStateFXBehaviour::OnStateExit>(this));
}

template <auto OnStopped> void PlayerAnimStateFXBehaviour::PlayFrom(ZanterFXPool& pool) {
  const Ref<ZanterFXBase> effect = pool.IsInitialized() ? pool.GetFromPool() : nullptr;
  if (!effect) return;
  effect->GetNode().SetActive(true);
  effect->m_fxStopped.Add(Bind<OnStopped>(this));
  effect->Play(m_player->m_playerModel.Get(), nullptr, nullptr);
}

void PlayerAnimStateFXBehaviour::ReturnToPool(ZanterFXBase& effect, ZanterFXPool& pool) {
  effect.m_fxStopped.RemoveAllOf(this);
  pool.ReturnToPool(effect);
}

void PlayerAnimStateFXBehaviour::OnStateEnter(const AnimationState& state) {
  if (!m_player || state.m_id != NameId(m_state)) return;
  Logs::LogError(Logs::Cat::SOUND, "PlayerAnimStateFXBehaviour.OnStateEnter");
  for (const auto& [sound, localPlayerOnly] : m_OnEnterSoundsEvent) {
    if (!localPlayerOnly || m_player->m_isLocalPlayer)
      sound.Play(m_player->PlayerBB().m_playerAudioManager.m_PlayerSoundEmitter);
  }
  PlayFrom<&PlayerAnimStateFXBehaviour::OnEnterFxStopped>(m_onEnterZanterFXPool);
}

void PlayerAnimStateFXBehaviour::OnStateExit(const AnimationState& state) {
  if (!m_player || state.m_id != NameId(m_state)) return;
  for (const auto& sound : m_OnExitSoundsEvent)
    sound.Play(m_player->PlayerBB().m_playerAudioManager.m_PlayerSoundEmitter);
  PlayFrom<&PlayerAnimStateFXBehaviour::OnExitFxStopped>(m_onExitZanterFXPool);
}

void PlayerSoundEventInfo::Describe(Schema<PlayerSoundEventInfo>& schema) {
  schema.Fields<&PlayerSoundEventInfo::m_soundEvent, &PlayerSoundEventInfo::m_localPlayerOnly>();
}

void PlayerAnimStateFXBehaviour::Describe(Schema<PlayerAnimStateFXBehaviour>& schema) {
  using T = PlayerAnimStateFXBehaviour;
  schema.Fields<&T::m_state, &T::m_OnEnterSoundsEvent, &T::m_OnExitSoundsEvent, &T::m_fxPoolSize>();
  schema.Optional<&T::m_onEnterZanterFXTemplate, &T::m_onExitZanterFXTemplate>();
}

}  // namespace Zanter
