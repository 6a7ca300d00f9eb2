#pragma once
#include "engine/content/Asset.h"

#include <vector>

namespace Zanter {
using namespace Engine;

class BaseAbilityData;

/// Duration, winning conditions and teams of a match.
struct GameModeRules {
  bool m_GameEndsOnTimer = true;
  float m_GameDuration = 300;  // all durations are in seconds
  float m_WarmupDuration = 5;
  float m_GameOverDuration = 15;
  bool m_GameWonOnScoreReached = true;
  uint32_t m_ScoreToWin = 40;
  bool m_FriendlyFireOn = false;
  float m_FriendlyFireDamageMultiplier = 1;
  int32_t m_PlayersPerTeam = 3;
  uint8_t m_NumberOfTeams = 3;
  float m_RespawnDelay = 6;
  std::vector<Ref<BaseAbilityData>> m_GameModeStartAbilities;
};

/// A file with these rules. The running game mode has its own copy, which receives the values of the server.
class GameModeOptions : public Asset, public GameModeRules {
public:
  using Rules = GameModeRules;
  static void Describe(Schema<GameModeOptions>& schema);
};

}  // namespace Zanter
