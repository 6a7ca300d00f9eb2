#pragma once
#include "engine/content/NodePlan.h"
#include "engine/type/FieldReader.h"

namespace Engine {

/// Makes plans of the nodes of one file. What a node `use`s comes first, and the file is laid over it: a component of
/// the same class and a child of the same name are changed, others are added.
class PlanReader {
public:
  PlanReader(Content& content, const ContentFile& file);
  void Read(const Json& record, int depth, NodePlan& plan);
  const std::string& Errors() const { return m_reader.Errors(); }

private:
  void ReadComponent(const Json& record, int depth, NodePlan::ComponentPlan& component);

  Content& m_content;
  const ContentFile& m_file;
  FieldReader m_reader;
};

}  // namespace Engine
