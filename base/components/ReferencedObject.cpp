#include "base/components/ReferencedObject.h"

#include "engine/type/Schema.h"

namespace Tessaryn::Utilities {

void ObjRef::Describe(Schema<ObjRef>& schema) {
  schema.Fields<&ObjRef::ScenePath, &ObjRef::Path, &ObjRef::ID, &ObjRef::GameObj>();
}

void ReferencedObject::Describe(Schema<ReferencedObject>& schema) {
  schema.Fields<&ReferencedObject::m_objRef, &ReferencedObject::m_instanceID>();
}

}  // namespace Tessaryn::Utilities
