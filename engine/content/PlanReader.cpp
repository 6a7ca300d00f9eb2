#include "engine/content/PlanReader.h"

#include "engine/content/Content.h"
#include "engine/content/ContentFile.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

#include <algorithm>

namespace Engine {
namespace {

/// The components or children that a template contains. Take finds the one that a file modifies. Each is returned only
/// once, so that a node can have several with the same class or name.
template <class T> class Inherited {
public:
  explicit Inherited(std::vector<T>& all) : m_all(all), m_taken(all.size()) {}
  template <class F> T* Take(F isMeant) {
    for (size_t i = 0; i < m_taken.size(); ++i) {
      if (m_taken[i] || !isMeant(m_all[i])) continue;
      m_taken[i] = true;
      return &m_all[i];
    }
    return nullptr;
  }

private:
  std::vector<T>& m_all;
  std::vector<bool> m_taken;
};

/// Lists the references that no file sets. This replaces the list from the template's plan.
void FindUnmentioned(NodePlan::ComponentPlan& component) {
  component.m_unmentioned.clear();
  for (const Field& field : component.m_type->Fields()) {
    const auto& values = component.m_fieldValues;
    const bool isMentioned =
        std::any_of(values.begin(), values.end(), [&](auto& value) { return value.m_field == &field; });
    if (field.m_type->m_kind == FieldType::Reference && !isMentioned) component.m_unmentioned.push_back(&field);
  }
}

/// Describes the fields of a node in a file. In error messages the type is called "Node", as in content files.
const TypeInfo& NodeFields() {
  static const TypeInfo& fields = *[] {
    using P = NodePlan;
    auto* type = new TypeInfo("Node", typeid(P), nullptr);
    Schema<P>(*type).Fields<&P::m_name, &P::m_tag, &P::m_active, &P::m_position, &P::m_rotation, &P::m_scale>();
    return type;
  }();
  return fields;
}

}  // namespace

PlanReader::PlanReader(Content& content, const ContentFile& file)
    : m_content(content), m_file(file), m_reader(*file.m_document, {.m_refuseUnknown = true}) {}

void PlanReader::Read(const Json& record, int depth, NodePlan& plan) {
  if (const Json& use = record["use"]; !use.IsNull()) {
    const std::string_view path = use.AsString();
    const std::string name = plan.m_name;
    if (!m_content.Has(path)) {
      m_reader.Fail(use, Format("there is no template called \"{0}\"", path));
    } else if (const NodePlan* used = m_content.PlanOf(path)) {
      plan = *used;
    }
    if (!name.empty()) plan.m_name = name;
  }
  plan.m_content = &m_content;
  m_reader.ReadFields(record, NodeFields(), &plan, {"use", "layer", "components", "children"});
  if (const Json& layer = record["layer"]; !layer.IsNull()) {
    const std::optional<int> number = m_content.LayerOf(layer.AsString());
    if (!number) m_reader.Fail(layer, Format("there is no layer called \"{0}\"", layer.AsString()));
    plan.m_layer = number.value_or(plan.m_layer);
  }

  Inherited components(plan.m_components);
  for (const Json& listed : record["components"].Items()) {
    const std::string_view name = listed["type"].AsString();
    if (g_types.IsSkipped(name)) {
      plan.m_isPartial = true;
      continue;
    }
    const TypeInfo* type = g_types.Find(name);
    const auto* kind = type ? type->GetAttributes().Find<ComponentKind>() : nullptr;
    if (!kind || !type->CanMake()) {
      m_reader.Fail(listed, Format("there is no component called \"{0}\"", name));
      continue;
    }
    NodePlan::ComponentPlan* component = components.Take([&](auto& other) { return other.m_type == type; });
    if (!component) {
      component = &plan.m_components.emplace_back();
      component->m_type = type;
      component->m_asComponent = type->FindBase(typeid(Component));
      component->m_kind = *kind;
      component->m_listed = {nullptr, &listed, &m_file, depth};
    }
    ReadComponent(listed, depth, *component);
  }

  Inherited children(plan.m_children);
  for (const Json& listed : record["children"].Items()) {
    NodePlan* child = children.Take([&](auto& other) { return other.m_name == listed["name"].AsString(); });
    Read(listed, depth + 1, child ? *child : plan.m_children.emplace_back());
  }
}

void PlanReader::ReadComponent(const Json& record, int depth, NodePlan::ComponentPlan& component) {
  for (const auto [key, value] : record.Entries()) {
    if (key == "type") continue;
    if (const Field* field = component.m_type->FindField(key)) {
      // A record is changed field by field. All other values are replaced.
      auto isReplaced = [&](auto& value) { return value.m_field == field; };
      if (field->m_type->m_kind != FieldType::Record) std::erase_if(component.m_fieldValues, isReplaced);
      component.m_fieldValues.push_back({field, &value, &m_file, depth});
    } else if (key == "enabled") {
      m_reader.Read(value, FieldTypeOf<bool>, &component.m_enabled);
    } else {
      m_reader.Fail(value, Format("{0} has no field called {1}", component.m_type->Name(), key));
    }
  }
  FindUnmentioned(component);
}

}  // namespace Engine
