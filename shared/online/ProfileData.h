#pragma once
#include "shared/customization/CustomizationData.h"
#include "shared/customization/PlayerCustom.h"
#include "shared/online/OnlineData.h"

namespace Zanter {

/// A quest that the player has started.
struct ActiveQuestData : OnlineData {
  std::string m_QuestId;
  int32_t m_CompletedState = 0, m_TotalState = 1;  // number of steps
  std::string m_QuestType;
  int64_t m_ResetTime = 0, m_StartTime = 0;
  std::vector<std::string> m_EventFilter;

  static void Describe(Schema<ActiveQuestData>& schema);
};

/// Identity and statistics of a player, as part of the player's own profile and of other players' profiles.
struct PlayerStanding {
  std::string m_ProfileID, m_PlayerName, m_SpaceID;
  int32_t m_Fan = 0, m_MMR = 0;
  double m_TSMean = 0, m_TSDeviation = 0;  // estimated skill, and its standard deviation
  int32_t m_Cash = 0, m_NbView = 0;
  int32_t m_TotalWin = 0, m_TotalLost = 0, m_WinStreak = 0, m_LostStreak = 0;
  int32_t m_Status = 0;
};

/// Profile of the player who is signed in.
struct ProfileData : OnlineData, PlayerStanding {
  std::string m_UniqueID, m_TwitchID, m_TwitchName;
  std::vector<ActiveQuestData> m_Quests;
  PlayerCustom m_Custom;

  static void Describe(Schema<ProfileData>& schema);
};

/// Profile of any player, as part of lists of friends, groups and sessions.
struct PlayerProfile : PlayerStanding {
  CustomizationData m_Custom;

  static void Describe(Schema<PlayerProfile>& schema);
};

/// The match that a player is currently in.
struct PlayerProfileSessionData {
  std::string m_sessionName, m_serverIp;
  int32_t m_serverPort = 0;

  static void Describe(Schema<PlayerProfileSessionData>& schema);
};

}  // namespace Zanter
