#pragma once
#include "base/events/HubSubscriptions.h"
#include "client/game/bots/tactics/TacticScoring.h"

#include <cfloat>

namespace Zanter {

// Scorings that depend on what a bot has seen and remembers, which only a server knows. A client only loads their data
// and returns constants.

class GameManager;

/// How recent a target's last known position is.
enum class LKPStatus : int32_t { Stale, Reliable, LineOfSight };
enum class TargetDetectionInfoActiveState : int32_t { Active, Inactive, Unknown };
enum class Priority : int32_t { Never, VeryLow, Low, Standard, High, VeryHigh, Mandatory };

class GameStatusTacticScoring : public AbstractTacticScoringBase {
public:
  std::vector<TacticGameStatus::GameStatus> m_GameStatuses;
  float m_Multiplier = 1;

  float GetScoreMultiplier(const PawnProto&, const IAITarget&) const override { return 1; }

  static void Describe(Schema<GameStatusTacticScoring>& schema);
};

class IsInsideControlZoneTacticScoring : public AbstractTacticScoringBinary {
public:
  enum class QueryTarget : int32_t { Self, Target, BothSame };

  LKPStatus m_MinLKPStatus = LKPStatus::Reliable;
  QueryTarget m_QueryTarget = QueryTarget::Self;

  bool IsConditionMet(const PawnProto&, const IAITarget&) const override { return false; }

  static void Describe(Schema<IsInsideControlZoneTacticScoring>& schema);
};

class DistanceToClosestKnownEnemyTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  LKPStatus m_EnemyMinLKPStatus = LKPStatus::LineOfSight;

  float GetScoringValue(const PawnProto&, const IAITarget&) const override { return FLT_MAX; }

  static void Describe(Schema<DistanceToClosestKnownEnemyTacticScoring>& schema);
};

class HealthRatioTacticScoring : public AbstractTacticScoringCurveEvaluation {
public:
  enum class EntityToCheck : int32_t { Self, Target };

  EntityToCheck m_EntityToCheck = EntityToCheck::Self;

  float GetScoringValue(const PawnProto&, const IAITarget&) const override { return 0; }

  static void Describe(Schema<HealthRatioTacticScoring>& schema);
};

/// Base of scoring tables for values that only servers know. On a client, they have no value to look up.
template <class T> class ServerOnlyScoringTable : public AbstractTacticScoringDictionaryEvaluation<T> {
public:
  std::optional<T> TryGetValue(const PawnProto&, const IAITarget&) const final { return {}; }
};

class LKPStateTacticScoring : public ServerOnlyScoringTable<LKPStatus> {};
class AwarenessPriorityTacticScoring : public ServerOnlyScoringTable<Priority> {};

class ActivableStatusTacticScoring : public ServerOnlyScoringTable<TargetDetectionInfoActiveState> {
public:
  enum class Mode : int32_t { ActiveOnly, UseDetection };

  Mode m_Mode = Mode::UseDetection;

  static void Describe(Schema<ActivableStatusTacticScoring>& schema);
};

class EnemyInsideTargetCountDifferenceTacticScoring : public ServerOnlyScoringTable<int32_t> {
public:
  LKPStatus m_MinLKPStatus = LKPStatus::Stale;
  int32_t m_MinorityTeamValue = 1, m_DominatingTeamValue = 2;
  std::vector<int32_t> m_PawnPerTeamInZone, m_EstimatedPawnPerTeam;  // one entry for each team of the match

  void WhenLoaded() override;

  static void Describe(Schema<EnemyInsideTargetCountDifferenceTacticScoring>& schema);

private:
  void OnGameManagerReady(GameManager* match);

  HubSubscriptions m_hub;
};

}  // namespace Zanter
