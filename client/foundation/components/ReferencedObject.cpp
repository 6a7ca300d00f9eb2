/*
 * Hands the component's private fields to the schema; the class itself offers only getters for
 * them.
 */
#include "client/foundation/components/ReferencedObject.h"

#include "engine/type/Schema.h"

namespace Tessaryn::Utilities {

void ReferencedObject::Describe(Schema<ReferencedObject>& schema) {
  using R = ReferencedObject;
  schema.Fields<&R::m_scenePath, &R::m_path, &R::m_id, &R::m_gameObj>();
}

}  // namespace Tessaryn::Utilities
