#include "engine/object/Node.h"

#include "engine/log/Log.h"
#include "engine/object/StableList.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Engine {

Node::~Node() = default;

std::string Node::Path() const { return m_parent && m_parent->m_parent ? m_parent->Path() + "/" + m_name : m_name; }

bool Node::IsWithin(const Node& ancestor) const {
  const Node* node = this;
  while (node && node != &ancestor) node = node->m_parent;
  return node != nullptr;
}

Node* Node::Child(std::string_view path) const {
  const size_t cut = path.find('/');
  const std::string_view name = path.substr(0, cut);
  Node* found = nullptr;
  if (name == "..") {
    found = m_parent;
  } else if (name == "." || name.empty()) {
    found = const_cast<Node*>(this);
  } else {
    const auto at =
        std::find_if(m_children.begin(), m_children.end(), [&](auto& child) { return child->m_name == name; });
    if (at != m_children.end()) found = at->get();
  }
  return found && cut != path.npos ? found->Child(path.substr(cut + 1)) : found;
}

Node* Node::AddChild(std::unique_ptr<Node> tree) {
  Node* child = tree.get();
  child->m_parent = this;
  m_children.push_back(std::move(tree));
  if (child->m_hasMoveCallbacks) ExpectMoves();
  if (m_world) child->Enter(m_world);
  if (m_on) child->SwitchOn();
  return child;
}

void Node::SetParent(Node& parent, Keeping keeping) {
  if (&parent == m_parent) return;
  if (parent.IsWithin(*this) || parent.m_world != m_world || !m_parent) {
    return Log(LogKind::Error, "can't move " + Path() + " below " + parent.Path());
  }
  const Pose pose = WorldPose();
  std::unique_ptr<Node> self = TakeFromParent();
  m_parent = &parent;
  parent.m_children.push_back(std::move(self));
  if (m_hasMoveCallbacks) parent.ExpectMoves();
  SetLocalPose(keeping == Keeping::WorldPose ? RelativePose(parent.WorldPose(), pose) : m_pose);
  m_parent && m_parent->m_on ? SwitchOn() : SwitchOff();  // WhenMoved may have moved it on
}

size_t Node::SiblingIndex() const {
  if (!m_parent) return 0;
  const auto& all = m_parent->m_children;
  return size_t(std::find_if(all.begin(), all.end(), [this](auto& node) { return node.get() == this; }) - all.begin());
}

void Node::SetSiblingIndex(size_t index) {
  if (!m_parent) return;
  auto& all = m_parent->m_children;
  const auto from = all.begin() + ptrdiff_t(SiblingIndex());
  const auto to = all.begin() + ptrdiff_t(std::min(index, all.size() - 1));
  from < to ? std::rotate(from, from + 1, to + 1) : std::rotate(to, from, from + 1);
}

void Node::KeepAcrossScenes() {
  if (m_world && m_parent) SetParent(*m_world->m_roots.front());
}

void Node::SetLocalPose(const Pose& pose) {
  if (!pose.IsFinite()) return Log(LogKind::Error, "rejected a pose that isn't finite for " + Path());
  m_pose = pose;
  if (m_hasMoveCallbacks) NotifyMoved();
}

void Node::SetLayer(int layer) {
  m_layer = layer;
  if (m_hasMoveCallbacks) NotifyMoved();
}

Pose Node::WorldPose() const { return m_parent ? m_parent->WorldPose() * m_pose : m_pose; }

void Node::SetWorldPose(const Pose& pose) { SetLocalPose(m_parent ? RelativePose(m_parent->WorldPose(), pose) : pose); }

Quat Node::Rotation() const { return m_parent ? m_parent->Rotation() * m_pose.m_rotation : m_pose.m_rotation; }

void Node::SetPosition(Vec3 position) {
  SetLocalPosition(m_parent ? RelativePose(m_parent->WorldPose(), {position, {}, {}}).m_position : position);
}

void Node::SetRotation(Quat rotation) {
  SetLocalRotation(m_parent ? m_parent->Rotation().Inverse() * rotation : rotation);
}

bool Node::IsActive() const {
  for (const Node* node = this; node; node = node->m_parent) {
    if (!node->m_active || node->m_ending) return false;
  }
  return m_world != nullptr;
}

void Node::SetActive(bool active) {
  if (m_active == active) return;
  m_active = active;
  if (!active) return SwitchOff();
  if (m_world && (!m_parent || m_parent->m_on)) SwitchOn();
}

