#include "shared/bots/patrol/WayPoint.h"

#include "engine/type/Schema.h"

namespace Zanter {

void WayPoint::Describe(Schema<WayPoint>& schema) { schema.Fields<&WayPoint::m_WayPointRadius>(); }

void PatrolTaskData::Describe(Schema<PatrolTaskData>& schema) { schema.Fields<&PatrolTaskData::m_WayPoints>(); }

}  // namespace Zanter
