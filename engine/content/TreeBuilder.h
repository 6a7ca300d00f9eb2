#pragma once
#include "engine/content/ContentReader.h"
#include "engine/content/NodePlan.h"

#include <list>

namespace Engine {

/// Builds trees from plans. All nodes and components are created before any field is set, so that every reference can
/// be resolved directly.
class TreeBuilder {
public:
  explicit TreeBuilder(Content& content) : m_content(content) {}

  std::unique_ptr<Node> Make(const NodePlan& plan);
  /// Sets the fields of the tree that Make returned. If the tree is a copy of `original`, references that lead out of
  /// the tree refer to the surroundings of `original`. Returns false if the content rejects a file because of its
  /// errors.
  bool Fill(const Node& top, const Node* original = nullptr);

private:
  /// A component whose fields Fill sets.
  struct CreatedComponent {
    Node* m_node;
    Component* m_component;
    void* m_object;  // address of the complete object
    const NodePlan::ComponentPlan* m_plan;
  };
  ContentReader& ReaderOf(const ContentFile& file);

  Content& m_content;
  std::vector<CreatedComponent> m_created;
  std::list<std::pair<const ContentFile*, ContentReader>> m_readers;
};

}  // namespace Engine
