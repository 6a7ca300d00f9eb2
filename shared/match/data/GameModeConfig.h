#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Vec2.h"

#include <vector>

namespace Zanter {
using namespace Engine;

/// Rules of a match with a ball.
struct GameModeClassicParams {
  /// Score for completing this number of laps with the ball.
  struct ScorePerTurn {
    int32_t m_nbTurn = 0, m_score = 0;
    static void Describe(Schema<ScorePerTurn>& schema);
  };

  float m_gameDuration = 420;  // seconds, as all durations
  bool m_infiniteGameDuration = false;
  float m_maxOvertimeDuration = 180;
  int32_t m_scoreToWin = 5;
  float m_winEndGameDuration = 5;
  std::vector<ScorePerTurn> m_scorePerTurnArray;
  Vec2 m_minMaxHumanPlayersPerTeam{1, 3};

  static void Describe(Schema<GameModeClassicParams>& schema);
};

/// Rules of the modes with a ball. Unlike those of other modes, they aren't part of the arenas.
class GameModeConfig : public Asset {
public:
  GameModeClassicParams m_GameModeClassicParams, m_GameModeMarketingParams, m_GameModeAITrainingParams;
  static void Describe(Schema<GameModeConfig>& schema);
};

}  // namespace Zanter
