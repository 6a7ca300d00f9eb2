#pragma once
#include "engine/object/Node.h"
#include "engine/type/TypeInfo.h"

namespace Engine {

struct ContentFile;
class Content;
class Json;

/// The description of a node, merged from its file and the templates that it uses. Type and field names are resolved
/// once, when the plan is created, so that building a tree is fast.
class NodePlan final : public NodeSource {
public:
  /// A field and the value that a file sets it to.
  struct FieldValue {
    const Field* m_field;
    const Json* m_value;
    const ContentFile* m_file;
    int m_depth;  // depth of the node below the root of that file
  };
  struct ComponentPlan {
    const TypeInfo* m_type;
    const TypeInfo::Base* m_asComponent;  // converts a created object to its base class Component
    ComponentKind m_kind;
    FieldValue m_listed;  // the JSON of the whole component; its m_field is null
    bool m_enabled = true;
    std::vector<FieldValue> m_fieldValues;
    std::vector<const Field*> m_unmentioned;  // references that no file sets, see ContentReader::FindInChild
  };

  std::unique_ptr<Node> BuildLike(const Node& original) const override;

  Content* m_content = nullptr;
  std::string m_name, m_tag;
  int m_layer = 0;
  bool m_active = true;
  Vec3 m_position, m_scale = Vec3::One;
  Quat m_rotation;
  std::vector<ComponentPlan> m_components;
  bool m_isPartial = false;  // some of its components were skipped, see Types::Skip
  std::vector<NodePlan> m_children;
};

}  // namespace Engine
