#pragma once
#include "base/utils/ObjectId.h"
#include "engine/object/Component.h"

namespace Tessaryn::Utilities {
using namespace Engine;

/// A reference to a scene object, and where the object was found.
struct ObjRef {
  std::string ScenePath, Path;
  ObjectId ID;
  Ref<Node> GameObj;
  static void Describe(Schema<ObjRef>& schema);
};

/// Stores a reference to an object, so that tools can find the object again.
class ReferencedObject : public Component {
public:
  const std::string& ScenePath() const { return m_objRef.ScenePath; }
  const std::string& Path() const { return m_objRef.Path; }
  const ObjectId& ID() const { return m_objRef.ID; }
  const Ref<Node>& GameObj() const { return m_objRef.GameObj; }

  int32_t m_instanceID = 0;

  static void Describe(Schema<ReferencedObject>& schema);

private:
  ObjRef m_objRef;
};

}  // namespace Tessaryn::Utilities
