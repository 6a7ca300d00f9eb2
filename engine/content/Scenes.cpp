#include "engine/content/Scenes.h"

#include "engine/world/World.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr std::string_view Folder = "Scenes/";

Routine WaitFor(std::shared_ptr<SceneWork> work) {
  while (work && !work->IsDone()) co_await NextFrame();
}

}  // namespace

Routine::Awaiter operator co_await(const std::shared_ptr<SceneWork>& work) { return WaitFor(work).operator co_await(); }

Scenes::Scenes(World& world, Content& content) : m_world(world), m_content(content), m_all(content.PathsBelow(Folder)) {
  for (std::string& path : m_all) path.erase(0, Folder.size());
  m_world.At(FramePhase::Arrivals).Add(Bind<&Scenes::Arrive>(this));
}

Scenes::~Scenes() { m_world.At(FramePhase::Arrivals).RemoveAllOf(this); }

bool Scenes::IsUnderWay(std::string_view name, bool isLoading) const {
  return std::any_of(m_works.begin(), m_works.end(), [&](const auto& work) {
    return work->m_name == name && work->m_isLoading == isLoading && !work->IsDone();
  });
}

Ref<Scene> Scenes::Find(std::string_view name) const {
  return IsUnderWay(name, false) ? Ref<Scene>() : m_world.FindScene(name);
}

std::shared_ptr<SceneWork> Scenes::Load(std::string_view name) {
  const bool exists = std::find(m_all.begin(), m_all.end(), name) != m_all.end();
  if (!exists || Find(name) || IsUnderWay(name, true)) return nullptr;
  return m_works.emplace_back(std::make_shared<SceneWork>(name, true));
}

std::shared_ptr<SceneWork> Scenes::Unload(std::string_view name) {
  if (!Find(name)) return nullptr;
  return m_works.emplace_back(std::make_shared<SceneWork>(name, false));
}

void Scenes::Arrive() {
  const auto works = m_works;  // a scene that wakes may request others, which are processed in the next frame
  for (const auto& work : works) Advance(*work);
  std::erase_if(m_works, [](const auto& work) { return work->IsDone(); });
}

void Scenes::Advance(SceneWork& work) {
  if (!work.m_isLoading) {
    m_world.RemoveScene(m_world.FindScene(work.m_name));
    work.m_progress = 1;
    return;
  }
  if (work.m_progress == 0) {
    work.m_tree = m_content.Build(std::string(Folder) + work.m_name);
    work.m_progress = work.m_tree ? 0.9f : 1;  // a damaged scene is done without being added
  }
  if (!work.m_tree || !work.m_mayWake) return;
  m_world.AddScene(work.m_name, std::move(work.m_tree));
  work.m_progress = 1;
}

}  // namespace Engine
