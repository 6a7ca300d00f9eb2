#pragma once
#include "client/game/bots/tactics/TacticData.h"
#include "engine/math/Curve.h"
#include "shared/bots/data/AITarget.h"

#include <map>
#include <optional>

namespace Zanter {

/// Turns a bot and a target into a factor of a tactic's score.
class AbstractTacticScoringBase : public Asset {
public:
  bool m_ClampValue = true;  // to 0..1; for curves and tables

  virtual float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const = 0;

  static void Describe(Schema<AbstractTacticScoringBase>& schema);

protected:
  float Clamped(float score) const;
};

/// One of two factors, by a condition.
class AbstractTacticScoringBinary : public AbstractTacticScoringBase {
public:
  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const final {
    return IsConditionMet(pawn, target) ? TrueValue() : FalseValue();
  }
  virtual float TrueValue() const { return 1; }
  virtual float FalseValue() const { return 0; }
  virtual bool IsConditionMet(const PawnProto& pawn, const IAITarget& target) const = 0;
};

/// A curve over something that is measured.
class AbstractTacticScoringCurveEvaluation : public AbstractTacticScoringBase {
public:
  Curve m_Curve;

  float GetScoreMultiplier(const PawnProto& pawn, const IAITarget& target) const final {
    return Clamped(m_Curve.At(GetScoringValue(pawn, target)));
  }
  virtual float GetScoringValue(const PawnProto& pawn, const IAITarget& target) const = 0;

  static void Describe(Schema<AbstractTacticScoringCurveEvaluation>& schema);
};

/// What the tables of all key types share.
class TacticScoringTable : public AbstractTacticScoringBase {
public:
  /// What a value gets that isn't in the table: 0, or the score of its neighbour. Where there is no such neighbour, the
  /// clamped kinds take the nearest entry.
  enum class EvaluationType : int32_t { Equal, LowerOrEqual, HigherOrEqual, LowerOrEqualClamped, HigherOrEqualClamped };

  EvaluationType m_EvaluationType = EvaluationType::Equal;

  static void Describe(Schema<TacticScoringTable>& schema);

protected:
  /// The scores of the entries around a value, where there are such.
  float ScoreBetween(const float* below, const float* above) const;
  void ReportEmpty() const;
};

/// A table over something that is counted or named.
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
  /// Without a value the factor is 0.
  virtual std::optional<T> TryGetValue(const PawnProto& pawn, const IAITarget& target) const = 0;
  /// Holds over the table, and isn't clamped.
  virtual std::optional<float> TryGetCustomScoreMultiplier(const PawnProto&, const IAITarget&) const { return {}; }

  void WhenLoaded() override {
    if (m_Scores.empty()) ReportEmpty();
  }

  static void Describe(Schema<AbstractTacticScoringDictionaryEvaluation>& schema) {
    schema.template Fields<&AbstractTacticScoringDictionaryEvaluation::m_Scores>();
  }
};
using AbstractTacticScoringIntDictionaryEvaluation = AbstractTacticScoringDictionaryEvaluation<int32_t>;

// Scorings made of others
// -----------------------------------------------------------------------------------------------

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
