#pragma once
#include "engine/content/NodePlan.h"
#include "engine/type/JsonDocument.h"

#include <optional>

namespace Engine {

/// A file that was parsed once, and the one object that was made of it. It stays as long as the content, since trees
/// are built from it again and again.
struct ContentFile {
  ContentFile(std::string path, std::string text)
      : m_path(std::move(path)), m_size(text.size()), m_document(std::in_place, std::move(text)) {}

  /// An asset says its class; anything else is a tree of nodes.
  bool IsAsset() const { return m_document->Root().Find("type"); }
  /// An asset is made once. Of a long file, such as a clip's, only its class is kept after that.
  void Shorten() {
    constexpr size_t Long = 2 << 10;
    if (!IsAsset() || m_size < Long) return;
    m_document.emplace(R"({ "type": ")" + std::string(m_document->Root()["type"].AsText()) + R"(" })");
    m_isShortened = true;
  }

  enum class Step { None, Begun, Done, Refused };

  const std::string m_path;
  const size_t m_size;                     // bytes
  std::optional<JsonDocument> m_document;  // never none
  bool m_isShortened = false;
  NodePlan m_plan;  // of a template or scene
  Step m_planning = Step::None;
  std::unique_ptr<Object> m_object;  // the asset, or the template's top node
  Step m_loading = Step::None;
};

}  // namespace Engine
