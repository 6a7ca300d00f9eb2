#include "client/game/bots/tactics/TacticScoring.h"

#include "base/logging/Logs.h"
#include "engine/math/Math.h"
#include "engine/type/Schema.h"

#include <cfloat>
#include <cmath>

namespace Zanter {

float AbstractTacticScoringBase::Clamped(float score) const { return m_ClampValue ? Clamp01(score) : score; }

float TacticScoringTable::ScoreBetween(const float* below, const float* above) const {
  switch (m_EvaluationType) {
    case EvaluationType::Equal: return 0;
    case EvaluationType::LowerOrEqual: return below ? *below : 0;
    case EvaluationType::HigherOrEqual: return above ? *above : 0;
    case EvaluationType::LowerOrEqualClamped: return *(below ? below : above);
    case EvaluationType::HigherOrEqualClamped: return *(above ? above : below);
  }
  Logs::LogError(Logs::Cat::AI, "[AbstractTacticScoringEnumEvaluation] Unhandled evaluation type {0}",
                 m_EvaluationType);
  return 0;
}

void TacticScoringTable::ReportEmpty() const {
  Logs::LogError(Logs::Cat::AI,
                 "[AbstractTacticScoringEnumEvaluation] Scoring {0} has no entry, it will always return 0", Name());
}

float CompositeTacticScoring::GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const {
  const bool isMin = m_Operator == Operator::Min;
  const auto isLess = [](float a, float b) { return std::isnan(a) ? !std::isnan(b) : a < b; };
  float result = isMin ? FLT_MAX : -FLT_MAX;
  const auto consider = [&](float score) {
    if (isMin ? isLess(score, result) : isLess(result, score)) result = score;
  };
  for (const auto& scoring : m_ScoreComposition) consider(scoring->GetScoreMultiplier(pawn, target));
  if (m_IncludeConstant) consider(m_Constant);
  return result;
}

bool TacticScoringBinaryConverter::IsConditionMet(const PawnProto& pawn, const IAITarget& target) const {
  const float score = m_ScoreToConvert->GetScoreMultiplier(pawn, target);
  switch (m_Operator) {
    case Operator::LessThan: return score < m_Comparand;
    case Operator::LessThanOrEqual: return score <= m_Comparand;
    case Operator::Exactly: return score == m_Comparand;
    case Operator::GreaterThanOrEqual: return score >= m_Comparand;
    case Operator::GreaterThan: return score > m_Comparand;
  }
  return false;
}

void AbstractTacticScoringBase::Describe(Schema<AbstractTacticScoringBase>& schema) {
  schema.Fields<&AbstractTacticScoringBase::m_ClampValue>();
}

void AbstractTacticScoringCurveEvaluation::Describe(Schema<AbstractTacticScoringCurveEvaluation>& schema) {
  schema.Fields<&AbstractTacticScoringCurveEvaluation::m_Curve>();
}

void TacticScoringTable::Describe(Schema<TacticScoringTable>& schema) {
  schema.Fields<&TacticScoringTable::m_EvaluationType>();
}

void CompositeTacticScoring::Describe(Schema<CompositeTacticScoring>& schema) {
  using T = CompositeTacticScoring;
  schema.Fields<&T::m_ScoreComposition, &T::m_Operator, &T::m_Constant, &T::m_IncludeConstant>();
}

void TacticScoringWeightedModifier::Describe(Schema<TacticScoringWeightedModifier>& schema) {
  using T = TacticScoringWeightedModifier;
  schema.Fields<&T::m_Weight>().Optional<&T::m_Score>();
}

void TacticScoringBinaryConverter::Describe(Schema<TacticScoringBinaryConverter>& schema) {
  using T = TacticScoringBinaryConverter;
  schema.Fields<&T::m_ScoreToConvert, &T::m_Operator, &T::m_Comparand, &T::m_TrueValue, &T::m_FalseValue>();
}

}  // namespace Zanter
