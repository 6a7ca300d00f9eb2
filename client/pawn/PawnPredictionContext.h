#pragma once
#include "client/abilities/GameplayAttribute.h"

namespace Zanter {

class BaseAbilityData;

/// What came out when the player's pawn was compared with the server's word. After a rollback, its handlers take over
/// what the server says.
class PawnPredictionContext {
public:
  enum class Result : int32_t { Invalid, Valid, MissingPrediction, MovementError, AbilityError, AttributeError };

  bool IsRollback() const { return m_IsRollback; }
  Result PredictionResult() const { return m_PredictionResult; }
  const BaseAbilityData* RollbackingAbility() const { return m_RollbackingAbility; }
  GameplayAttributeType RollbackingAttributeType() const { return m_RollbackingAttributeType; }
  float PredictionError() const { return m_PredictionError; }

  /// The attribute of the last error stays.
  void Reset() {
    m_IsRollback = false;
    m_PredictionResult = Result::Valid;
    m_RollbackingAbility = nullptr;
    m_PredictionError = 0;
  }
  void ReportRollback() { Report(Result::Invalid); }
  void ReportMissingPrediction() { Report(Result::MissingPrediction); }
  void ReportMovementError(float error) {
    Report(Result::MovementError);
    m_PredictionError = error;
  }
  void ReportAbilityError(const BaseAbilityData* ability) {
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
  const BaseAbilityData* m_RollbackingAbility = nullptr;
  GameplayAttributeType m_RollbackingAttributeType = GameplayAttributeType::None;
  float m_PredictionError = 0;
};

}  // namespace Zanter
