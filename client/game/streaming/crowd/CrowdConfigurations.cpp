#include "client/game/streaming/crowd/CrowdConfigurations.h"

#include "engine/type/Schema.h"

namespace Zanter {

void CrowdReactionAnimationInfo::Describe(Schema<CrowdReactionAnimationInfo>& schema) {
  using T = CrowdReactionAnimationInfo;
  schema.Fields<&T::m_PlayerTeam, &T::m_CrowdAnimationNameForPlayerTeam, &T::m_CrowdAnimationNameForOpponentTeam>();
}

void TwitchClapOperationConfiguration::Describe(Schema<TwitchClapOperationConfiguration>& schema) {
  schema.Fields<&TwitchClapOperationConfiguration::m_CrowdReactionAnimationInfo>();
}

void TwitchCrowdChantOperationConfiguration::Describe(Schema<TwitchCrowdChantOperationConfiguration>& schema) {
  schema.Fields<&TwitchCrowdChantOperationConfiguration::m_CrowdReactionAnimationInfo>();
}

void TwitchCrowdReactionOperationConfiguration::Describe(Schema<TwitchCrowdReactionOperationConfiguration>& schema) {
  using T = TwitchCrowdReactionOperationConfiguration;
  schema.Fields<&T::m_CrowdReactionAnimationInfo>().Optional<&T::m_ReactionCamera>();
}

void TwitchCrowdWaveOperationConfiguration::Describe(Schema<TwitchCrowdWaveOperationConfiguration>& schema) {
  using T = TwitchCrowdWaveOperationConfiguration;
  schema.Fields<&T::m_TeamPerformingWave>().Optional<&T::m_WaveCamera>();
}

}  // namespace Zanter
