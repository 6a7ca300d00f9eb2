#pragma once
#include <cstdint>

namespace Engine {
template <class T> class Schema;
}

namespace Zanter {

/// The services' evaluation of a player's match, for the screens that follow it.
struct MatchMakingEndMatchData {
  int32_t m_TotalWin = 0, m_Win = 0, m_Lost = 0;
  int32_t m_goalNooby = 0, m_goalPro = 0, m_goalSuperStar = 0;
  int32_t m_passNooby = 0, m_passPro = 0, m_passSuperStar = 0;
  int32_t m_tackleNooby = 0, m_tacklePro = 0, m_tackleSuperStar = 0;
  int32_t m_interceptNooby = 0, m_interceptPro = 0, m_interceptSuperStar = 0;
  int32_t m_speedNooby = 0, m_speedPro = 0, m_speedSuperStar = 0;
  int32_t m_ScoreA = 0, m_ScoreB = 0, m_WinPerfect = 0;

  static void Describe(Engine::Schema<MatchMakingEndMatchData>& schema);
};

}  // namespace Zanter
