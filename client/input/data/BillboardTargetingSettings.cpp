/*
 * Lists the offset of the aim point as the asset's one described field.
 */
#include "client/input/data/BillboardTargetingSettings.h"

#include "engine/type/Schema.h"

namespace Zanter {

void BillboardTargetingSettings::Describe(Schema<BillboardTargetingSettings>& schema) {
  schema.Fields<&BillboardTargetingSettings::m_TargetOffset>();
}

}  // namespace Zanter
