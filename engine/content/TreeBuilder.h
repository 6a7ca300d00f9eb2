#pragma once
#include "engine/content/ContentReader.h"
#include "engine/content/NodePlan.h"

#include <list>

namespace Engine {

/// Builds trees from plans: first all nodes and components, then their fields, so that every reference finds its object
/// and nothing has to be redirected.
class TreeBuilder {
public:
  explicit TreeBuilder(Content& content) : m_content(content) {}

  std::unique_ptr<Node> Make(const NodePlan& plan);
  /// `original` is the node that the tree resembles, if any: references that lead out of the tree begin there. False
  /// when the content refuses a file for its errors.
  bool Fill(const Node& top, const Node* original = nullptr);

private:
  struct Made {
    Node* m_node;
    Component* m_component;
    void* m_object;  // the whole one
    const NodePlan::ComponentPlan* m_plan;
  };
  ContentReader& ReaderOf(const ContentFile& file);

  Content& m_content;
  std::vector<Made> m_made;
  std::list<std::pair<const ContentFile*, ContentReader>> m_readers;
};

}  // namespace Engine
