#include "engine/content/TreeBuilder.h"

#include "engine/content/Content.h"
#include "engine/content/ContentFile.h"
#include "engine/content/Loading.h"

namespace Engine {

std::unique_ptr<Node> NodePlan::BuildLike(const Node& original) const {
  const Content::Loading loading(*m_content);
  TreeBuilder builder(*m_content);
  std::unique_ptr<Node> tree = builder.Make(*this);
  builder.Fill(*tree, &original);
  return tree;
}

std::unique_ptr<Node> TreeBuilder::Make(const NodePlan& plan) {
  auto node = std::make_unique<Node>(plan.m_name);
  node->SetSource(&plan);
  node->SetTag(plan.m_tag);
  node->SetLayer(plan.m_layer);
  node->SetActive(plan.m_active);
  node->SetLocalPose({plan.m_position, plan.m_rotation, plan.m_scale});
  for (const NodePlan::ComponentPlan& component : plan.m_components) {
    void* object = component.m_type->Make();
    std::unique_ptr<Component> made(static_cast<Component*>(component.m_asComponent->In(object)));
    made->SetEnabled(component.m_enabled);
    m_created.push_back({node.get(), made.get(), object, &component});
    node->AddComponent(std::move(made), component.m_kind);
  }
  for (const NodePlan& child : plan.m_children) node->AddChild(Make(child));
  return node;
}

bool TreeBuilder::Fill(const Node& top, const Node* original) {
  auto readerAt = [&](const CreatedComponent& created, const NodePlan::FieldValue& value) -> ContentReader& {
    ContentReader& reader = ReaderOf(*value.m_file);
    reader.SetOriginal(top, original);
    reader.SetHome(*created.m_node, value.m_depth);
    return reader;
  };
  for (const CreatedComponent& created : m_created) {
    const NodePlan::ComponentPlan& plan = *created.m_plan;
    for (const NodePlan::FieldValue& value : plan.m_fieldValues) {
      readerAt(created, value).ReadField(*value.m_value, *plan.m_type, *value.m_field, created.m_object);
    }
    for (const Field* field : plan.m_unmentioned) {
      readerAt(created, plan.m_listed).FindInChild(*plan.m_listed.m_value, *plan.m_type, *field, created.m_object);
    }
    m_content.m_loaded.push_back(created.m_component);
  }
  bool isAccepted = true;
  for (const auto& [file, reader] : m_readers) isAccepted &= m_content.Accept(*file, reader.Errors());
  return isAccepted;
}

ContentReader& TreeBuilder::ReaderOf(const ContentFile& file) {
  for (auto& [known, reader] : m_readers) {
    if (known == &file) return reader;
  }
  return m_readers.emplace_back(&file, ContentReader(m_content, file)).second;
}

}  // namespace Engine
