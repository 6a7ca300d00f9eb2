#include "shared/pawn/data/ColliderSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void ColliderSettings::ColliderPartInfo::Describe(Schema<ColliderPartInfo>& schema) {
  using T = ColliderPartInfo;
  schema.Fields<&T::m_Disable, &T::m_Part, &T::m_Type, &T::m_Offset, &T::m_Radius, &T::m_Size>();
}

void ColliderSettings::Describe(Schema<ColliderSettings>& schema) {
  schema.Fields<&ColliderSettings::m_ColliderPartInfos>();
}

}  // namespace Zanter
