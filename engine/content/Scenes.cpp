#include "engine/content/Scenes.h"

#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr std::string_view Folder = "Scenes/";

Routine WaitFor(std::shared_ptr<SceneOperation> operation) {
  while (operation && !operation->IsDone()) co_await NextFrame();
}

}  // namespace

Routine::Awaiter operator co_await(const std::shared_ptr<SceneOperation>& operation) {
  return WaitFor(operation).operator co_await();
}

Scenes::Scenes(World& world, Content& content) : m_world(world), m_content(content), m_all(content.PathsBelow(Folder)) {
  for (std::string& path : m_all) path.erase(0, Folder.size());
  m_world.At(FramePhase::Scenes).Add(Bind<&Scenes::Update>(this));
}

Scenes::~Scenes() { m_world.At(FramePhase::Scenes).RemoveAllOf(this); }

bool Scenes::IsInProgress(std::string_view name, bool isLoading) const {
  return std::any_of(m_operations.begin(), m_operations.end(), [&](const auto& operation) {
    return operation->m_name == name && operation->m_isLoading == isLoading && !operation->IsDone();
  });
}

Ref<Scene> Scenes::Find(std::string_view name) const {
  return IsInProgress(name, false) ? Ref<Scene>() : m_world.FindScene(name);
}

std::shared_ptr<SceneOperation> Scenes::Load(std::string_view name) {
  const bool exists = std::find(m_all.begin(), m_all.end(), name) != m_all.end();
  if (!exists || Find(name) || IsInProgress(name, true)) return nullptr;
  return m_operations.emplace_back(std::make_shared<SceneOperation>(name, true));
}

std::shared_ptr<SceneOperation> Scenes::Unload(std::string_view name) {
  if (!Find(name)) return nullptr;
  return m_operations.emplace_back(std::make_shared<SceneOperation>(name, false));
}

void Scenes::Update() {
  const auto operations = m_operations;  // a scene that wakes may request others, which are processed in the next frame
  for (const auto& operation : operations) Advance(*operation);
  std::erase_if(m_operations, [](const auto& operation) { return operation->IsDone(); });
}

void Scenes::Advance(SceneOperation& operation) {
  if (!operation.m_isLoading) {
    m_world.RemoveScene(m_world.FindScene(operation.m_name));
    operation.m_progress = 1;
    return;
  }
  if (operation.m_progress == 0) {
    operation.m_tree = m_content.Build(std::string(Folder) + operation.m_name);
    operation.m_progress = operation.m_tree ? 0.9f : 1;  // a damaged scene is done without being added
  }
  if (!operation.m_tree || !operation.m_mayWake) return;
  m_world.AddScene(operation.m_name, std::move(operation.m_tree));
  operation.m_progress = 1;
}

}  // namespace Engine
