#include "shared/match/arena/WarmupZone.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void WarmupZone::Describe(Schema<WarmupZone>& schema) { schema.Fields<&WarmupZone::m_TeamId>(); }

void WarmupZone::OnSwitched(bool isActivated) { GetNode().SetActive(isActivated); }

}  // namespace Zanter
