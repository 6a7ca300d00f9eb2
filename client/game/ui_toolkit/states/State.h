#pragma once
#include "client/game/ui_toolkit/motion/Sequencer.h"
#include "engine/content/Asset.h"
#include "engine/content/Scenes.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Identifies a UI state. A state and its configuration are equal if their ids are.
class IStateID {
public:
  virtual ~IStateID() = default;
  virtual int32_t GetID() const = 0;
  bool operator==(const IStateID& other) const { return GetID() == other.GetID(); }
};

/// Describes which scenes belong to a UI state, and how it is pushed. Each menu derives its own class. The "root
/// objects" of a scene are the children of its top node.
class StateConfiguration : public Asset, public IStateID {
public:
  /// What happens to the previous state when this one is pushed.
  enum class ExitBehviour { Disable, DisableInput, Unload };

  bool m_cacheScenesOnceLoaded = false;  // if true, unloading the state only hides its scenes
  ExitBehviour m_previousStateExitBehaviour = ExitBehviour::Disable;
  int m_depthOffset = 10;  // added to the drawing order of cameras and canvases for each position on the stack
  /// True while the state is only an intermediate step of a jump. It is then pushed without being shown.
  bool isJumpSequence = false;

  virtual std::vector<std::string> GetScenesToLoad() const = 0;
  /// Returns the name of the scene that contains the State component.
  virtual std::string GetRootSceneName() const = 0;
  virtual void SetOnStatePushTime(int milliseconds) { m_statePushTime = milliseconds; }

  void LoadScenes() const;
  void UnloadAllScenes();
  /// With `forceLoad`, scenes that are missing are loaded.
  void EnableAllScenes(bool enable, bool forceLoad) const;
  void EnableScenes(bool enable) const { EnableAllScenes(enable, true); }
  /// Loads the scenes over the next frames, and keeps them hidden.
  void PreloadScene();
  void PreloadConfiguration() { PreloadScene(); }
  /// Sets the drawing order, so that states higher on the stack are drawn over lower ones.
  void ConfigureCameras() const;
  bool GetScenesAreLoaded() const;
  bool isLoaded() const { return GetScenesAreLoaded(); }
  Ref<Scene> GetRootScene() const;

  ExitBehviour previousStateExitBehviour() const { return m_previousStateExitBehaviour; }
  int preloadProgress() const { return m_preloadProgress; }  // percent
  bool preloading() const { return m_preloading; }
  int statePushTime() const { return m_statePushTime; }  // duration of the last push in milliseconds

  static void Describe(Schema<StateConfiguration>&);

private:
  Routine Preload();

  int m_preloadProgress = 0, m_statePushTime = 0;
  bool m_preloading = false;
};

/// Shows and hides a UI state. Must be on a root object of the state's root scene.
class State : public Component, public IStateID {
public:
  enum class StateType { Screen, Popup };
  enum class DisplayState {
    Loading,
    ReadyToDisplay,
    TransitionedOut,
    TransitionedIn,
    AnimatingTransitionOut,
    AnimatingTransitionIn
  };

  Ref<StateConfiguration> m_defaultStartConfig;  // also defines the state's id
  StateType m_stateType = StateType::Screen;
  /// If false, the state must call SetReadyToDisplay after each push, for example when it has downloaded its data.
  bool m_isReadyAtOnce = true;
  Ref<Group> m_raycaster;  // group that takes the input; if null, the one on the same node is used
  Ref<UIAnimationSequencer> m_transitionInSequencer, m_transitionOutSequencer;
  bool m_transitionInPlayBackwards = false, m_transitionOutPlayBackwards = false;

  int32_t GetID() const override { return m_defaultStartConfig ? m_defaultStartConfig->GetID() : -1; }
  StateType stateType() const { return m_stateType; }
  DisplayState displayState() const { return m_displayState; }
  const Ref<StateConfiguration>& currentConfiguration() const { return m_currentConfiguration; }

  virtual void PrePushConfiguration(StateConfiguration& configuration);
  virtual void PostPushConfiguration(bool preventEnable);
  void Transition(bool transitionIn, bool skip);
  void PopState(StateConfiguration::ExitBehviour behaviour);
  void SetReadyToDisplay() { m_displayState = DisplayState::ReadyToDisplay; }
  void EnableInput(bool enable);

  static void Describe(Schema<State>&);

protected:
  void WhenStarted() override;
  void EachFrame() override;

private:
  DisplayState m_displayState = DisplayState::Loading;
  Ref<StateConfiguration> m_currentConfiguration;
};

}  // namespace Velk::Corvale::Orvix
