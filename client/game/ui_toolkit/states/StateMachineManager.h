#pragma once
#include "base/binding/Extensions.h"
#include "base/binding/LoomarkController.h"
#include "client/game/ui_toolkit/states/State.h"

#include <deque>

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Runs a menu as a stack of UI states. Pushes wait in a queue, and each goes through the same steps: input off, the
/// old state out, the new one's scenes loaded and ready, the new one in, input on.
class StateMachineManager {
public:
  using ExitBehviour = StateConfiguration::ExitBehviour;

  /// That of the LoomarkController's world, made on first use. It begins with the State of the active scene.
  static StateMachineManager& instance();
  explicit StateMachineManager(World& world);

  /// Refuses the state that is shown or on its way. Pushing one that is on the stack pops those above it.
  void PushState(StateConfiguration& configuration);
  /// Pushes each in turn. Without `showTransitions`, only the last is shown.
  void JumpToState(std::span<const Ref<StateConfiguration>> path, bool showTransitions);
  /// Each further request goes one further down, also before the transitions are over.
  void BackToPreviousStateOnStack();
  /// Unloads the states above it. When it isn't on the stack, hides all.
  void PopUntilState(const Ref<StateConfiguration>& configuration);
  void ClearStack(ExitBehviour clearBehaviour, bool clearQueue);
  void PreloadState(StateConfiguration& configuration) { configuration.PreloadScene(); }

  bool IsStateOnTop(const StateConfiguration& configuration, bool checkTransitioning) const;
  /// From the bottom; -1 when it isn't there.
  int GetPositionInStack(const IStateID& id) const;
  bool GetIsOnStack(const StateConfiguration& configuration) const { return GetPositionInStack(configuration) >= 0; }
  /// The next in the queue, or else the one in transition or shown.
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
  /// Each gives the step that follows; its own while it waits.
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
  std::deque<Push> m_pushQueue;  // the front is next
  Push m_active;                 // in transition, or shown
  TransitioningState m_transitioningState = TransitioningState::WaitingForTransition;
  Ref<State> m_previousState, m_currentState;
  std::vector<Ref<State>> m_currentStack;  // the last is the top
  int m_backCount = 0;                     // back requests that aren't worked off yet
  Loomark::ControllerSubscription m_update;
};

}  // namespace Velk::Corvale::Orvix
