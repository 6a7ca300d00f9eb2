#include "shared/bots/data/BehaviorData.h"

#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"

namespace Zanter {

void BehaviorData::Describe(Schema<BehaviorData>& schema) {
  using T = BehaviorData;
  schema
      .Fields<&T::m_AgentTypeAgnostic, &T::m_AgentType, &T::m_BotLevelAgnostic, &T::m_minLevel, &T::m_maxLevel,
              &T::m_WeaponClassAgnostic, &T::m_SupportedClasses, &T::m_GameModeAgnostic, &T::m_SupportedGameModes,
              &T::m_teamId>()
      .Optional<&T::m_DefaultBehavior>();
}

}  // namespace Zanter
