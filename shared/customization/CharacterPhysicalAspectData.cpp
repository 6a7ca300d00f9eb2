#include "shared/customization/CharacterPhysicalAspectData.h"

#include "engine/object/Node.h"

#include <algorithm>

namespace Zanter {

Ref<Node> CharacterPhysicalAspectData::GetBodyTypeTemplate(BodyType type) const {
  const auto found = std::ranges::find(m_bodyTypeList, type, &BodyTypeData::m_bodytype);
  return found == m_bodyTypeList.end() ? nullptr : found->m_bodyTypeTemplate;
}

void CharacterPhysicalAspectData::BodyTypeData::Describe(Schema<BodyTypeData>& schema) {
  schema.Fields<&BodyTypeData::m_bodytype, &BodyTypeData::m_bodyTypeTemplate>();
}
void CharacterPhysicalAspectData::Describe(Schema<CharacterPhysicalAspectData>& schema) {
  schema.Fields<&CharacterPhysicalAspectData::m_bodyTypeList>();
}

}  // namespace Zanter
