#include "base/results/ResultErrorUIMap.h"

#include "engine/type/Schema.h"

namespace Zanter {

const ResultErrorUIMapData& ResultErrorUIMap::Value(Content& content) {
  static const ResultErrorUIMapData none;
  const Ref<ResultErrorUIMap> map = content.Load<ResultErrorUIMap>("EnumMapper/Generated/ResultErrorUIMap");
  return map ? map->m_data : none;
}

const ResultErrorUIData* ResultErrorUIMap::GetValue(Content& content, ZanterResult::Code code) {
  const ResultErrorUIMapData& all = Value(content);
  const auto found = all.find(code);
  return found != all.end() ? &found->second : nullptr;
}

void ResultErrorUIData::Describe(Schema<ResultErrorUIData>& schema) {
  schema.Fields<&ResultErrorUIData::m_DescriptionTevraID, &ResultErrorUIData::m_DebugDescription>();
}
void ResultErrorUIMap::Describe(Schema<ResultErrorUIMap>& schema) { schema.Fields<&ResultErrorUIMap::m_data>(); }

}  // namespace Zanter
