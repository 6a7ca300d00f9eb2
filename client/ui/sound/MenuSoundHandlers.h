// Sound handlers for menus, music and loading.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/SoundSets.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/ui/sound/ISoundHandler.h"

namespace Zanter {

class MenuSoundHandler : public ISoundHandler {
public:
  void Register(World& world) override;

  static void Describe(Schema<MenuSoundHandler>& schema);

private:
  void OnMenuConfirm() { m_MenuSounds->m_MenuConfirm.Play(); }
  void OnMenuCancel() { m_MenuSounds->m_MenuCancel.Play(); }
  void OnMenuSelect() { m_MenuSounds->m_MenuSelect.Play(); }
  void OnProgressionAnimationStart() { m_MenuSounds->m_ProgressionAnimationStart.Play(); }
  void OnProgressionAnimationFinished() { m_MenuSounds->m_ProgressionAnimationFinished.Play(); }

  Ref<MenuSoundSet> m_MenuSounds;
};

/// Base of the handlers that react to changes of the ClientFlow's state.
class FlowSoundHandler : public ISoundHandler {
public:
  using FlowState = ClientFlow::ClientFlowState;

  void Register(World& world) override;
  void UnRegister() override;
  virtual void OnClientFlowAppliedStateTransitionEvent(FlowState previousState, FlowState currentState) = 0;

private:
  ClientFlow* m_flow = nullptr;
};

/// Plays the menu music outside of matches.
class MusicSoundHandler : public FlowSoundHandler {
public:
  void OnClientFlowAppliedStateTransitionEvent(FlowState previousState, FlowState currentState) override;

  static void Describe(Schema<MusicSoundHandler>& schema);

private:
  Ref<MusicSoundSet> m_Musics;
  bool m_IsFadingOut = false;
};

/// Plays a sound for each phase that the client enters, and when the server pauses or resumes a match. If the state
/// changes several times within a frame, only the last change counts.
class TransitionSoundHandler : public FlowSoundHandler {
public:
  enum class SoundTransitionState : int32_t { Invalid, Init, Loading, Menu, InGame, EndGame };

  void OnUpdate() override;
  void OnClientFlowAppliedStateTransitionEvent(FlowState, FlowState currentState) override {
    m_CurrentFlowState = currentState;
  }
  SoundTransitionState EvaluateTransitionState() const;

  static void Describe(Schema<TransitionSoundHandler>& schema);

private:
  void OnEnterTransitionState(SoundTransitionState state) const;
  void UpdatePauseState();

  Ref<TransitionSoundSet> m_Transitions;
  FlowState m_CurrentFlowState = FlowState::None;
  SoundTransitionState m_CurrentTransitionState = SoundTransitionState::Invalid;
  bool m_IsPaused = false;
};

/// Plays a menu sound from a scene file, for example with `"clicked": [{ "call": ".:Play" }]`.
class MenuSound : public ZanterBehaviour {
public:
  enum class MenuSoundType : int32_t { Confirm, Cancel, Select };

  void Play() const;

  static void Describe(Schema<MenuSound>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  MenuSoundType m_SoundType = MenuSoundType::Confirm;
  SoundEvent m_OverrideSound;
};

}  // namespace Zanter
