#pragma once
#include "engine/type/FieldReader.h"

namespace Engine {

class Content;
class Node;
struct ContentFile;

/// Fills objects from one content file, in which fields refer to other objects and events list calls. A reference is a
/// path: to a node, from the component's own, or else to a file. The field's type picks the component there, or its
/// name does: "Title:TextBinder".
class ContentReader : public FieldReader {
public:
  ContentReader(Content& content, const ContentFile& file);

  /// Where a component lies: its node, and how many levels that is below the root of the file, to which "/" leads.
  void SetHome(Node& node, int depth) {
    m_home = &node;
    m_depth = depth;
  }
  /// A tree that is built anew reaches what lies around its original.
  void SetOriginal(const Node& top, const Node* original) {
    m_top = &top;
    m_original = original;
  }

  /// For a reference that no file mentions: the child of the field's name. `component` is where the class was listed.
  void FindInChild(const Json& component, const TypeInfo& type, const Field& field, void* object);

private:
  void ReadReference(const Json& json, const FieldType& type, RefBase& reference) override;
  void Finish(Object& object) override;
  void ReadLayers(const Json& json, const FieldType& type, LayerMask& layers) override;
  void ReadColour(const Json& json, Colour& colour) override;
  void ReadListeners(const Json& json, const FieldType& type, void* event) override;
  void ReadListener(const Json& json, const EventAccess& access, void* event);
  Node* ParentOf(Node& node) const;
  Node* Walk(std::string_view path) const;

  Content& m_content;
  Node* m_home = nullptr;
  int m_depth = 0;
  const Node *m_top = nullptr, *m_original = nullptr;
};

}  // namespace Engine
