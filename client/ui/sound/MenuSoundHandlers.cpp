#include "client/ui/sound/MenuSoundHandlers.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/events/UIEvents.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// Menus

void MenuSoundHandler::Describe(Schema<MenuSoundHandler>& schema) { schema.Fields<&MenuSoundHandler::m_MenuSounds>(); }

void MenuSoundHandler::Register(World&) {
  using UI = EventsContainer::UI;
  if (!m_MenuSounds) return;
  m_hub.Add<&MenuSoundHandler::OnMenuConfirm>(UI::MenuConfirm, this);
  m_hub.Add<&MenuSoundHandler::OnMenuCancel>(UI::MenuCancel, this);
  m_hub.Add<&MenuSoundHandler::OnMenuSelect>(UI::MenuSelect, this);
  m_hub.Add<&MenuSoundHandler::OnProgressionAnimationStart>(UI::ProgressionAnimationStart, this);
  m_hub.Add<&MenuSoundHandler::OnProgressionAnimationFinished>(UI::ProgressionAnimationFinished, this);
}

void MenuSound::Describe(Schema<MenuSound>& schema) {
  schema.Fields<&MenuSound::m_SoundType, &MenuSound::m_OverrideSound>().Calls<&MenuSound::Play>();
}

void MenuSound::Play() const {
  if (!IsActive()) return;
  if (m_OverrideSound.IsValid()) return void(m_OverrideSound.Play());
  switch (m_SoundType) {
    case MenuSoundType::Confirm: return EventsContainer::UI::FireMenuConfirm();
    case MenuSoundType::Cancel: return EventsContainer::UI::FireMenuCancel();
    case MenuSoundType::Select: return EventsContainer::UI::FireMenuSelect();
  }
}

// Music

void FlowSoundHandler::Register(World& world) {
  m_flow = world.Get<ClientFlow>();
  m_flow->AppliedStateTransition.Add(Bind<&FlowSoundHandler::OnClientFlowAppliedStateTransitionEvent>(this));
}

void FlowSoundHandler::UnRegister() { m_flow->AppliedStateTransition.RemoveAllOf(this); }

void MusicSoundHandler::Describe(Schema<MusicSoundHandler>& schema) { schema.Fields<&MusicSoundHandler::m_Musics>(); }

void MusicSoundHandler::OnClientFlowAppliedStateTransitionEvent(FlowState, FlowState currentState) {
  const Ref<SoundEmitter> emitter = SoundController::DefaultEmitter();
  if (!m_Musics || !emitter) return;
  const SoundEvent& music = m_Musics->m_MusicMenu;
  switch (currentState) {
    case FlowState::Booting:
    case FlowState::StateLogin:
    case FlowState::Idle:
    case FlowState::EndingMatch:
    case FlowState::PostMatch:
      // An event that is fading out still counts as playing. Without the flag, there would be silence after leaving a
      // match early.
      if (std::exchange(m_IsFadingOut, false) || !emitter->IsEventPlaying(music.GetID())) music.Play();
      break;
    case FlowState::Match:
      music.Stop(2000);
      m_IsFadingOut = true;
      break;
    default: break;
  }
}

// Transitions

void TransitionSoundHandler::Describe(Schema<TransitionSoundHandler>& schema) {
  schema.Fields<&TransitionSoundHandler::m_Transitions>();
}

void TransitionSoundHandler::OnUpdate() {
  if (!m_Transitions) return;
  const SoundTransitionState target = EvaluateTransitionState();
  if (std::exchange(m_CurrentTransitionState, target) != target) OnEnterTransitionState(target);
  UpdatePauseState();
}

TransitionSoundHandler::SoundTransitionState TransitionSoundHandler::EvaluateTransitionState() const {
  switch (m_CurrentFlowState) {
    case FlowState::None:
    case FlowState::Booting: return SoundTransitionState::Init;
    case FlowState::StateLogin:
    case FlowState::Idle:
    case FlowState::RematchConfirmed:
    case FlowState::FileReplay: return SoundTransitionState::Menu;
    case FlowState::StartingMatch: return SoundTransitionState::Loading;
    case FlowState::Match: return SoundTransitionState::InGame;
    case FlowState::EndingMatch:
    case FlowState::PostMatch: return SoundTransitionState::EndGame;
    default: return m_CurrentTransitionState;
  }
}

void TransitionSoundHandler::OnEnterTransitionState(SoundTransitionState state) const {
  switch (state) {
    case SoundTransitionState::Invalid: break;
    case SoundTransitionState::Init: m_Transitions->m_EngineStart.Play(); break;
    case SoundTransitionState::Loading: m_Transitions->m_EnterLoading.Play(); break;
    case SoundTransitionState::Menu: m_Transitions->m_EnterMenu.Play(); break;
    case SoundTransitionState::InGame: m_Transitions->m_EnterGame.Play(); break;
    case SoundTransitionState::EndGame: m_Transitions->m_EnterEndGame.Play(); break;
  }
}

void TransitionSoundHandler::UpdatePauseState() {
  const bool isPaused =
      m_CurrentTransitionState == SoundTransitionState::InGame && ZanterBehaviourManager::s_RBMInstance->IsPaused();
  if (std::exchange(m_IsPaused, isPaused) == isPaused) return;
  (isPaused ? m_Transitions->m_EnterPauseMenu : m_Transitions->m_ExitPauseMenu).Play();
}

}  // namespace Zanter
