#include "client/game/online/matchmaking/MatchMakingEndMatchData.h"

#include "engine/type/Schema.h"

namespace Zanter {

void MatchMakingEndMatchData::Describe(Engine::Schema<MatchMakingEndMatchData>& schema) {
  using T = MatchMakingEndMatchData;
  schema.Fields<&T::m_TotalWin, &T::m_Win, &T::m_Lost, &T::m_goalNooby, &T::m_goalPro, &T::m_goalSuperStar,
                &T::m_passNooby, &T::m_passPro, &T::m_passSuperStar, &T::m_tackleNooby, &T::m_tacklePro,
                &T::m_tackleSuperStar, &T::m_interceptNooby, &T::m_interceptPro, &T::m_interceptSuperStar,
                &T::m_speedNooby, &T::m_speedPro, &T::m_speedSuperStar, &T::m_ScoreA, &T::m_ScoreB, &T::m_WinPerfect>();
}

}  // namespace Zanter
