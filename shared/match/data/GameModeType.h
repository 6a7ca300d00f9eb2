#pragma once
#include <cstdint>

namespace Zanter {

enum class GameModeType : int32_t {
  Empty,
  Classic,
  TimeAttack,
  CrowdShowcase,
  ShootingRange,
  Marketing,
  Tutorial,
  AITraining,
  MatchTraining,
  MatchTrainingWithBots,
  Domination,
};

}  // namespace Zanter
