#include "client/game/ui_toolkit/states/State.h"

#include "client/game/ui_toolkit/states/StateMachineManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/content/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Orvix {
namespace {

Scenes& AllScenes() { return *Loomark::LoomarkController::Module<Scenes>(); }

/// Returns a copy, because callbacks may change the scene.
std::vector<Ref<Node>> RootObjectsOf(const Ref<Scene>& scene) {
  std::vector<Ref<Node>> objects;
  if (!scene) return objects;
  for (const auto& child : scene->Root().Children()) objects.emplace_back(child.get());
  return objects;
}

}  // namespace

// Scenes

void StateConfiguration::LoadScenes() const {
  for (const std::string& name : GetScenesToLoad()) {
    if (!m_preloading && !AllScenes().Find(name)) AllScenes().Load(name);
  }
}

void StateConfiguration::UnloadAllScenes() {
  if (m_cacheScenesOnceLoaded) return EnableScenes(false);
  for (const std::string& name : GetScenesToLoad()) {
    if (AllScenes().Find(name)) AllScenes().Unload(name);
  }
  m_preloadProgress = 0;
}

void StateConfiguration::EnableAllScenes(bool enable, bool forceLoad) const {
  for (const std::string& name : GetScenesToLoad()) {
    Loomark::EngineExtensions::SetActive(RootObjectsOf(AllScenes().Find(name)), enable);
  }
  if (forceLoad) LoadScenes();
}

bool StateConfiguration::GetScenesAreLoaded() const {
  return std::ranges::all_of(GetScenesToLoad(), [](const std::string& name) { return bool(AllScenes().Find(name)); });
}

Ref<Scene> StateConfiguration::GetRootScene() const { return AllScenes().Find(GetRootSceneName()); }

void StateConfiguration::PreloadScene() {
  if (!m_preloading) Loomark::LoomarkController::CurrentWorld()->Run(Preload());
}

Routine StateConfiguration::Preload() {
  m_preloading = true;
  m_preloadProgress = 0;
  const std::vector<std::string> names = GetScenesToLoad();
  for (size_t i = 0; i < names.size(); ++i) {
    const std::shared_ptr<SceneOperation> work = AllScenes().Find(names[i]) ? nullptr : AllScenes().Load(names[i]);
    if (!work) continue;
    while (!work->IsDone()) {
      m_preloadProgress = RoundToInt((work->Progress() + float(i)) / float(names.size()) * 100);
      co_await NextFrame();
    }
    if (!StateMachineManager::instance().GetIsOnStack(*this))
      EnableAllScenes(false, false);  // the state may have been pushed in the meantime
  }
  m_preloading = false;
  m_preloadProgress = 100;
}

void StateConfiguration::ConfigureCameras() const {
  int depth = StateMachineManager::instance().GetPositionInStack(*this) * m_depthOffset;
  for (const std::string& name : GetScenesToLoad()) {
    for (const Ref<Node>& object : RootObjectsOf(AllScenes().Find(name))) {
      if (const Ref<Camera> camera = object->Find<Camera>()) camera->m_order = depth;
      if (const Ref<Canvas> canvas = object->Find<Canvas>()) canvas->m_order = depth;
    }
    ++depth;
  }
}

void StateConfiguration::Describe(Schema<StateConfiguration>& s) {
  using Self = StateConfiguration;
  s.Fields<&Self::m_cacheScenesOnceLoaded, &Self::m_previousStateExitBehaviour, &Self::m_depthOffset>();
}

// The State component

void State::WhenStarted() {
  if (m_currentConfiguration || !m_defaultStartConfig) return;
  Loomark::Initalisation::CreateLoomarkController(GetWorld());
  PrePushConfiguration(*m_defaultStartConfig);
  PostPushConfiguration(m_currentConfiguration->isJumpSequence);
}

void State::PrePushConfiguration(StateConfiguration& configuration) {
  m_currentConfiguration = &configuration;
  if (m_isReadyAtOnce) SetReadyToDisplay();
}

void State::PostPushConfiguration(bool preventEnable) {
  GetNode().SetActive(!preventEnable);
  m_currentConfiguration->EnableScenes(!preventEnable);
}

void State::Transition(bool transitionIn, bool skip) {
  const Ref<UIAnimationSequencer>& sequencer = transitionIn ? m_transitionInSequencer : m_transitionOutSequencer;
  if (sequencer) {
    const bool wasShown = GetNode().IsSwitchedOn();
    const bool isBackwards = transitionIn ? m_transitionInPlayBackwards : m_transitionOutPlayBackwards;
    if (!skip) isBackwards ? sequencer->AnimateToEnd(true) : sequencer->AnimateToStart(true);
    isBackwards ? sequencer->AnimateToStart(skip) : sequencer->AnimateToEnd(skip);
    // A sequencer on the same node has activated the node. That would make the steps of a jump visible.
    GetNode().SetActive(wasShown);
  }
  if (sequencer && !skip) {
    m_displayState = transitionIn ? DisplayState::AnimatingTransitionIn : DisplayState::AnimatingTransitionOut;
  } else {
    m_displayState = transitionIn ? DisplayState::TransitionedIn : DisplayState::TransitionedOut;
  }
}

void State::EachFrame() {
  if (m_displayState == DisplayState::AnimatingTransitionOut && m_transitionOutSequencer->FinishedTransition()) {
    m_displayState = DisplayState::TransitionedOut;
  }
  if (m_displayState == DisplayState::AnimatingTransitionIn && m_transitionInSequencer->FinishedTransition()) {
    m_displayState = DisplayState::TransitionedIn;
  }
}

void State::PopState(StateConfiguration::ExitBehviour behaviour) {
  m_displayState = DisplayState::Loading;
  switch (behaviour) {
    case StateConfiguration::ExitBehviour::Unload: return m_currentConfiguration->UnloadAllScenes();
    case StateConfiguration::ExitBehviour::DisableInput: return SetReadyToDisplay();
    case StateConfiguration::ExitBehviour::Disable: return m_currentConfiguration->EnableScenes(false);
  }
}

void State::EnableInput(bool enable) {
  if (!m_raycaster) m_raycaster = GetNode().Find<Group>();
  if (m_raycaster) m_raycaster->m_takesInput = enable;
}

void State::Describe(Schema<State>& s) {
  s.Fields<&State::m_defaultStartConfig, &State::m_stateType, &State::m_isReadyAtOnce,
           &State::m_transitionInPlayBackwards, &State::m_transitionOutPlayBackwards>();
  s.Optional<&State::m_raycaster, &State::m_transitionInSequencer, &State::m_transitionOutSequencer>();
  s.Calls<&State::SetReadyToDisplay>();
}

}  // namespace Velk::Corvale::Orvix
