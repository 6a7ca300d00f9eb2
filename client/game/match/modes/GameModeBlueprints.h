#pragma once
#include "client/game/match/modes/GameModeBlueprintBase.h"
#include "client/game/match/props/TrainingTarget.h"
#include "shared/match/data/GameModeOptions.h"
#include "shared/match/data/GameScoringOptions.h"
#include "shared/pawn/data/PlayerActionType.h"

namespace Zanter {

class ArenaEntrance;
class GoalGameplay;
class GoalVisual;
class LapManager;

/// For matches over control zones, and for the tutorial, which has zones as well.
class GameModeBlueprintDomination : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return m_GameModeType; }
  /// Options that the arena doesn't name are the usual ones from then on.
  void EnableAndInitializeIngredients() override;
  static void Describe(Schema<GameModeBlueprintDomination>& schema);

private:
  GameModeType m_GameModeType = GameModeType::Domination;
  GameModeOptions m_usualOptions;
  GameScoringOptions m_usualScoring;
};

/// For matches with a ball. What only they need in the arena sleeps until then.
class GameModeBlueprintClassic : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return m_gameModeType; }
  void EnableAndInitializeIngredients() override;
  int32_t GetZoneIdFromPosition(Vec3 position) const override;
  static void Describe(Schema<GameModeBlueprintClassic>& schema);

  Ref<LapManager> m_lapManager;
  Ref<ArenaEntrance> m_arenaEntrance;
  Ref<GoalGameplay> m_goalGameplay;
  Ref<GoalVisual> m_goalVisual;

private:
  GameModeType m_gameModeType = GameModeType::Classic;
};

/// For practice on targets.
class GameModeBlueprintTraining : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return GameModeType::ShootingRange; }

  std::vector<TrainingTarget> m_trainingTargetList;
  PlayerActionType m_trainingActionBlocker = PlayerActionType::None;  // what players may not do meanwhile

  static void Describe(Schema<GameModeBlueprintTraining>& schema);
};

/// For an arena without any rules.
class GameModeBlueprintEmpty : public GameModeBlueprintBase {
public:
  GameModeType GetGameModeType() const override { return GameModeType::Empty; }
  static void Describe(Schema<GameModeBlueprintEmpty>&) {}
};

}  // namespace Zanter
