#pragma once
#include "engine/content/NodePlan.h"
#include "engine/type/FieldReader.h"

namespace Engine {

/// Creates the plans of a file's nodes. If a node has a template under "use", the template's plan is the base and the
/// file changes it: components of the same class and children of the same name are modified, others are added.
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
