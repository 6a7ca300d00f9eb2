#include "base/components/FollowTargetLateUpdate.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void FollowTargetLateUpdate::Describe(Schema<FollowTargetLateUpdate>& schema) {
  schema.Fields<&FollowTargetLateUpdate::m_Target>();
}

void FollowTargetLateUpdate::Follow() {
  if (!m_Target) return;
  GetNode().SetPosition(m_Target->Position());
  GetNode().SetRotation(m_Target->Rotation());
}

}  // namespace Zanter
