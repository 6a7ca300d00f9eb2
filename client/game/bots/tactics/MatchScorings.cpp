#include "client/game/bots/tactics/MatchScorings.h"

#include "base/core/FullName.h"
#include "base/logging/Logs.h"
#include "client/game/match/arena/MapIngredientUtils.h"
#include "client/game/match/modes/GameModeBase.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

namespace {

const IControlZoneAITarget* AsZone(const IAITarget& target) {
  return dynamic_cast<const IControlZoneAITarget*>(&target);
}

}  // namespace

bool ControlZoneStatusTacticScoring::IsConditionMet(const PawnProto&, const IAITarget& target) const {
  const IControlZoneAITarget* zone = AsZone(target);
  if (!zone) return m_Not;
  const ZoneStates state = zone->CurrentZoneState();
  const bool isOpen =
      state == ZoneStates::Free || state == ZoneStates::Capturing || state == ZoneStates::CaptureConflict;
  return m_Not != (m_AnyCapturedState ? !isOpen : state == m_ZoneState);
}

bool IsTeamOwningTargetTacticScoring::IsConditionMet(const PawnProto& pawn, const IAITarget& target) const {
  const auto [owner, isCaptured] = dynamic_cast<const IControlZoneAITarget&>(target).GetControlZoneCapturedStateInfo();
  switch (m_TargetOwner) {
    case TargetOwner::Ally: return isCaptured && owner == pawn.GetTeamId();
    case TargetOwner::Enemy: return !isCaptured || owner != pawn.GetTeamId();
    case TargetOwner::LeadingTeam:
      return !isCaptured && owner == GameModeBase::Running()->Scoreboard().GetLeadingTeamId();
  }
  Logs::LogError(Logs::Cat::AI, "[IsTeamOwningTargetScoring] - Unhandled TargetOwner {0}", m_TargetOwner);
  return false;
}

float DistanceToTargetTacticScoring::GetScoringValue(const PawnProto& pawn, const IAITarget& target) const {
  if (m_EvaluationMode > EvaluationMode::NavigationEstimationPointToPoint) {
    Logs::LogError(Logs::Cat::AI, "[DistanceToTargetTacticScoring] - Unhandled evaluation mode {0} for {1}",
                   m_EvaluationMode, Name());
  }
  return (target.GetPosition() - pawn.GetPosition()).Length();
}

std::optional<BotDifficulty> DifficultyTacticScoring::TryGetValue(const PawnProto& pawn, const IAITarget&) const {
  return pawn.Difficulty();
}

std::optional<float> IsTargetPlayerDifficultyTacticScoring::TryGetCustomScoreMultiplier(const PawnProto&,
                                                                                        const IAITarget& target) const {
  const auto* other = dynamic_cast<const IPawnAITarget*>(&target);
  return other && other->IsBot() ? std::optional(1.0f) : std::nullopt;
}

std::optional<int32_t> CapturedControlZoneCountTacticScoring::TryGetValue(const PawnProto& pawn,
                                                                          const IAITarget& target) const {
  if (m_QueryTarget == QueryTarget::AgentTeam)
    return MapIngredientUtils::GetNumberOfControlZonesPossessedByTeam(pawn.GetTeamId());
  const IControlZoneAITarget* zone = AsZone(target);
  if (!zone || m_QueryTarget != QueryTarget::TeamOwningTarget) return {};
  if (!zone->GetControlZoneCapturedStateInfo().m_ZoneIsCaptured) return 0;
  if (dynamic_cast<const ControlZone*>(zone))
    return MapIngredientUtils::GetNumberOfControlZonesPossessedByTeam(zone->GetOwnerTeam());
  Logs::LogError(Logs::Cat::AI, "[TargetOwnerOwnedCountTacticScoring] - Unhandled target type {0}",
                 FullName(typeid(target)));
  return 1;
}

std::optional<int32_t> AbstractTeamScoreTacticScoring::TryGetScoreDifference(const PawnProto& pawn,
                                                                             uint8_t team) const {
  GameModeBase& gameMode = *GameModeBase::Running();
  const GameModeScoreboard& scores = gameMode.Scoreboard();
  const GameModeOptions& options = gameMode.CurrentGameModeOptions();
  switch (m_Mode) {
    case Mode::BotTeamComparison: return scores.GetTeamScore(team) - scores.GetTeamScore(pawn.GetTeamId());
    case Mode::ToGameModeEndScore:
      return options.m_GameWonOnScoreReached ? int32_t(options.m_ScoreToWin) - scores.GetTeamScore(team) : 0;
  }
  Logs::LogError(Logs::Cat::AI, "[TargetOwnerGameModeScoreTacticScoring] - Unhandled mode {0}", m_Mode);
  return {};
}

std::optional<int32_t> AgentTeamScoreTacticScoring::TryGetValue(const PawnProto& pawn, const IAITarget& target) const {
  const auto* other = dynamic_cast<const IPawnAITarget*>(&target);
  return other ? TryGetScoreDifference(pawn, other->GetTeamId()) : std::nullopt;
}

std::optional<int32_t> TargetOwnerTeamScoreTacticScoring::TryGetValue(const PawnProto& pawn,
                                                                      const IAITarget& target) const {
  const IControlZoneAITarget* zone = AsZone(target);
  if (!zone) return {};
  const auto [owner, isCaptured] = zone->GetControlZoneCapturedStateInfo();
  return isCaptured ? TryGetScoreDifference(pawn, owner) : 0;
}

std::optional<float> TargetOwnerTeamScoreTacticScoring::TryGetCustomScoreMultiplier(const PawnProto&,
                                                                                    const IAITarget& target) const {
  const IControlZoneAITarget* zone = AsZone(target);
  if (!zone || zone->GetControlZoneCapturedStateInfo().m_ZoneIsCaptured) return {};
  return m_TargetNotControlledScore;
}

void ControlZoneStatusTacticScoring::Describe(Schema<ControlZoneStatusTacticScoring>& schema) {
  using T = ControlZoneStatusTacticScoring;
  schema.Fields<&T::m_Not, &T::m_AnyCapturedState, &T::m_ZoneState>();
}

void IsTeamOwningTargetTacticScoring::Describe(Schema<IsTeamOwningTargetTacticScoring>& schema) {
  schema.Fields<&IsTeamOwningTargetTacticScoring::m_TargetOwner>();
}

void DistanceToTargetTacticScoring::Describe(Schema<DistanceToTargetTacticScoring>& schema) {
  schema.Fields<&DistanceToTargetTacticScoring::m_EvaluationMode>();
}

void CapturedControlZoneCountTacticScoring::Describe(Schema<CapturedControlZoneCountTacticScoring>& schema) {
  schema.Fields<&CapturedControlZoneCountTacticScoring::m_QueryTarget>();
}

void AbstractTeamScoreTacticScoring::Describe(Schema<AbstractTeamScoreTacticScoring>& schema) {
  schema.Fields<&AbstractTeamScoreTacticScoring::m_Mode>();
}

void TargetOwnerTeamScoreTacticScoring::Describe(Schema<TargetOwnerTeamScoreTacticScoring>& schema) {
  schema.Fields<&TargetOwnerTeamScoreTacticScoring::m_TargetNotControlledScore>();
}

}  // namespace Zanter
