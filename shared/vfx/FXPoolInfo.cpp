#include "shared/vfx/FXPoolInfo.h"

#include "engine/type/Schema.h"

namespace Zanter {

void FXPoolInfo::Describe(Schema<FXPoolInfo>& schema) {
  schema.Fields<&FXPoolInfo::m_ZanterFxTemplate, &FXPoolInfo::m_PoolSize>();
}

}  // namespace Zanter
