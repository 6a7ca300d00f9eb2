// Configurations of the crowd operations, loaded from content. Operations only pass them on to the code that presents
// the crowd.
#pragma once
#include "client/game/streaming/chat/TwitchOperationBase.h"
#include "engine/data/NameId.h"

namespace Zanter {

/// The animation states for the fans of one team, and for all other spectators.
struct CrowdReactionAnimationInfo {
  uint8_t m_PlayerTeam = 0;
  std::string m_CrowdAnimationNameForPlayerTeam, m_CrowdAnimationNameForOpponentTeam;

  NameId CrowdAnimationHashForPlayerTeam() const { return std::string_view(m_CrowdAnimationNameForPlayerTeam); }
  NameId CrowdAnimationHashForOpponentTeam() const { return std::string_view(m_CrowdAnimationNameForOpponentTeam); }

  static void Describe(Schema<CrowdReactionAnimationInfo>& schema);
};

struct TwitchCapoOperationConfiguration : TwitchOperationConfigurationBase {};
struct TwitchCrowdConfettiOperationConfiguration : TwitchOperationConfigurationBase {};
struct TwitchJumbotronTextOperationConfiguration : TwitchOperationConfigurationBase {};

struct TwitchClapOperationConfiguration : TwitchOperationConfigurationBase {
  CrowdReactionAnimationInfo m_CrowdReactionAnimationInfo;
  static void Describe(Schema<TwitchClapOperationConfiguration>& schema);
};

struct TwitchCrowdChantOperationConfiguration : TwitchOperationConfigurationBase {
  CrowdReactionAnimationInfo m_CrowdReactionAnimationInfo;
  static void Describe(Schema<TwitchCrowdChantOperationConfiguration>& schema);
};

struct TwitchCrowdReactionOperationConfiguration : TwitchOperationConfigurationBase {
  CrowdReactionAnimationInfo m_CrowdReactionAnimationInfo;
  Ref<Node> m_ReactionCamera;
  static void Describe(Schema<TwitchCrowdReactionOperationConfiguration>& schema);
};

struct TwitchCrowdWaveOperationConfiguration : TwitchOperationConfigurationBase {
  uint8_t m_TeamPerformingWave = 0;
  Ref<Node> m_WaveCamera;
  static void Describe(Schema<TwitchCrowdWaveOperationConfiguration>& schema);
};

}  // namespace Zanter
