#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What nodes were built from, so that more of their kind can be built. Content files are such sources.
class NodeSource {
public:
  /// A sleeping tree like that of a node that came from here, in the state that the file gives it.
  virtual std::unique_ptr<Node> BuildLike(const Node& original) const = 0;

protected:
  ~NodeSource() = default;
};

/// Where a search looks: at the node alone, or at its whole tree, or up to the top.
enum class In { Self, Children, Parents };
enum class With { ActiveOnly, Inactive };
/// What stays the same when a node gets another parent.
enum class Keeping { Place, LocalPose };

/// A thing in the world, or a part of one: a name, a place, and components that say what it does. Nodes form trees; a
/// skater, a camera and a button are such trees. A tree that was built but not yet handed to a world sleeps: none of
/// its callbacks have run.
///
/// Callbacks run parent before child and in order for waking and enabling, the other way round for disabling. A
/// callback may do anything to the tree: add, switch, move or destroy any part of it, its own included.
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
  /// The names from below the top down to this node: "Hinge/Gate".
  std::string Path() const;

  /// None for a node that code has made.
  const NodeSource* Source() const { return m_source; }
  void SetSource(const NodeSource* source) { m_source = source; }

  // The tree ---------------------------------------------------------------------------------------------------------

  Node* Parent() const { return m_parent; }
  /// None for a tree that wasn't handed to a world.
  World* GetWorld() const { return m_world; }
  const std::vector<std::unique_ptr<Node>>& Children() const { return m_children; }
  const std::vector<std::unique_ptr<Component>>& Components() const { return m_components; }
  bool IsWithin(const Node& ancestor) const;

  /// The child of that exact name; a path leads further down: "Hinge/Gate", ".." is the parent.
  Node* Child(std::string_view path) const;
  Node* AddChild(std::unique_ptr<Node> tree);
  Node* AddChild(std::string name) { return AddChild(std::make_unique<Node>(std::move(name))); }
  /// Moves this tree below another node of the same world; refuses to move it into itself.
  void SetParent(Node& parent, Keeping keeping = Keeping::Place);
  size_t PlaceAmongSiblings() const;
  void SetPlaceAmongSiblings(size_t place);
  /// Moves this tree out of its scene, so that it outlives scene changes.
  void Keep();

  // Place ------------------------------------------------------------------------------------------------------------

  /// Within the parent.
  const Pose& LocalPose() const { return m_pose; }
  void SetLocalPose(const Pose& pose);
  void SetLocalPosition(Vec3 position) { SetLocalPose({position, m_pose.m_rotation, m_pose.m_scale}); }
  void SetLocalRotation(Quat rotation) { SetLocalPose({m_pose.m_position, rotation, m_pose.m_scale}); }
  void SetLocalScale(Vec3 scale) { SetLocalPose({m_pose.m_position, m_pose.m_rotation, scale}); }
  /// In the world. A pose that isn't finite is refused with an error line, so that a division by zero can't spread.
  Pose WorldPose() const;
  void SetWorldPose(const Pose& pose);
  Vec3 Position() const { return WorldPose().m_position; }
  Quat Rotation() const;
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  Vec3 Forward() const { return Rotation() * Vec3::Forward; }
  Vec3 Up() const { return Rotation() * Vec3::Up; }
  Vec3 Right() const { return Rotation() * Vec3::Right; }

  // Switches ---------------------------------------------------------------------------------------------------------

  /// The node's own switch; IsActive also asks all nodes above it. Callbacks run inside SetActive.
  bool IsSwitchedOn() const { return m_active; }
  bool IsActive() const;
  void SetActive(bool active);

  // Components -------------------------------------------------------------------------------------------------------

  /// Has woken when Add returns, if the node is active.
  template <class T, class... A> T* Add(A&&... arguments) {
    auto made = std::make_unique<T>(std::forward<A>(arguments)...);
    T* component = made.get();
    AddComponent(std::move(made), ComponentKind::Of<T>());
    return component;
  }
  /// For loaders, which know the type only at run time.
  Component* AddComponent(std::unique_ptr<Component> component, ComponentKind kind);

  /// The first component that is a T (a class or an interface), in component order, depth first.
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
  /// Visits components until `visit` says true.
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
  void RetireAll();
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
  bool m_on = false;  // its components have been told that they are active
  bool m_switchingOff = false;
  bool m_movesMatter = false;  // somebody in this tree has a WhenMoved
  bool m_ending = false;
};

/// Marks an object for its end: it works and can be found until the end of the frame. Then its tree is disabled and
/// destroyed, children first. Every Ref into the tree works until the last WhenDestroyed has returned. Destroying twice
/// is harmless, and so is an empty Ref.
void Destroy(Node&);
void Destroy(Component&);
/// The same inside the call. The memory stays for one more frame, so an object may end itself in its own callback.
void DestroyNow(Node&);
void DestroyNow(Component&);

template <class T> void Destroy(const Ref<T>& object) {
  if (object) Destroy(*object);
}
template <class T> void DestroyNow(const Ref<T>& object) {
  if (object) DestroyNow(*object);
}

}  // namespace Engine
