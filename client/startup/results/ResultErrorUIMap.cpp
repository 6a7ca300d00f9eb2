#include "client/startup/results/ResultErrorUIMap.h"

#include "engine/type/Schema.h"

namespace Zanter {

const ResultErrorUIData* ResultErrorUIMap::GetValue(Content& content, ZanterResult::Code code) {
  const Ref<ResultErrorUIMap> map = content.Load<ResultErrorUIMap>("EnumMapper/Generated/ResultErrorUIMap");
  if (!map) return nullptr;
  const auto found = map->m_data.find(code);
  return found != map->m_data.end() ? &found->second : nullptr;
}

void ResultErrorUIData::Describe(Schema<ResultErrorUIData>& schema) {
  schema.Fields<&ResultErrorUIData::m_DescriptionTevraID, &ResultErrorUIData::m_DebugDescription>();
}
void ResultErrorUIMap::Describe(Schema<ResultErrorUIMap>& schema) { schema.Fields<&ResultErrorUIMap::m_data>(); }

}  // namespace Zanter
