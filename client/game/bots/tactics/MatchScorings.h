#pragma once
#include "client/game/bots/tactics/TacticScoring.h"
#include "shared/match/data/BotDifficulty.h"

namespace Zanter {

// Scorings that depend on pawns, zones and the scoreboard.

class ControlZoneStatusTacticScoring : public AbstractTacticScoringBinary {
public:
  bool m_Not = false;
  bool m_AnyCapturedState = false;  // accept every captured state, not only m_ZoneState
  ZoneStates m_ZoneState{};

  bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<ControlZoneStatusTacticScoring>& schema);
};

/// Scores a control zone by the team that owns it. Throws if the target isn't a control zone.
class IsTeamOwningTargetTacticScoring : public AbstractTacticScoringBinary {
public:
  enum class TargetOwner : int32_t { Ally, Enemy, LeadingTeam };

  TargetOwner m_TargetOwner = TargetOwner::Ally;

  bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<IsTeamOwningTargetTacticScoring>& schema);
};

class DistanceToTargetTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  /// All modes measure the distance in a straight line.
  enum class EvaluationMode : int32_t { Straight, NavigationEstimationNodesOnly, NavigationEstimationPointToPoint };

  EvaluationMode m_EvaluationMode = EvaluationMode::Straight;

  float GetScoringValue(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<DistanceToTargetTacticScoring>& schema);
};

/// Scores a control zone by how contested it is. Throws if the target isn't a control zone.
class IsTargetContestedTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  float GetScoringValue(const PawnProto&, const IAITarget& target) const override {
    return dynamic_cast<const IControlZoneAITarget&>(target).GetContestedRatio();
  }
};

/// Scores by the difficulty of the bot itself.
class DifficultyTacticScoring : public AbstractTacticScoringDictionaryEvaluation<BotDifficulty> {
public:
  std::optional<BotDifficulty> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
};

/// Lets bots attack players less, depending on the bot's difficulty. Has no effect if the target is a bot.
class IsTargetPlayerDifficultyTacticScoring : public DifficultyTacticScoring {
public:
  std::optional<float> TryGetCustomScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override;
};

/// Scores by the number of control zones that a team holds.
class CapturedControlZoneCountTacticScoring : public AbstractTacticScoringIntDictionaryEvaluation {
public:
  enum class QueryTarget : int32_t { TeamOwningTarget, AgentTeam };

  QueryTarget m_QueryTarget = QueryTarget::TeamOwningTarget;

  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<CapturedControlZoneCountTacticScoring>& schema);
};

/// Scores by the number of points that a team still needs to win, or by its lead over the bot's team.
class AbstractTeamScoreTacticScoring : public AbstractTacticScoringIntDictionaryEvaluation {
public:
  enum class Mode : int32_t { ToGameModeEndScore, BotTeamComparison };

  Mode m_Mode = Mode::ToGameModeEndScore;

  static void Describe(Schema<AbstractTeamScoreTacticScoring>& schema);

protected:
  std::optional<int32_t> TryGetScoreDifference(const PawnProto& pawn, uint8_t team) const;
};

/// Scores a skater as the target, by the points of that skater's team.
class AgentTeamScoreTacticScoring : public AbstractTeamScoreTacticScoring {
public:
  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
};

/// Scores by the points of the team that holds the target zone.
class TargetOwnerTeamScoreTacticScoring : public AbstractTeamScoreTacticScoring {
public:
  float m_TargetNotControlledScore = 1;

  std::optional<int32_t> TryGetValue(const PawnProto& pawn, const IAITarget& target) const override;
  std::optional<float> TryGetCustomScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<TargetOwnerTeamScoreTacticScoring>& schema);
};

}  // namespace Zanter
