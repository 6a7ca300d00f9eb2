#pragma once
#include "client/game/bots/tactics/TacticScoring.h"
#include "shared/match/data/BotDifficulty.h"

namespace Zanter {

// The scorings that look at pawns, zones and the scoreboard.

class ControlZoneStatusTacticScoring : public AbstractTacticScoringBinary {
public:
  bool m_Not = false;
  bool m_AnyCapturedState = false;  // in place of the one state
  ZoneStates m_ZoneState{};

  bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<ControlZoneStatusTacticScoring>& schema);
};

/// Throws for a target that isn't a zone.
class IsTeamOwningTargetTacticScoring : public AbstractTacticScoringBinary {
public:
  enum class TargetOwner : int32_t { Ally, Enemy, LeadingTeam };

  TargetOwner m_TargetOwner = TargetOwner::Ally;

  bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<IsTeamOwningTargetTacticScoring>& schema);
};

class DistanceToTargetTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  /// All three measure the straight line.
  enum class EvaluationMode : int32_t { Straight, NavigationEstimationNodesOnly, NavigationEstimationPointToPoint };

  EvaluationMode m_EvaluationMode = EvaluationMode::Straight;

  float GetScoringValue(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<DistanceToTargetTacticScoring>& schema);
};

/// Throws for a target that isn't a zone.
class IsTargetContestedTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  float GetScoringValue(const PawnProto&, const IAITarget& target) const override {
    return dynamic_cast<const IControlZoneAITarget&>(target).GetContestedRatio();
  }
};

/// By the bot's own difficulty.
class DifficultyTacticScoring : public AbstractTacticScoringDictionaryEvaluation<BotDifficulty> {
public:
  std::optional<BotDifficulty> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
};

/// Spares people by the bot's difficulty, and other bots not at all.
class IsTargetPlayerDifficultyTacticScoring : public DifficultyTacticScoring {
public:
  std::optional<float> TryGetCustomScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override;
};

/// By the number of zones that a team holds.
class CapturedControlZoneCountTacticScoring : public AbstractTacticScoringIntDictionaryEvaluation {
public:
  enum class QueryTarget : int32_t { TeamOwningTarget, AgentTeam };

  QueryTarget m_QueryTarget = QueryTarget::TeamOwningTarget;

  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<CapturedControlZoneCountTacticScoring>& schema);
};

/// By the points that a team lacks for its victory, or has more than the bot's team.
class AbstractTeamScoreTacticScoring : public AbstractTacticScoringIntDictionaryEvaluation {
public:
  enum class Mode : int32_t { ToGameModeEndScore, BotTeamComparison };

  Mode m_Mode = Mode::ToGameModeEndScore;

  static void Describe(Schema<AbstractTeamScoreTacticScoring>& schema);

protected:
  std::optional<int32_t> TryGetScoreDifference(const PawnProto& pawn, uint8_t team) const;
};

/// Of the team of a pawn.
class AgentTeamScoreTacticScoring : public AbstractTeamScoreTacticScoring {
public:
  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
};

/// Of the team that holds a zone.
class TargetOwnerTeamScoreTacticScoring : public AbstractTeamScoreTacticScoring {
public:
  float m_TargetNotControlledScore = 1;

  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
  std::optional<float> TryGetCustomScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<TargetOwnerTeamScoreTacticScoring>& schema);
};

}  // namespace Zanter
