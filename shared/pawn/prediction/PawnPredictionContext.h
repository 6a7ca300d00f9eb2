#pragma once
#include "shared/abilities/data/GameplayAttribute.h"

namespace Zanter {

/// What came out when the player's pawn was compared with the server's word. After a rollback, its handlers take over
/// what the server says.
class PawnPredictionContext {
public:
  enum class Result : int32_t { Invalid, Valid, MissingPrediction, MovementError, AbilityError, AttributeError };

  bool IsRollback() const { return m_IsRollback; }
  Result PredictionResult() const { return m_PredictionResult; }
  /// Its place in the table; -1: it was no ability.
  int32_t RollbackingAbility() const { return m_RollbackingAbility; }
  GameplayAttributeType RollbackingAttributeType() const { return m_RollbackingAttributeType; }
  float PredictionError() const { return m_PredictionError; }

  /// The attribute of the last error stays.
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
