#pragma once
#include "base/binding/Extensions.h"
#include "base/binding/LoomarkController.h"
#include "client/game/ui_toolkit/states/State.h"

#include <deque>

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Runs a menu as a stack of UI states. Pushed states wait in a queue. Each transition has the same steps: disable
/// input, hide the old state, load the new state's scenes and wait until it is ready, show it, enable input.
class StateMachineManager {
public:
  using ExitBehviour = StateConfiguration::ExitBehviour;

  /// Returns the manager of the LoomarkController's world, and creates it on first use. The stack begins with the State
  /// of the active scene.
  static StateMachineManager& instance();
  explicit StateMachineManager(World& world);

  /// Logs an error if the state is already shown or in transition. If it is further down on the stack, the states above
  /// it are unloaded.
  void PushState(StateConfiguration& configuration);
  /// Pushes these states one after another. Without `showTransitions`, only the last one is shown.
  void JumpToState(std::span<const Ref<StateConfiguration>> path, bool showTransitions);
  /// Each further call goes back one more state, even while transitions are still running.
  void BackToPreviousStateOnStack();
  /// Unloads the states above this one. If this state isn't on the stack, hides all states.
  void PopUntilState(const Ref<StateConfiguration>& configuration);
  void ClearStack(ExitBehviour clearBehaviour, bool clearQueue);
  void PreloadState(StateConfiguration& configuration) { configuration.PreloadScene(); }

  bool IsStateOnTop(const StateConfiguration& configuration, bool checkTransitioning) const;
  /// Returns the index counted from the bottom of the stack, or -1 if the state isn't on it.
  int GetPositionInStack(const IStateID& id) const;
  bool GetIsOnStack(const StateConfiguration& configuration) const { return GetPositionInStack(configuration) >= 0; }
  /// Returns the next state in the queue or, if the queue is empty, the state that is in transition or shown.
  Ref<StateConfiguration> lastInQueue() const;

private:
  enum class TransitioningState {
    DisablingInput,
    TransitioningOut,
    WaitingForDisplayReady,
    TransitioningIn,
    EnablingInput,
    WaitingForTransition
  };
  struct Push {
    Ref<StateConfiguration> m_configuration;
    double m_askedAt = 0;
  };

  void Update();
  /// These functions perform a step and return the next one. While they wait, they return the same step again.
  TransitioningState Step();
  TransitioningState TakeNextPush();
  TransitioningState DisableInput();
  TransitioningState WaitForDisplay();
  TransitioningState EnableInput();
  void MakeRoomForCurrent();
  void ShowCurrent();

  static Ref<State> FindState(const Ref<Scene>& scene);
  void LogStack() const;

  World& m_world;
  std::deque<Push> m_pushQueue;  // the front element is pushed next
  Push m_active;                 // the state in transition or, if there is none, the state that is shown
  TransitioningState m_transitioningState = TransitioningState::WaitingForTransition;
  Ref<State> m_previousState, m_currentState;
  std::vector<Ref<State>> m_currentStack;  // the last element is the top
  int m_backCount = 0;                     // number of back requests that haven't been carried out yet
  Loomark::ControllerSubscription m_update;
};

}  // namespace Velk::Corvale::Orvix
