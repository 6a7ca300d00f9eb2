#include "base/components/FollowObject.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void FollowObject::Describe(Schema<FollowObject>& schema) {
  schema.Fields<&FollowObject::m_target, &FollowObject::m_isEnabled, &FollowObject::m_speed,
                &FollowObject::m_FollowType>();
}

void FollowObject::Follow(FollowType pass, float deltatime) {
  if (pass != m_FollowType || !m_isEnabled || !m_target) return;
  GetNode().SetPosition(Lerp(GetNode().Position(), m_target->Position(), m_speed * deltatime));
}

}  // namespace Zanter
