#include "shared/online/ProfileData.h"

namespace Zanter {

void ActiveQuestData::Describe(Schema<ActiveQuestData>& schema) {
  using T = ActiveQuestData;
  schema.Fields<&T::m_QuestId, &T::m_CompletedState, &T::m_TotalState, &T::m_QuestType, &T::m_ResetTime,
                &T::m_StartTime, &T::m_EventFilter>();
}

void ProfileData::Describe(Schema<ProfileData>& schema) {
  using T = ProfileData;
  schema.Fields<&T::m_ProfileID, &T::m_PlayerName, &T::m_Fan, &T::m_MMR, &T::m_TSMean, &T::m_TSDeviation, &T::m_Cash,
                &T::m_NbView, &T::m_TotalWin, &T::m_TotalLost, &T::m_WinStreak, &T::m_LostStreak, &T::m_Status,
                &T::m_SpaceID, &T::m_UniqueID, &T::m_TwitchID, &T::m_TwitchName, &T::m_Quests, &T::m_Custom>();
}

void PlayerProfile::Describe(Schema<PlayerProfile>& schema) {
  using T = PlayerProfile;
  schema.Fields<&T::m_SpaceID, &T::m_Fan, &T::m_MMR, &T::m_TSMean, &T::m_TSDeviation, &T::m_Cash, &T::m_NbView,
                &T::m_PlayerName, &T::m_ProfileID, &T::m_TotalWin, &T::m_TotalLost, &T::m_WinStreak, &T::m_LostStreak,
                &T::m_Status, &T::m_Custom>();
}

void PlayerProfileSessionData::Describe(Schema<PlayerProfileSessionData>& schema) {
  using T = PlayerProfileSessionData;
  schema.Fields<&T::m_sessionName, &T::m_serverIp, &T::m_serverPort>();
}

}  // namespace Zanter
