#pragma once
#include "client/foundation/utils/ObjectId.h"
#include "engine/object/Component.h"

namespace Tessaryn::Utilities {
using namespace Engine;

/// Keeps a reference to an object of a scene, and where it was found, so that tools can find it again.
class ReferencedObject : public Component {
public:
  const std::string& ScenePath() const { return m_scenePath; }
  const std::string& Path() const { return m_path; }
  const ObjectId& ID() const { return m_id; }
  const Ref<Node>& GameObj() const { return m_gameObj; }

  static void Describe(Schema<ReferencedObject>& schema);

private:
  std::string m_scenePath, m_path;
  ObjectId m_id;
  Ref<Node> m_gameObj;
};

}  // namespace Tessaryn::Utilities