Component* Node::AddComponent(std::unique_ptr<Component> made, ComponentKind kind) {
  Component* component = made.get();
  component->m_node = this;
  component->m_kind = kind;
  m_components.push_back(std::move(made));
  if (kind.m_callbacks & ComponentKind::Moves) ExpectMoves();
  if (m_on) component->SwitchOn();
  return component;
}

void Node::Enter(World* world) {
  m_world = world;
  for (auto& child : m_children) child->Enter(world);
}

void Node::SwitchOn() {
  if (m_on || !m_active || m_ending) return;
  m_on = true;
  const StableList components(m_components);
  for (size_t i = 0; i < components.Size() && m_on; ++i) {
    if (components[i]->m_node == this) components[i]->SwitchOn();
  }
  const StableList children(m_children);
  for (size_t i = 0; i < children.Size() && m_on; ++i) {
    if (children[i]->m_parent == this) children[i]->SwitchOn();
  }
}

void Node::SwitchOff() {
  // If a callback destroys the tree while it is being disabled, the rest of it is disabled first.
  if (!m_on && !m_switchingOff) return;
  m_on = false;
  m_switchingOff = true;
  const StableList children(m_children);
  for (size_t i = children.Size(); i-- > 0 && !m_on;) {
    if (children[i]->m_parent == this) children[i]->SwitchOff();
  }
  const StableList components(m_components);
  for (size_t i = components.Size(); i-- > 0 && !m_on;) components[i]->SwitchOff();
  m_switchingOff = false;
}

void Node::ExpectMoves() {
  for (Node* node = this; node && !node->m_hasMoveCallbacks; node = node->m_parent) node->m_hasMoveCallbacks = true;
}

void Node::NotifyMoved() {
  const StableList components(m_components);
  for (size_t i = 0; i < components.Size(); ++i) components[i]->NotifyMoved();
  const StableList children(m_children);
  for (size_t i = 0; i < children.Size(); ++i) {
    if (children[i]->m_hasMoveCallbacks) children[i]->NotifyMoved();
  }
}

void Node::End() {
  const StableList children(m_children);
  for (size_t i = 0; i < children.Size(); ++i) {
    if (children[i]->m_parent == this) children[i]->End();
  }
  const StableList components(m_components);
  for (size_t i = 0; i < components.Size(); ++i) components[i]->End();
}

void Node::InvalidateAll() {
  for (auto& child : m_children) child->InvalidateAll();
  for (auto& component : m_components) Invalidate(*component);
  Invalidate(*this);
}

std::unique_ptr<Node> Node::TakeFromParent() {
  auto& all = m_parent ? m_parent->m_children : m_world->m_roots;
  const auto at = std::find_if(all.begin(), all.end(), [this](auto& node) { return node.get() == this; });
  std::unique_ptr<Node> self = std::move(*at);
  all.erase(at);
  m_parent = nullptr;
  return self;
}

void Destroy(Node& node) {
  if (node.GetWorld()) return node.GetWorld()->Mark({&node, {}});
  DestroyNow(node);
}

void Destroy(Component& component) {
  if (component.GetNode().GetWorld()) return component.GetWorld().Mark({{}, &component});
  DestroyNow(component);
}

void DestroyNow(Node& node) {
  if (node.m_ending) return;
  World* world = node.m_world;
  if (!world && !node.m_parent) return;  // a tree that was never added to a world is owned by the caller
  node.m_ending = true;
  node.SwitchOff();
  // Repeated, because a callback may move further nodes into the tree.
  while (node.Walk(In::Children, With::Inactive, [](const Component&) { return true; })) node.End();
  node.InvalidateAll();
  std::unique_ptr<Node> self = node.TakeFromParent();
  if (world) world->FreeLater(std::move(self));
}

void DestroyNow(Component& component) {
  if (component.m_life == Component::Life::Ended) return;
  Node& node = component.GetNode();
  if (node.GetWorld()) component.SetEnabled(false);
  component.End();
  Invalidate(component);
  auto& all = node.m_components;
  const auto at = std::find_if(all.begin(), all.end(), [&](auto& other) { return other.get() == &component; });
  if (at == all.end()) return;
  std::unique_ptr<Component> self = std::move(*at);
  all.erase(at);
  if (node.GetWorld()) node.GetWorld()->FreeLater(std::move(self));
}

}  // namespace Engine
