#pragma once
#include "client/game/ui_toolkit/motion/Sequencer.h"
#include "engine/content/Asset.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// A UI state and its configuration are equal when their ids are.
class IStateID {
public:
  virtual ~IStateID() = default;
  virtual int32_t GetID() const = 0;
  bool operator==(const IStateID& other) const { return GetID() == other.GetID(); }
};

/// Which scenes make a UI state, and how it is pushed. A menu derives a class for its own. The root objects of a scene
/// are the children of its top node.
class StateConfiguration : public Asset, public IStateID {
public:
  /// What becomes of the previous state when this one is pushed.
  enum class ExitBehviour { Disable, DisableInput, Unload };

  bool m_cacheScenesOnceLoaded = false;  // unloading only hides them
  ExitBehviour m_previousStateExitBehaviour = ExitBehviour::Disable;
  int m_depthOffset = 10;  // of cameras and canvases, for each place on the stack
  /// This push is a step of a jump, and is passed without being shown.
  bool isJumpSequence = false;

  virtual std::vector<std::string> GetScenesToLoad() const = 0;
  /// The scene that has the State.
  virtual std::string GetRootSceneName() const = 0;
  virtual void SetOnStatePushTime(int milliseconds) { m_statePushTime = milliseconds; }

  void LoadScenes() const;
  void UnloadAllScenes();
  /// With `forceLoad`, those that are missing are loaded.
  void EnableAllScenes(bool enable, bool forceLoad) const;
  void EnableScenes(bool enable) const { EnableAllScenes(enable, true); }
  /// Loads the scenes over the next frames, and keeps them hidden.
  void PreloadScene();
  void PreloadConfiguration() { PreloadScene(); }
  /// States that are higher on the stack draw over lower ones.
  void ConfigureCameras() const;
  bool GetScenesAreLoaded() const;
  bool isLoaded() const { return GetScenesAreLoaded(); }
  Ref<Scene> GetRootScene() const;

  ExitBehviour previousStateExitBehviour() const { return m_previousStateExitBehaviour; }
  int preloadProgress() const { return m_preloadProgress; }  // percent
  bool preloading() const { return m_preloading; }
  int statePushTime() const { return m_statePushTime; }  // milliseconds that the last push took

  static void Describe(Schema<StateConfiguration>&);

private:
  Routine Preload();

  int m_preloadProgress = 0, m_statePushTime = 0;
  bool m_preloading = false;
};

/// Stands on a root object of a UI state's root scene, and takes it in and out.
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

  Ref<StateConfiguration> m_defaultStartConfig;  // gives it its id
  StateType m_stateType = StateType::Screen;
  /// False for a state that has to fetch something: it calls SetReadyToDisplay then, for each push.
  bool m_isReadyAtOnce = true;
  Ref<Group> m_raycaster;  // none: the one beside it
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
