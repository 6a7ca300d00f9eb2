#include "shared/match/score/PlayerScoreboard.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Zanter {

PlayerScoreboard::PlayerScoreboard(uint32_t pawnNetworkId, ManagedScoreTypes types)
    : m_PawnNetworkId(pawnNetworkId), m_types(types) {
  for (const ManagedScoreType& managed : types) m_Scores.Set(managed.m_type, 0);
}

int32_t PlayerScoreboard::GetScore(ScoreTypes type) const {
  if (const int32_t* value = m_Scores.Find(type)) return *value;
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "PlayerScoreboard - Trying to access unmanaged ScoreType {0}", type);
  return 0;
}

void PlayerScoreboard::Serialize(ZanterPacketWriter& packet) const {
  m_Scores.Write(packet, [this](ScoreTypes type) {
    const auto managed = std::ranges::find(m_types, type, &ManagedScoreType::m_type);
    return SendInternalScoreTypes || managed == m_types.end() || !managed->m_isInternal;
  });
}

void PlayerScoreboard::SyncScores(const PlayerScoreboard& source) {
  for (const ScoreList::Score& score : source.m_Scores) {
    if (m_Scores.Has(score)) continue;
    m_Scores.Set(score.m_type, score.m_value);
    EventsContainer::Gameplay::FirePlayerScoreChanged(m_PawnNetworkId, score.m_type, score.m_value);
  }
}

int32_t PlayerScoreboard::GetScoreTypeLocalizationKey(ScoreTypes type) {
  switch (type) {
    case ScoreTypes::TotalScore: return LocalizationKeys::SCOREBOARD_TOTALSCORE;
    case ScoreTypes::Kills: return LocalizationKeys::SCOREBOARD_KILLS;
    case ScoreTypes::Deaths: return LocalizationKeys::SCOREBOARD_DEATHS;
    case ScoreTypes::Captures: return LocalizationKeys::SCOREBOARD_CAPTURE;
    default: break;
  }
  Logs::LogWarning(Logs::Cat::UI, "PlayerScoreboard - Unhandled localization ScoreTypes {0}", type);
  return LocalizationKeys::TEVRA_NONE;
}

}  // namespace Zanter
