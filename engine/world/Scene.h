#pragma once
#include "engine/object/Node.h"

namespace Engine {

/// A tree of nodes that is added to the world and removed from it as a whole. A Ref to a removed scene is null.
class Scene : public Object {
public:
  Scene(std::string name, Node& root) : m_name(std::move(name)), m_root(&root) {}
  const std::string& Name() const { return m_name; }
  Node& Root() const { return *m_root; }
  /// Returns the first T in the scene, also if it is inactive. Null if there is none.
  template <class T> Ref<T> Find() const { return m_root->Find<T>(In::Children); }

private:
  std::string m_name;
  Ref<Node> m_root;
};

}  // namespace Engine
