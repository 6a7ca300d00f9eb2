#pragma once
#include "engine/content/NodePlan.h"
#include "engine/type/JsonDocument.h"

#include <optional>

namespace Engine {

/// A parsed content file and the object that was created from it. The Content never discards it, because trees are
/// built from it repeatedly.
struct ContentFile {
  ContentFile(std::string path, std::string text)
      : m_path(std::move(path)), m_size(text.size()), m_document(std::in_place, std::move(text)) {}

  /// True if the file has a "type", which names the class of an asset. All other files are templates (prefabs) or
  /// scenes, which describe a tree of nodes.
  bool IsAsset() const { return m_document->Root().Find("type"); }
  /// Frees most of the memory of a long asset file, such as an animation clip's, after its object was created. Only the
  /// class name is kept.
  void Shorten() {
    constexpr size_t Long = 2 << 10;
    if (!IsAsset() || m_size < Long) return;
    m_document.emplace(R"({ "type": ")" + std::string(m_document->Root()["type"].AsString()) + R"(" })");
    m_isShortened = true;
  }

  /// A rejected file can't be used, for example because a template contains itself.
  enum class State { None, InProgress, Done, Rejected };

  const std::string m_path;
  const size_t m_size;                     // size of the file in bytes
  std::optional<JsonDocument> m_document;  // never empty; optional only so that Shorten can replace it
  bool m_isShortened = false;
  NodePlan m_plan;  // the tree that a template or scene describes, ready to build
  State m_planning = State::None;
  std::unique_ptr<Object> m_object;  // the asset, or the template's top node
  State m_loading = State::None;
};

}  // namespace Engine
