#pragma once
#include "shared/abilities/data/GameplayAttribute.h"

namespace Zanter {

/// Result of comparing the prediction for the local player's pawn with the server's state. In case of a rollback, the
/// pawn's handlers replace their state by the server's.
class PawnPredictionContext {
public:
  enum class Result : int32_t { Invalid, Valid, MissingPrediction, MovementError, AbilityError, AttributeError };

  bool IsRollback() const { return m_IsRollback; }
  Result PredictionResult() const { return m_PredictionResult; }
  /// Index of the ability that caused the rollback, or -1 if it wasn't caused by an ability.
  int32_t RollbackingAbility() const { return m_RollbackingAbility; }
  GameplayAttributeType RollbackingAttributeType() const { return m_RollbackingAttributeType; }
  float PredictionError() const { return m_PredictionError; }

  /// Resets everything except the attribute of the last error.
  void Reset() {
    m_IsRollback = false;
    m_PredictionResult = Result::Valid;
    m_RollbackingAbility = -1;
    m_PredictionError = 0;
  }
  void ReportRollback() { Report(Result::Invalid); }
  void ReportMissingPrediction() { Report(Result::MissingPrediction); }
  void ReportMovementError(float error) {
    Report(Result::MovementError);
    m_PredictionError = error;
  }
  void ReportAbilityError(int32_t ability) {
    Report(Result::AbilityError);
    m_RollbackingAbility = ability;
  }
  void ReportAttributeError(GameplayAttributeType attribute) {
    Report(Result::AttributeError);
    m_RollbackingAttributeType = attribute;
  }

private:
  void Report(Result result) {
    m_IsRollback = true;
    m_PredictionResult = result;
  }

  bool m_IsRollback = false;
  Result m_PredictionResult = Result::Valid;
  int32_t m_RollbackingAbility = -1;
  GameplayAttributeType m_RollbackingAttributeType = GameplayAttributeType::None;
  float m_PredictionError = 0;
};

}  // namespace Zanter
