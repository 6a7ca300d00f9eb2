#include "client/startup/assets/ArenaDescriptor.h"

#include "engine/type/Schema.h"

namespace Zanter {

void ArenaDescriptor::Describe(Schema<ArenaDescriptor>& schema) { schema.Fields<&ArenaDescriptor::m_uses>(); }

}  // namespace Zanter
