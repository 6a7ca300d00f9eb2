#include "client/game/ui_toolkit/states/StateMachineManager.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Clock.h"

namespace Velk::Corvale::Orvix {
namespace {

template <class T> bool IsSameState(const Ref<T>& one, const IStateID& other) {
  return one && one->GetID() == other.GetID();
}

bool KeepsPreviousShown(const Ref<StateConfiguration>& configuration) {
  return configuration && configuration->previousStateExitBehviour() == StateConfiguration::ExitBehviour::DisableInput;
}

}  // namespace

StateMachineManager& StateMachineManager::instance() {
  World* world = Loomark::LoomarkController::CurrentWorld();
  if (!world) throw std::logic_error("UI states need a LoomarkController");
  StateMachineManager* manager = world->Get<StateMachineManager>();
  return manager ? *manager : world->Provide(std::make_shared<StateMachineManager>(*world));
}

StateMachineManager::StateMachineManager(World& world)
    : m_world(world), m_currentState(FindState(world.ActiveScene())) {
  if (m_currentState) m_currentStack.push_back(m_currentState);
  LogStack();
  m_update.Begin(Loomark::LoomarkController::onUpdate, Bind<&StateMachineManager::Update>(this));
}

Ref<State> StateMachineManager::FindState(const Ref<Scene>& scene) {
  if (!scene || scene->Root().Children().empty()) {
    Log(LogKind::Warning, "Cannot set state as no root objects are in the scene");
    return {};
  }
  for (const auto& object : scene->Root().Children()) {
    if (const Ref<State> state = object->Find<State>()) return state;
  }
  Log(LogKind::Warning, "Cannot set state as no STATE component found on root objects");
  return {};
}

void StateMachineManager::LogStack() const {
  std::string line = "<color=yellow> Stack status: ";
  for (auto state = m_currentStack.rbegin(); state != m_currentStack.rend(); ++state) {
    const Ref<Scene> scene = *state ? m_world.SceneOf((*state)->GetNode()) : nullptr;
    if (scene) line += scene->Name() + "|";
  }
  Log(LogKind::Message, line + "</color>");
}

// Requests

void StateMachineManager::PushState(StateConfiguration& configuration) {
  if (IsSameState(m_currentState, configuration) || IsSameState(m_active.m_configuration, configuration)) {
    Log(LogKind::Error, Format("Push State Error: Already in state '{0}'", configuration.Name()));
  } else if (!m_pushQueue.empty() && IsSameState(m_pushQueue.front().m_configuration, configuration)) {
    Log(LogKind::Warning,
        Format("Push State Error: State next in queue and will be pushed twice replacing '{0}'", configuration.Name()));
    m_pushQueue.front().m_configuration = &configuration;
  } else {
    m_pushQueue.push_back({&configuration, m_world.GetClock().Now()});
  }
}

void StateMachineManager::JumpToState(std::span<const Ref<StateConfiguration>> path, bool showTransitions) {
  for (const Ref<StateConfiguration>& step : path) {
    if (std::ranges::count_if(path, [&](const auto& other) { return IsSameState(other, *step); }) == 1) continue;
    return Log(LogKind::Error, "Trying to jump with duplicate states, aborting jump");
  }
  for (const Ref<StateConfiguration>& step : path) {
    if (!showTransitions && step != path.back()) step->isJumpSequence = true;
    if (m_currentStack.empty() || !IsStateOnTop(*step, true)) PushState(*step);
  }
}

void StateMachineManager::BackToPreviousStateOnStack() {
  const int top = int(m_currentStack.size()) - 1;
  if (m_backCount < top) PushState(*m_currentStack[top - ++m_backCount]->currentConfiguration());
}

void StateMachineManager::PopUntilState(const Ref<StateConfiguration>& configuration) {
  if (!configuration) return;
  const int position = GetPositionInStack(*configuration);
  if (position < 0) {
    for (size_t i = m_currentStack.size(); i-- > 0;) m_currentStack[i]->PopState(ExitBehviour::Disable);
    return LogStack();
  }
  for (; std::ssize(m_currentStack) > position + 1; m_currentStack.pop_back()) {
    m_currentStack.back()->PopState(ExitBehviour::Unload);
  }
  State& top = *m_currentStack.back();
  if (KeepsPreviousShown(configuration) && top.displayState() == State::DisplayState::ReadyToDisplay) {
    top.PopState(ExitBehviour::Disable);
  }
  LogStack();
}

void StateMachineManager::ClearStack(ExitBehviour clearBehaviour, bool clearQueue) {
  if (clearBehaviour == ExitBehviour::DisableInput) {
    return Log(LogKind::Error, "You are clearing the stack, but only disabling the input, aborting clear");
  }
  for (const Ref<State>& state : std::exchange(m_currentStack, {})) {
    if (state) state->PopState(clearBehaviour);
  }
  m_currentState = {};
  m_active = {};
  m_backCount = 0;
  m_transitioningState = TransitioningState::WaitingForTransition;  // because the state of a running transition is gone
  if (clearQueue) m_pushQueue.clear();
  LogStack();
}

bool StateMachineManager::IsStateOnTop(const StateConfiguration& configuration, bool checkTransitioning) const {
  if (checkTransitioning && IsSameState(m_active.m_configuration, configuration)) return true;
  return !m_currentStack.empty() && IsSameState(m_currentStack.back(), configuration);
}

int StateMachineManager::GetPositionInStack(const IStateID& id) const {
  int position = int(m_currentStack.size()) - 1;
  while (position >= 0 && !IsSameState(m_currentStack[position], id)) --position;
  return position;
}

Ref<StateConfiguration> StateMachineManager::lastInQueue() const {
  return (m_pushQueue.empty() ? m_active : m_pushQueue.front()).m_configuration;
}

// Transitions

void StateMachineManager::Update() {
  std::erase(m_currentStack, nullptr);  // other code may have unloaded a scene
  for (TransitioningState next; (next = Step()) != m_transitioningState;) m_transitioningState = next;
}

StateMachineManager::TransitioningState StateMachineManager::Step() {
  using enum TransitioningState;
  const auto isShort = [](const Ref<State>& state, State::DisplayState of) {
    return state && state->displayState() != of;
  };
  switch (m_transitioningState) {
    case WaitingForTransition: return TakeNextPush();
    case DisablingInput: return DisableInput();
    case TransitioningOut:
      if (isShort(m_previousState, State::DisplayState::TransitionedOut)) return TransitioningOut;
      m_active.m_configuration->LoadScenes();
      return WaitingForDisplayReady;
    case WaitingForDisplayReady: return WaitForDisplay();
    case TransitioningIn:
      return isShort(m_currentState, State::DisplayState::TransitionedIn) ? TransitioningIn : EnablingInput;
    case EnablingInput: break;
  }
  return EnableInput();
}

StateMachineManager::TransitioningState StateMachineManager::TakeNextPush() {
  if (m_pushQueue.empty()) return TransitioningState::WaitingForTransition;
  m_previousState = std::exchange(m_currentState, {});
  m_active = m_pushQueue.front();
  m_pushQueue.pop_front();
  if (m_previousState) return TransitioningState::DisablingInput;
  m_active.m_configuration->LoadScenes();
  return TransitioningState::WaitingForDisplayReady;
}

StateMachineManager::TransitioningState StateMachineManager::DisableInput() {
  m_previousState->EnableInput(false);
  const Ref<StateConfiguration>& previous = m_previousState->currentConfiguration();
  const bool staysShown = KeepsPreviousShown(m_active.m_configuration);
  const bool wasPassed = previous && std::exchange(previous->isJumpSequence, false);
  if (staysShown && wasPassed)
    m_previousState->PostPushConfiguration(false);  // the state stays visible below the popup
  m_previousState->Transition(false, staysShown || wasPassed);
  if (m_backCount > 0) --m_backCount;
  return TransitioningState::TransitioningOut;
}

StateMachineManager::TransitioningState StateMachineManager::WaitForDisplay() {
  StateConfiguration& configuration = *m_active.m_configuration;
  if (!m_currentState && configuration.GetScenesAreLoaded()) {
    m_currentState = FindState(configuration.GetRootScene());
    m_currentState ? m_currentState->PrePushConfiguration(configuration)
                   : Log(LogKind::Error, "Cannot find a root object for the new state");
  }
  const bool isReady = m_currentState && (configuration.isJumpSequence ||
                                          m_currentState->displayState() == State::DisplayState::ReadyToDisplay);
  if (!isReady) return TransitioningState::WaitingForDisplayReady;
  MakeRoomForCurrent();
  ShowCurrent();
  return TransitioningState::TransitioningIn;
}

void StateMachineManager::MakeRoomForCurrent() {
  const Ref<StateConfiguration>& configuration = m_active.m_configuration;
  if (!KeepsPreviousShown(configuration)) {
    PopUntilState(configuration);
  } else if (m_previousState) {
    m_previousState->PopState(ExitBehviour::DisableInput);
  }

  const auto isScreen = [](const Ref<State>& state) { return state->stateType() == State::StateType::Screen; };
  if (!isScreen(m_currentState)) {
    if (GetIsOnStack(*configuration)) PopUntilState(configuration);
  } else if (m_previousState && !isScreen(m_previousState)) {
    const auto screen = std::find_if(m_currentStack.rbegin(), m_currentStack.rend(), isScreen);
    if (screen != m_currentStack.rend()) return PopUntilState((*screen)->currentConfiguration());
    m_currentStack.clear();
    Log(LogKind::Error,
        "Couldnt pop back to a screen state, did you start the game on a popup?\nClearing stack to start from screen "
        "now pushed");
  }
}

void StateMachineManager::ShowCurrent() {
  StateConfiguration& configuration = *m_active.m_configuration;
  m_currentState->PostPushConfiguration(configuration.isJumpSequence && !KeepsPreviousShown(&configuration));
  m_currentState->EnableInput(false);  // enabled when the transition has ended
  if (!IsStateOnTop(configuration, false)) m_currentStack.push_back(m_currentState);
  configuration.ConfigureCameras();
  LogStack();

  const int milliseconds = int((m_world.GetClock().Now() - m_active.m_askedAt) * 1000);
  Log(LogKind::Message, Format("<color=yellow> State took {0} milliseconds to push </color>", milliseconds));
  configuration.SetOnStatePushTime(milliseconds);

  const bool neverLeft = !m_previousState || KeepsPreviousShown(m_previousState->currentConfiguration());
  m_currentState->Transition(true, neverLeft || configuration.isJumpSequence);
}

StateMachineManager::TransitioningState StateMachineManager::EnableInput() {
  if (m_pushQueue.empty() && m_currentState) m_currentState->EnableInput(true);
  if (m_backCount > 0) --m_backCount;
  return TransitioningState::WaitingForTransition;
}

}  // namespace Velk::Corvale::Orvix
