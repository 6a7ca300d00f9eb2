#include "base/binding/LoomarkController.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/DependencyInjector.h"

namespace Velk::Corvale::Loomark {

ICompiledBinder& LoomarkController::compiledBinder() {
  std::unique_ptr<ICompiledBinder>& table = s_instance->m_compiledBinder;
  if (!table) {
    const auto& types = AssemblyManager::GetTypesThatImplementAnInterface(typeid(ICompiledBinder), true);
    if (types.empty()) throw std::logic_error("none of the configured modules has a compiled binder table");
    table = types.front()->Make<ICompiledBinder>();
  }
  return *table;
}

void LoomarkController::UseCompiledBinder(std::unique_ptr<ICompiledBinder> table) {
  s_instance->m_compiledBinder = std::move(table);
}

void LoomarkController::WhenWoken() {
  s_instance = this;
  GetNode().KeepAcrossScenes();
  if (AssemblyManager::isReady()) compiledBinder();  // create the table now, and not when the first screen opens
}

void LoomarkController::EachFrame() {
  onPreUpdate.Raise();
  onUpdate.Raise();
  onPostUpdate.Raise();
}

void LoomarkController::EachLateFrame() {
  onPreLateUpdate.Raise();
  onLateUpdate.Raise();
  onPostLateUpdate.Raise();
}

void LoomarkController::WhenDestroyed() {
  DependencyInjector::instance().ResetInjector();
  m_compiledBinder.reset();
  s_instance = {};
}

void Initalisation::CreateLoomarkController(World& world) {
  if (!LoomarkController::CurrentWorld()) world.Create("LoomarkController")->Add<LoomarkController>();
}

void ControllerSubscription::Begin(Event<>& event, const Callback<void()>& listener) {
  End();
  m_event = &event;
  m_listener = listener;
  event.Add(listener);
}

void ControllerSubscription::End() {
  if (m_event) std::exchange(m_event, nullptr)->Remove(m_listener);
}

}  // namespace Velk::Corvale::Loomark
