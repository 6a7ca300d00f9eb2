#pragma once
#include "client/game/bots/tactics/TacticData.h"
#include "engine/math/Curve.h"
#include "shared/bots/data/AITarget.h"

#include <map>
#include <optional>

namespace Zanter {

/// Calculates a factor of a tactic's score from a bot and a target.
class AbstractTacticScoringBase : public Asset {
public:
  bool m_ClampValue = true;  // limit the factor to 0..1; only used by curves and tables

  virtual float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const = 0;

  static void Describe(Schema<AbstractTacticScoringBase>& schema);

protected:
  float Clamped(float score) const;
};

/// Returns one of two factors, depending on a condition.
class AbstractTacticScoringBinary : public AbstractTacticScoringBase {
public:
  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const final {
    return IsConditionMet(pawn, target) ? TrueValue() : FalseValue();
  }
  virtual float TrueValue() const { return 1; }
  virtual float FalseValue() const { return 0; }
  virtual bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const = 0;
};

/// Returns the value of a curve for a measured quantity.
class AbstractTacticScoringCurveEvaluation : public AbstractTacticScoringBase {
public:
  Curve m_Curve;

  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const final {
    return Clamped(m_Curve.At(GetScoringValue(pawn, target)));
  }
  virtual float GetScoringValue(const PawnProto& pawn, const IAITarget& target) const = 0;

  static void Describe(Schema<AbstractTacticScoringCurveEvaluation>& schema);
};

/// Common base of the tables, independent of their key type.
class TacticScoringTable : public AbstractTacticScoringBase {
public:
  /// The score for a value that isn't in the table: 0, or the score of the next lower or higher entry. If there is no
  /// such entry, the two clamped types use the nearest one.
  enum class EvaluationType : int32_t { Equal, LowerOrEqual, HigherOrEqual, LowerOrEqualClamped, HigherOrEqualClamped };

  EvaluationType m_EvaluationType = EvaluationType::Equal;

  static void Describe(Schema<TacticScoringTable>& schema);

protected:
  /// Returns the score for a value between two entries. The arguments are their scores, or null if there is no such
  /// entry.
  float ScoreBetween(const float* below, const float* above) const;
  void ReportEmpty() const;
};

/// Looks up the factor in a table.
template <class T> class AbstractTacticScoringDictionaryEvaluation : public TacticScoringTable {
public:
  std::map<T, float> m_Scores;

  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const final {
    if (m_Scores.empty()) return 0;
    if (const std::optional<float> custom = TryGetCustomScoreMultiplier(pawn, target)) return *custom;
    const std::optional<T> value = TryGetValue(pawn, target);
    if (!value) return 0;
    const auto above = m_Scores.lower_bound(*value);
    if (above != m_Scores.end() && above->first == *value) return Clamped(above->second);
    return Clamped(ScoreBetween(above == m_Scores.begin() ? nullptr : &std::prev(above)->second,
                                above == m_Scores.end() ? nullptr : &above->second));
  }
  /// Returns the key that is looked up in the table. If it is nullopt, the factor is 0.
  virtual std::optional<T> TryGetValue(const PawnProto& pawn, const IAITarget& target) const = 0;
  /// A value that this returns replaces the one in the table, and isn't clamped.
  virtual std::optional<float> TryGetCustomScoreMultiplier(const PawnProto&, const IAITarget&) const { return {}; }

  void WhenLoaded() override {
    if (m_Scores.empty()) ReportEmpty();
  }

  static void Describe(Schema<AbstractTacticScoringDictionaryEvaluation>& schema) {
    schema.template Fields<&AbstractTacticScoringDictionaryEvaluation::m_Scores>();
  }
};
using AbstractTacticScoringIntDictionaryEvaluation = AbstractTacticScoringDictionaryEvaluation<int32_t>;

// Scorings that combine others

class CompositeTacticScoring : public AbstractTacticScoringBase {
public:
  enum class Operator : int32_t { Min, Max };

  TacticData::Scorings m_ScoreComposition;
  Operator m_Operator = Operator::Min;
  float m_Constant = 0;
  bool m_IncludeConstant = false;

  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<CompositeTacticScoring>& schema);
};

class TacticScoringWeightedModifier : public AbstractTacticScoringBase {
public:
  float m_Weight = 1;
  Ref<AbstractTacticScoringBase> m_Score;  // optional

  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const override {
    return m_Score ? m_Weight * m_Score->GetScoreMultiplier(pawn, target) : 1;
  }

  static void Describe(Schema<TacticScoringWeightedModifier>& schema);
};

class TacticScoringBinaryConverter : public AbstractTacticScoringBinary {
public:
  enum class Operator : int32_t { LessThan, LessThanOrEqual, Exactly, GreaterThanOrEqual, GreaterThan };

  Ref<AbstractTacticScoringBase> m_ScoreToConvert;
  Operator m_Operator = Operator::LessThan;
  float m_Comparand = 0;
  float m_TrueValue = 1, m_FalseValue = 0;

  float TrueValue() const override { return m_TrueValue; }
  float FalseValue() const override { return m_FalseValue; }
  bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const override;

  static void Describe(Schema<TacticScoringBinaryConverter>& schema);
};

}  // namespace Zanter
