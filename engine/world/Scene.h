#pragma once
#include "engine/object/Node.h"

namespace Engine {

/// A part of the world that comes and goes as a whole. Reads none once it was removed.
class Scene : public Object {
public:
  Scene(std::string name, Node& root) : m_name(std::move(name)), m_root(&root) {}
  const std::string& Name() const { return m_name; }
  Node& Root() const { return *m_root; }
  /// The first T in the scene, inactive ones included.
  template <class T> Ref<T> Find() const { return m_root->Find<T>(In::Children); }

private:
  std::string m_name;
  Ref<Node> m_root;
};

}  // namespace Engine
