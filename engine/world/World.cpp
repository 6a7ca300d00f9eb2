#include "engine/world/World.h"

#include "engine/log/Log.h"
#include "engine/log/ProfileScope.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/ThreadPool.h"

#include <algorithm>

namespace Engine {
namespace {

/// Finds the component of `tree` that corresponds to `original` in its own node: the one with the same index among
/// components of the same class.
Component* Counterpart(const Node& tree, const Component& original) {
  const auto& type = typeid(original);
  auto isSame = [&](auto& component) { return typeid(*component) == type; };
  const auto& siblings = original.GetNode().Components();
  const auto self = std::find_if(siblings.begin(), siblings.end(), [&](auto& c) { return c.get() == &original; });
  auto before = std::count_if(siblings.begin(), self, isSame);
  const auto found = std::find_if(tree.Components().begin(), tree.Components().end(),
                                  [&](auto& component) { return isSame(component) && before-- == 0; });
  return found == tree.Components().end() ? nullptr : found->get();
}

}  // namespace

World::World(Clock& clock, uint64_t seed) : m_clock(clock), m_random(seed) { AddRoot(std::make_unique<Node>("Kept")); }

World::~World() {
  Quit();
  m_destroyed.clear();
  m_justDestroyed.clear();
  while (!m_modules.empty()) m_modules.pop_back();
}

/// Modules that belong to an object can exist several times, for example while a match begins before the last one has
/// ended. In this case, returns the newest one.
void* World::FindModule(const void* key) const {
  void* found = nullptr;
  for (const Module& module : m_modules) {
    if (module.m_key != key || !module.IsAlive()) continue;
    found = module.m_module.get();
    if (!module.m_hasOwner) break;
  }
  return found;
}

// Objects and scenes

Ref<Node> World::Adopt(std::unique_ptr<Node> tree, const Placement& placement) {
  if (!tree) return {};
  Node* parent = placement.m_parent.Get();
  if (!parent) {
    const Ref<Scene> scene = ActiveScene();
    parent = scene ? &scene->Root() : m_roots.front().get();
  }
  if (placement.m_pose) tree->SetLocalPose(RelativePose(parent->WorldPose(), *placement.m_pose));
  return parent->AddChild(std::move(tree));
}

bool World::Call(std::string_view name, std::string_view function, std::initializer_list<Value> arguments) {
  for (const auto& root : m_roots) {
    const bool called = root->Walk(In::Children, With::Inactive, [&](Component& component) {
      const TypeInfo* type = component.GetNode().Name() == name ? g_types.Find(typeid(component)) : nullptr;
      const Member* member = type ? type->FindCall(function) : nullptr;
      if (!member) return false;
      try {
        member->Call(dynamic_cast<void*>(&component), arguments);
      } catch (...) { LogCurrentException(); }
      return true;
    });
    if (called) return true;
  }
  return false;
}

Ref<Object> World::InstantiateObject(Object* original, const Placement& placement) {
  auto* component = dynamic_cast<Component*>(original);
  Node* node = component ? &component->GetNode() : dynamic_cast<Node*>(original);
  if (!node || !node->Source()) {
    Log(LogKind::Error, original
                            ? "only nodes from a content file can be instantiated, not " + (node ? node->Path() : "")
                            : "Instantiate needs a template, but the reference is null");
    return {};
  }
  std::unique_ptr<Node> tree = node->Source()->BuildLike(*node);
  Ref<Object> made = tree.get();
  if (component) made = Counterpart(*tree, *component);
  Adopt(std::move(tree), placement);
  return made;
}

Node& World::AddRoot(std::unique_ptr<Node> root) {
  Node& node = *m_roots.emplace_back(std::move(root));
  node.Enter(this);
  node.SwitchOn();
  return node;
}

Ref<Scene> World::AddScene(std::string name, std::unique_ptr<Node> root) {
  // Added before its objects wake, so that they can find their own scene.
  const Ref<Scene> scene = m_scenes.emplace_back(std::make_unique<Scene>(std::move(name), *root)).get();
  if (!ActiveScene()) SetActiveScene(scene);
  AddRoot(std::move(root));
  m_sceneAdded.Raise(scene);
  return scene;
}

void World::RemoveScene(Ref<Scene> scene) {
  if (!scene) return;
  const bool wasActive = ActiveScene() == scene;
  const auto at = std::find_if(m_scenes.begin(), m_scenes.end(), [&](auto& other) { return scene == other.get(); });
  const std::unique_ptr<Scene> removed = std::move(*at);
  m_scenes.erase(at);
  Invalidate(*removed);
  DestroyNow(removed->Root());
  if (wasActive) m_activeSceneChanged.Raise(ActiveScene());
}

Ref<Scene> World::FindScene(std::string_view name) const {
  for (const auto& scene : m_scenes) {
    if (scene->Name() == name) return scene.get();
  }
  return {};
}

Ref<Scene> World::SceneOf(const Node& node) const {
  for (const auto& scene : m_scenes) {
    if (node.IsWithin(scene->Root())) return scene.get();
  }
  return {};
}

Ref<Scene> World::ActiveScene() const {
  const auto living =
      std::find_if(m_activeScenes.rbegin(), m_activeScenes.rend(), [](auto& scene) { return bool(scene); });
  return living == m_activeScenes.rend() ? Ref<Scene>() : *living;
}

void World::SetActiveScene(Ref<Scene> scene) {
  if (!scene || scene == ActiveScene()) return;
  std::erase_if(m_activeScenes, [&](auto& other) { return !other || other == scene; });
  m_activeScenes.push_back(scene);
  m_activeSceneChanged.Raise(scene);
}

void World::Quit() {
  if (m_quitting) return;
  m_quitting = true;
  for (size_t i = 0; i < m_roots.size(); ++i) {
    m_roots[i]->Walk(In::Children, With::Inactive, [](Component& component) {
      if (component.m_life != Component::Life::Awake) return false;
      try {
        component.WhenQuitting();
      } catch (...) { LogCurrentException(); }
      return false;
    });
  }
  while (!m_roots.empty()) {
    Node& root = *m_roots.back();
    while (!root.m_children.empty()) DestroyNow(*root.m_children.back());
    DestroyNow(root);
  }
  m_scenes.clear();
  for (auto* list : {&m_routines, &m_newRoutines}) {
    for (size_t i = 0; i < list->size(); ++i) RoutineHandle((*list)[i]).Stop();
  }
  m_workers.reset();
}

// Frame

void World::Frame() {
  const ProfileScope frame("Frame");
  std::optional<ProfileScope> phase;  // each one measures until the next replaces it
  m_time.Advance(m_clock.Now());
  EventBase::FreeReplaced();
  phase.emplace("Frame.Scenes");
  At(FramePhase::Scenes).Raise();
  phase.emplace("Frame.Input");
  At(FramePhase::Input).Raise();
  phase.emplace("Frame.Inbox");
  m_inbox->Deliver();
  phase.emplace("Frame.Messages");
  At(FramePhase::Messages).Raise();
  for (int step = 0; step < m_time.StepsDue(); ++step) {
    phase.emplace("Frame.EachStep");
    RunStarts();
    RunPass<&Component::EachStep>(m_steps);
    phase.emplace("Frame.Physics");
    At(FramePhase::Physics).Raise();
  }
  phase.emplace("Frame.EachFrame");
  RunStarts();
  RunPass<&Component::EachFrame>(m_frames);
  phase.emplace("Frame.Routines");
  Resume(false);
  phase.emplace("Frame.Animation");
  At(FramePhase::Animation).Raise();
  phase.emplace("Frame.EachLateFrame");
  RunPass<&Component::EachLateFrame>(m_lateFrames);
  // Nothing is drawn before it has started. Otherwise a new screen would appear without its texts for one frame.
  while (!m_toStart.empty()) RunStarts();
  phase.emplace("Frame.Effects");
  At(FramePhase::Effects).Raise();
  phase.emplace("Frame.Drawing");
  At(FramePhase::Drawing).Raise();
  phase.emplace("Frame.End");
  DestroyMarked();
  Resume(true);
  At(FramePhase::End).Raise();
}

bool World::Entry::IsCurrent() const { return m_component->m_joined == m_joined; }

void World::Join(Component& component) {
  component.m_joined = ++m_joins;
  const Entry entry{&component, m_joins};
  const uint8_t callbacks = component.m_kind.m_callbacks;
  if (callbacks & ComponentKind::Starts && !component.m_started) m_toStart.push_back(entry);
  if (callbacks & ComponentKind::Steps) m_steps.m_joining.push_back(entry);
  if (callbacks & ComponentKind::Frames) m_frames.m_joining.push_back(entry);
  if (callbacks & ComponentKind::LateFrames) m_lateFrames.m_joining.push_back(entry);
}

void World::Leave(Component& component) {
  component.m_joined = 0;
  m_hasStaleEntries = true;
}

void World::RunStarts() {
  m_starting.swap(m_toStart);  // components created during this pass start in the next one
  for (const Entry& entry : m_starting) {
    if (!entry.IsCurrent()) continue;
    entry.m_component->m_started = true;
    try {
      entry.m_component->WhenStarted();
    } catch (...) { LogCurrentException(); }
  }
  m_starting.clear();
}

template <auto Callback> void World::RunPass(Pass& pass) {
  if (!pass.m_joining.empty()) {
    const auto order = [](const Entry& a, const Entry& b) {
      return a.m_component->m_kind.m_order < b.m_component->m_kind.m_order;
    };
    auto stays = pass.m_joining.begin();
    for (const Entry& entry : pass.m_joining) {
      if (!entry.IsCurrent()) continue;
      const Component& component = *entry.m_component;
      if (component.m_kind.m_callbacks & ComponentKind::Starts && !component.m_started) {
        *stays++ = entry;  // created during the start pass
      } else {
        pass.m_entries.insert(std::upper_bound(pass.m_entries.begin(), pass.m_entries.end(), entry, order), entry);
      }
    }
    pass.m_joining.erase(stays, pass.m_joining.end());
  }
  // A single try block covers all calls up to the next exception, which is faster than one for each call.
  for (size_t i = 0; i < pass.m_entries.size();) {
    try {
      for (; i < pass.m_entries.size(); ++i) {
        const Entry& entry = pass.m_entries[i];
        if (!entry.IsCurrent()) continue;
        const auto scope = ProfileScope::OfClass(*entry.m_component);
        (entry.m_component->*Callback)();
      }
    } catch (...) {
      LogCurrentException();
      ++i;
    }
  }
}

void World::DestroyMarked() {
  for (size_t i = 0; i < m_marked.size(); ++i) {
    const Marked marked = m_marked[i];
    DestroyNow(marked.m_node);
    DestroyNow(marked.m_component);
  }
  m_marked.clear();
  if (m_hasStaleEntries) {
    const auto isOutOfDate = [](const Entry& entry) { return !entry.IsCurrent(); };
    for (Pass* pass : {&m_steps, &m_frames, &m_lateFrames}) {
      std::erase_if(pass->m_entries, isOutOfDate);
      std::erase_if(pass->m_joining, isOutOfDate);
    }
    std::erase_if(m_toStart, isOutOfDate);
    m_hasStaleEntries = false;
  }
  m_destroyed.clear();
  m_destroyed.swap(m_justDestroyed);
}

}  // namespace Engine
