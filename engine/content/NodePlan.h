#pragma once
#include "engine/object/Node.h"
#include "engine/type/TypeInfo.h"

namespace Engine {

struct ContentFile;
class Content;
class Json;

/// What files say about a node, with the templates that it uses laid in. Names are looked up when the plan is made,
/// once, so that building a tree takes little.
class NodePlan final : public NodeSource {
public:
  /// The value that a file gives to a field.
  struct Filling {
    const Field* m_field;
    const Json* m_value;
    const ContentFile* m_file;
    int m_depth;  // how many levels the node lies below the root of that file
  };
  struct ComponentPlan {
    const TypeInfo* m_type;
    const TypeInfo::Part* m_asComponent;
    ComponentKind m_kind;
    Filling m_listed;  // the component as a whole, so without a field
    bool m_enabled = true;
    std::vector<Filling> m_fillings;
    std::vector<const Field*> m_unmentioned;  // references that no file fills: the child of the field's name does
  };

  std::unique_ptr<Node> BuildLike(const Node& original) const override;

  Content* m_content = nullptr;
  std::string m_name, m_tag;
  int m_layer = 0;
  bool m_active = true;
  Vec3 m_position, m_scale = Vec3::One;
  Quat m_rotation;
  std::vector<ComponentPlan> m_components;
  bool m_isPartial = false;  // some of its components were skipped: see Types::Skip
  std::vector<NodePlan> m_children;
};

}  // namespace Engine
