#pragma once
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/match/modes/TrainingTarget.h"
#include "shared/pawn/data/PlayerActionType.h"

namespace Zanter {

/// Blueprint of matches over control zones, and of the tutorial, which has zones as well.
class GameModeBlueprintDomination : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return m_GameModeType; }
  void EnableAndInitializeIngredients() override;
  static void Describe(Schema<GameModeBlueprintDomination>& schema);

private:
  GameModeType m_GameModeType = GameModeType::Domination;
  GameModeOptions m_defaultOptions;
  GameScoringOptions m_defaultScoring;
};

/// Blueprint of matches with a ball.
class GameModeBlueprintClassic : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return m_gameModeType; }
  static void Describe(Schema<GameModeBlueprintClassic>& schema);

private:
  GameModeType m_gameModeType = GameModeType::Classic;
};

/// Blueprint of target practice.
class GameModeBlueprintTraining : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return GameModeType::ShootingRange; }

  std::vector<TrainingTarget> m_trainingTargetList;
  PlayerActionType m_trainingActionBlocker = PlayerActionType::None;  // actions that players can't use in this mode

  static void Describe(Schema<GameModeBlueprintTraining>& schema);
};

/// Blueprint of an arena without rules.
class GameModeBlueprintEmpty : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return GameModeType::Empty; }
  static void Describe(Schema<GameModeBlueprintEmpty>&) {}
};

}  // namespace Zanter
