#pragma once
#include "client/game/match/modes/TemplatedGameModeBase.h"
#include "shared/match/data/GameModeConfig.h"
#include "shared/match/data/GameModeStateTokens.h"
#include "shared/match/modes/GameModeBlueprints.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

// Game modes that only developers can start. The server spawns the ball, so m_ballPrefab is never used here.
namespace Zanter {

class GameModeClassic : public TemplatedGameModeBase<GameModeClassicStateToken, GameModeBlueprintClassic> {
public:
  using GameModeState = GameModeClassicStateToken::GameModeState;

  ManagedScoreTypes ScoreTypesForMode() const override { return InternalTotalScore; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_CLASSIC; }
  float GetMaxOverTimeDuration() const override { return m_params.m_maxOvertimeDuration; }

  /// Position of the goal's trigger; zero if the arena has no goal.
  Vec3 GoalPosition() const;

  static void Describe(Schema<GameModeClassic>& schema);

private:
  void DoInitialize() override;
  void OnUpdate(float deltatime) override;
  const GameModeClassicParams& ChooseParams(const GameModeConfig& config) const;

  Ref<Node> m_ballPrefab;
  GameModeClassicParams m_params;
  bool m_wasResetKeyDown = false;
};

/// Practice on a target that the server moves.
class GameModeTraining : public TemplatedGameModeBase<GameModeTrainingStateToken, GameModeBlueprintTraining> {
public:
  ManagedScoreTypes ScoreTypesForMode() const override { return InternalTotalScore; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::GAMEMODE_TRAINING; }

  static void Describe(Schema<GameModeTraining>& schema);

private:
  void DoInitialize() override;
  void OnApplyState() override;
  void OnAllPlayersReady();

  Ref<Node> m_ballPrefab;
};

/// A mode without rules. It fires the start of the match before GameManager listens, so the match state stays "Loading"
/// until the end.
class GameModeEmpty : public TemplatedGameModeBase<GameModeEmptyToken, GameModeBlueprintEmpty> {
public:
  ManagedScoreTypes ScoreTypesForMode() const override { return {}; }
  int32_t TypeNameLocalizationKey() const override { return LocalizationKeys::TEVRA_NONE; }

  static void Describe(Schema<GameModeEmpty>&) {}

private:
  void DoInitialize() override;
};

}  // namespace Zanter
