#pragma once
#include "engine/type/FieldReader.h"

namespace Engine {

class Content;
class Node;
struct ContentFile;

/// Reads objects of a content file, including references to other objects and the calls that events list. A reference
/// is a path to a node, relative to the component's own node, or else to a file. The field's type selects the component
/// there; a path can also name its class: "Title:TextBinder".
class ContentReader : public FieldReader {
public:
  ContentReader(Content& content, const ContentFile& file);

  /// Sets the node whose components are read, and its depth below the root of the file, to which "/" refers.
  void SetHome(Node& node, int depth) {
    m_home = &node;
    m_depth = depth;
  }
  /// For a copy of a tree: references that lead out of the tree refer to the surroundings of its original.
  void SetOriginal(const Node& top, const Node* original) {
    m_top = &top;
    m_original = original;
  }

  /// Fills a reference that no file sets with the child that has the field's name. `component` is the JSON of the
  /// component.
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
