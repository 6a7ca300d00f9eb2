#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// The origin of a node, from which more nodes of the same kind can be built, such as a content file.
class NodeSource {
public:
  /// Builds a new tree like the one of `original`, in the state that the file describes. Its callbacks haven't run yet.
  virtual std::unique_ptr<Node> BuildLike(const Node& original) const = 0;

protected:
  ~NodeSource() = default;
};

/// Where a search looks: at the node alone, at the node and everything below it, or at the node and everything above
/// it.
enum class In { Self, Children, Parents };
enum class With { ActiveOnly, Inactive };
/// Whether a node keeps its world pose or its local pose when it gets another parent.
enum class Keeping { WorldPose, LocalPose };

/// An object in the world, or a part of one: a name, a pose, and components that define its behaviour. Nodes form
/// trees; a skater, a camera and a button are such trees. The callbacks of a tree run only once it has been added to a
/// world.
///
/// When a tree is woken or enabled, callbacks run for parents before their children; when it is disabled, in reverse
/// order. A callback may change the tree in any way: add, enable, disable, move or destroy any part of it, even its own
/// component.
class Node : public Object {
public:
  explicit Node(std::string name = {}) : m_name(std::move(name)) {}
  ~Node() override;

  const std::string& Name() const { return m_name; }
  void SetName(std::string name) { m_name = std::move(name); }
  const std::string& Tag() const { return m_tag; }
  void SetTag(std::string tag) { m_tag = std::move(tag); }
  int Layer() const { return m_layer; }
  void SetLayer(int layer);
  /// Names of the nodes from below the root down to this one: "Hinge/Gate".
  std::string Path() const;

  /// Null for a node that was created by code.
  const NodeSource* Source() const { return m_source; }
  void SetSource(const NodeSource* source) { m_source = source; }

  // The tree

  Node* Parent() const { return m_parent; }
  /// Null until the tree is added to a world.
  World* GetWorld() const { return m_world; }
  const std::vector<std::unique_ptr<Node>>& Children() const { return m_children; }
  const std::vector<std::unique_ptr<Component>>& Components() const { return m_components; }
  bool IsWithin(const Node& ancestor) const;

  /// Returns the child with exactly this name, or null. A path leads further down, as in "Hinge/Gate"; ".." is the
  /// parent.
  Node* Child(std::string_view path) const;
  Node* AddChild(std::unique_ptr<Node> tree);
  Node* AddChild(std::string name) { return AddChild(std::make_unique<Node>(std::move(name))); }
  /// Moves this tree below another node of the same world. Logs an error and does nothing if that node is part of this
  /// tree, or if this is a root node.
  void SetParent(Node& parent, Keeping keeping = Keeping::WorldPose);
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  /// Removes this tree from its scene, so that it survives scene changes.
  void KeepAcrossScenes();

  // Pose

  /// The pose relative to the parent.
  const Pose& LocalPose() const { return m_pose; }
  void SetLocalPose(const Pose& pose);
  void SetLocalPosition(Vec3 position) { SetLocalPose({position, m_pose.m_rotation, m_pose.m_scale}); }
  void SetLocalRotation(Quat rotation) { SetLocalPose({m_pose.m_position, rotation, m_pose.m_scale}); }
  void SetLocalScale(Vec3 scale) { SetLocalPose({m_pose.m_position, m_pose.m_rotation, scale}); }
  /// The pose in world space. The setters reject a pose that isn't finite and log an error, so that a division by zero
  /// can't spread.
  Pose WorldPose() const;
  void SetWorldPose(const Pose& pose);
  Vec3 Position() const { return WorldPose().m_position; }
  Quat Rotation() const;
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  Vec3 Forward() const { return Rotation() * Vec3::Forward; }
  Vec3 Up() const { return Rotation() * Vec3::Up; }
  Vec3 Right() const { return Rotation() * Vec3::Right; }

  // Active state

  /// The node's own switch. IsActive is true only if all nodes above are switched on as well. SetActive calls the
  /// callbacks of the components before it returns.
  bool IsSwitchedOn() const { return m_active; }
  bool IsActive() const;
  void SetActive(bool active);

  // Components

  /// Creates a component from the arguments. If the node is active, WhenWoken has run when the call returns.
  template <class T, class... A> T* Add(A&&... arguments) {
    auto made = std::make_unique<T>(std::forward<A>(arguments)...);
    T* component = made.get();
    AddComponent(std::move(made), ComponentKind::Of<T>());
    return component;
  }
  /// Adds a component whose type is known only at run time, as when loading a file.
  Component* AddComponent(std::unique_ptr<Component> component, ComponentKind kind);

  /// Returns the first component that is a T (a class or an interface), depth first, in component order. Null if there
  /// is none.
  template <class T> Ref<T> Find(In where = In::Self, With with = With::Inactive) const {
    T* found = nullptr;
    Walk(where, with, [&](Component& c) { return (found = dynamic_cast<T*>(&c)) != nullptr; });
    return found;
  }
  template <class T> std::vector<Ref<T>> FindAll(In where = In::Children, With with = With::Inactive) const {
    std::vector<Ref<T>> all;
    Walk(where, with, [&](Component& c) {
      if (T* found = dynamic_cast<T*>(&c)) all.push_back(found);
      return false;
    });
    return all;
  }
  /// Calls `visit` for each component until it returns true. Returns whether it did.
  template <class F> bool Walk(In where, With with, F&& visit) const {
    if (with == With::ActiveOnly && !IsActive()) return false;
    for (size_t i = 0; i < m_components.size(); ++i) {
      if (m_components[i]->m_life != Component::Life::Ended && visit(*m_components[i])) return true;
    }
    if (where == In::Parents) return m_parent && m_parent->Walk(where, with, visit);
    for (size_t i = 0; where == In::Children && i < m_children.size(); ++i) {
      if (m_children[i]->Walk(where, with, visit)) return true;
    }
    return false;
  }

private:
  friend class Component;
  friend class World;
  friend void DestroyNow(Node&);
  friend void DestroyNow(Component&);

  void Enter(World* world);
  void SwitchOn();
  void SwitchOff();
  void ExpectMoves();
  void NotifyMoved();
  void End();
  void InvalidateAll();
  std::unique_ptr<Node> TakeFromParent();

  std::string m_name, m_tag;
  Node* m_parent = nullptr;
  World* m_world = nullptr;
  std::vector<std::unique_ptr<Component>> m_components;
  std::vector<std::unique_ptr<Node>> m_children;
  const NodeSource* m_source = nullptr;
  Pose m_pose;
  int m_layer = 0;
  bool m_active = true;
  bool m_on = false;  // its components have been enabled
  bool m_switchingOff = false;
  bool m_hasMoveCallbacks = false;  // a component in this tree overrides WhenMoved
  bool m_ending = false;
};

/// Marks an object for destruction. It keeps working and can be found until the end of the frame. Then its tree is
/// disabled and destroyed, children first. References into the tree stay valid until the last WhenDestroyed has
/// returned. Destroying an object twice or passing an empty Ref does nothing.
void Destroy(Node&);
void Destroy(Component&);
/// Destroys an object before the call returns. Its memory is kept for one more frame, so an object may destroy itself
/// in its own callback.
void DestroyNow(Node&);
void DestroyNow(Component&);

template <class T> void Destroy(const Ref<T>& object) {
  if (object) Destroy(*object);
}
template <class T> void DestroyNow(const Ref<T>& object) {
  if (object) DestroyNow(*object);
}

}  // namespace Engine
