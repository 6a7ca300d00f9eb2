/*
 * Puts m_AgentType into the schema; a new BehaviorData starts as Bot.
 */
#include "client/bots/data/BehaviorData.h"

#include "engine/type/Schema.h"

namespace Zanter {

void BehaviorData::Describe(Schema<BehaviorData>& schema) { schema.Fields<&BehaviorData::m_AgentType>(); }

}  // namespace Zanter
