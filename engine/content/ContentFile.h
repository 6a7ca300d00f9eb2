#pragma once
#include "engine/content/NodePlan.h"
#include "engine/type/JsonDocument.h"

namespace Engine {

/// A file that was parsed once, and the one object that was made of it. It stays as long as the content, since trees
/// are built from it again and again.
struct ContentFile {
  ContentFile(std::string path, std::string text) : m_path(std::move(path)), m_document(std::move(text)) {}

  /// An asset says its class; anything else is a tree of nodes.
  bool IsAsset() const { return m_document.Root().Find("type"); }

  enum class Step { None, Begun, Done, Refused };

  const std::string m_path;
  const JsonDocument m_document;
  NodePlan m_plan;  // of a template or scene
  Step m_planning = Step::None;
  std::unique_ptr<Object> m_object;  // the asset, or the template's top node
  Step m_loading = Step::None;
};

}  // namespace Engine
