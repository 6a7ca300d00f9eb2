#include "client/root/devtools/scene/UIChecks.h"

#include "engine/world/World.h"

namespace Zanter {

namespace Tests {
namespace {

Node* FindActiveBelow(Node& node, std::string_view name) {
  if (!node.IsActive()) return nullptr;
  if (node.Name() == name) return &node;
  for (const auto& child : node.Children()) {
    if (Node* found = FindActiveBelow(*child, name)) return found;
  }
  return nullptr;
}

}  // namespace

void CoroutineRunner::ExecuteCoroutine(World& world, std::function<Routine()> factory,
                                       std::function<void()> onComplete) {
  Node& node = *world.Create("_routine_runner");
  node.KeepAcrossScenes();
  CoroutineRunner& runner = *node.Add<CoroutineRunner>();
  runner.Run(runner.Execute(std::move(factory), std::move(onComplete)));
}

Routine CoroutineRunner::Execute(std::function<Routine()> factory, std::function<void()> onComplete) {
  const Routine routine = factory();
  co_await routine;
  if (onComplete) onComplete();
  Destroy(GetNode());
}

Node& Locator::FindGo(World& world, std::string_view name) {
  for (const auto& top : world.Roots()) {
    if (Node* found = FindActiveBelow(*top, name)) return *found;
  }
  throw DTestException("The object {0} was not found", name);
}

Node& Locator::FindButtonGo(World& world, std::string_view name) {
  Node& node = FindGo(world, name);
  if (!node.Find<Button>()) throw DTestException("The object {0} has no button component", name);
  return node;
}

TextInput& Locator::FindInputField(World& world, std::string_view name) {
  const Ref<TextInput> field = FindGo(world, name).Find<TextInput>();
  if (!field) throw DTestException("The object {0} has no text-input field component", name);
  return *field;
}

}  // namespace Tests

}  // namespace Zanter
