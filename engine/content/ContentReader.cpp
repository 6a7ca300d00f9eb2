#include "engine/content/ContentReader.h"

#include "engine/content/Content.h"
#include "engine/content/ContentFile.h"
#include "engine/content/Palette.h"
#include "engine/object/LayerMask.h"
#include "engine/text/Format.h"
#include "engine/type/ListenerFromFile.h"
#include "engine/type/Types.h"

namespace Engine {
namespace {

/// The address of a component: "Title:TextBinder" is the component of that class on the node "Title", and "Title" is
/// the first suitable one.
struct Address {
  explicit Address(std::string_view text)
      : m_path(text.substr(0, text.find(':'))), m_component(text.substr(std::min(m_path.size() + 1, text.size()))) {}
  std::string_view m_path, m_component;
};

bool Is(const Object& object, std::string_view name) {
  const TypeInfo* type = g_types.Find(typeid(object));
  return type && type->FindBase(name);
}

/// Makes the reference refer to the object, converted to the wanted class. Returns false if the object isn't of that
/// class.
bool Refer(RefBase& reference, Object& object, std::string_view wanted) {
  const TypeInfo* type = g_types.Find(typeid(object));
  const TypeInfo::Base* base = type ? type->FindBase(wanted) : nullptr;
  if (base) reference.SetRaw(base->In(dynamic_cast<void*>(&object)), object);
  return base != nullptr;
}

bool Refer(RefBase& reference, Node& node, std::string_view component, std::string_view wanted) {
  if (component.empty() && (wanted == "Node" || wanted == "Object")) {
    reference.SetRaw(&node, node);
    return true;
  }
  return node.Walk(In::Self, With::Inactive, [&](Component& candidate) {
    return (component.empty() || Is(candidate, component)) && Refer(reference, candidate, wanted);
  });
}

/// Returns whether a component that isn't found on the node may be one of those that were skipped.
bool IsPartial(const Node* node) {
  const auto* plan = node ? dynamic_cast<const NodePlan*>(node->Source()) : nullptr;
  return plan && plan->m_isPartial;
}

Value ValueOf(const Json& json) {
  switch (json.GetKind()) {
    case Json::Bool: return json.AsBool();
    case Json::String: return json.AsString();
    default: return json.IsNumber() ? Value(json.AsNumber()) : Value();
  }
}

}  // namespace

ContentReader::ContentReader(Content& content, const ContentFile& file)
    : FieldReader(*file.m_document, {.m_refuseUnknown = true}), m_content(content) {}

Node* ContentReader::ParentOf(Node& node) const {
  return &node == m_top && m_original ? m_original->Parent() : node.Parent();
}

Node* ContentReader::Walk(std::string_view path) const {
  Node* node = m_home;
  if (path.starts_with('/')) {
    path.remove_prefix(1);
    for (int i = 0; i < m_depth && node; ++i) node = ParentOf(*node);
  }
  while (node && path.starts_with("..")) {
    node = ParentOf(*node);
    path.remove_prefix(std::min<size_t>(path.size(), 3));
  }
  return node ? node->Child(path) : nullptr;
}

void ContentReader::ReadReference(const Json& json, const FieldType& type, RefBase& reference) {
  reference = RefBase();
  if (json.IsNull()) return;
  if (json.AsString().empty()) return Fail(json, "a path is expected");
  const Address address(json.AsString());
  const std::string& wanted = type.m_target();
  Node* node = Walk(address.m_path);
  if (node && Refer(reference, *node, address.m_component, wanted)) return;
  if (m_content.Has(address.m_path)) {
    Object* object = m_content.LoadObject(address.m_path);
    if (!object) return;  // the error was already reported for that file, and doesn't concern this one
    node = dynamic_cast<Node*>(object);
    if (node ? Refer(reference, *node, address.m_component, wanted) : Refer(reference, *object, wanted)) return;
  }
  if (IsPartial(node)) return;
  Fail(json, Format("there is no {0} at \"{1}\"", wanted, json.AsString()));
}

void ContentReader::Finish(Object& object) { m_content.m_loaded.push_back(&object); }

void ContentReader::ReadLayers(const Json& json, const FieldType& type, LayerMask& layers) {
  if (json.GetKind() != Json::Array) return FieldReader::ReadLayers(json, type, layers);
  layers = {};
  for (const Json& name : json.Items()) {
    if (const std::optional<int> layer = m_content.LayerOf(name.AsString())) {
      layers.m_bits |= 1u << *layer;
    } else {
      Fail(name, Format("there is no layer called \"{0}\"", name.AsString()));
    }
  }
}

void ContentReader::ReadColour(const Json& json, Colour& colour) {
  const bool isName = !json.AsString().empty() && !json.AsString().starts_with('#') && m_content.Has(Palette::File);
  const Ref<Palette> palette = isName ? m_content.Load<Palette>(Palette::File) : nullptr;
  const std::optional<Colour> named = palette ? palette->Find(json.AsString()) : std::nullopt;
  named ? void(colour = *named) : FieldReader::ReadColour(json, colour);
}

void ContentReader::FindInChild(const Json& component, const TypeInfo& type, const Field& field, void* object) {
  const std::string& wanted = field.m_type->m_target();
  Node* child = m_home->Child(field.m_name);
  if (child && Refer(*static_cast<RefBase*>(field.In(object)), *child, {}, wanted)) return;
  if (!m_content.IsStrict() || field.m_attributes.Find<MayBeEmpty>()) return;
  const TypeInfo* target = g_types.Find(wanted);
  const bool isInTree = wanted == "Node" || (target && target->FindBase(typeid(Component)));
  if (isInTree) Fail(component, Format("{0}.{1}: no child of that name is a {2}", type.Name(), field.m_name, wanted));
}

void ContentReader::ReadListeners(const Json& json, const FieldType& type, void* event) {
  if (json.GetKind() != Json::Array) return Fail(json, "an array of calls is expected");
  for (const Json& listener : json.Items()) ReadListener(listener, *type.m_event, event);
}

/// Reads a call such as `{ "call": "hinge/Light:Flash", "with": 2 }`.
void ContentReader::ReadListener(const Json& json, const EventAccess& access, void* event) {
  const std::string_view text = json["call"].AsString();
  const size_t cut = std::min(text.rfind(':'), text.size());
  const Address address(text.substr(0, cut));
  const std::string_view function = text.substr(std::min(cut + 1, text.size()));

  const auto listener = std::make_shared<ListenerFromFile>();
  if (Node* node = Walk(address.m_path)) {
    node->Walk(In::Self, With::Inactive, [&](Component& component) {
      const TypeInfo* type = g_types.Find(typeid(component));
      if (!type || (!address.m_component.empty() && !type->FindBase(address.m_component))) return false;
      listener->m_target = &component;
      listener->m_function = type->FindCall(function);
      return listener->m_function != nullptr;
    });
  }
  if (!listener->m_function && IsPartial(Walk(address.m_path))) return;
  if (!listener->m_function) return Fail(json, Format("there is nothing to call at \"{0}\"", text));
  listener->m_constant = ValueOf(json["with"]);
  const size_t given = listener->m_constant.IsNull() ? access.m_arguments : 1;
  if (listener->m_function->m_function.m_arguments > given) {
    return Fail(json, Format("{0} needs more than {1} arguments", function, given));
  }
  access.m_add(event, listener);
}

}  // namespace Engine
