#include "shared/match/scripting/Monitors.h"

#include "base/events/GameplayEvents.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/match/score/GameModeScoreboard.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

// Abilities and attributes

void AbilityMonitor::Describe(Schema<AbilityMonitor>& schema) {
  schema.Fields<&AbilityMonitor::m_PawnSelector, &AbilityMonitor::m_Ability, &AbilityMonitor::m_MonitorStatus>();
}

void AbilityMonitor::InitializeAndValidate() {
  if (!m_Ability) return void(Fail("Ability data not set for [{0}]"));
  PawnProto* pawn = RetrievePawn(m_PawnSelector);
  if (!pawn) return void(Fail("Could not resolve pawn for [{0}]"));
  if (Watches(AbilityStatus::Pending)) {
    return void(Fail("The AbilityMonitor [{0}] monitor status is set to 'Pending', this is not supported yet"));
  }
  const bool runs = pawn->AbilitySystem().IsAbilityCurrentlyActive(m_Ability.Get());
  m_CurrentStatus = runs ? AbilityStatus::Running : AbilityStatus::Pending;
  m_subscription.Register(Host(), *pawn, *m_Ability, Bind<&AbilityMonitor::OnStatus>(this));
  m_IsValid = true;
}

/// An ability that is cancelled while aiming counts as if it had never started.
void AbilityMonitor::OnStatus(AbilityStatus status) {
  const PawnProto* pawn = RetrievePawn(m_PawnSelector);
  const BaseAbility* ability = pawn ? pawn->AbilitySystem().FindActiveAbility(m_Ability.Get()) : nullptr;
  const bool isAiming = ability && HasAny(ability->GetCurrentTags(), AbilityTags::Aiming);
  m_CurrentStatus = isAiming && status == AbilityStatus::Stopped ? AbilityStatus::Pending : status;
}

void AbilityMonitor::Reset() {
  m_subscription.Unregister(Host());
  m_IsValid = false;
  m_CurrentStatus = AbilityStatus::Pending;
}

void GameplayAttributeMonitor::Describe(Schema<GameplayAttributeMonitor>& schema) {
  using T = GameplayAttributeMonitor;
  schema.Fields<&T::m_PawnSelector, &T::m_Attribute, &T::m_Criteria>();
}

bool GameplayAttributeMonitor::IsConditionTrue() {
  using enum GameplayAttributeType;
  const PawnProto* pawn = RetrievePawn(m_PawnSelector);
  if (!pawn) return false;
  if (m_Attribute >= Health && m_Attribute < Count) return m_Criteria.IsAMatch(pawn->GetAttributeValue(m_Attribute));
  if (m_Attribute == Count || m_Attribute == None) return Fail("Trying to check an invalid attribute");
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "Unhandled attribute {0}", m_Attribute);
  return false;
}

// Zones and distances

void ControlZoneMonitor::Describe(Schema<ControlZoneMonitor>& schema) {
  using T = ControlZoneMonitor;
  schema.Fields<&T::m_ControlZoneID, &T::m_DesiredZoneState, &T::m_TeamCondition, &T::m_Team>();
}

void ControlZoneMonitor::InitializeAndValidate() {
  m_ControlZone = nullptr;
  if (!HasMatch("ControlZoneMonitor")) return;
  m_ControlZone = Host()->Items().GetIdentifiedItem<ControlZone>(GameModeItemType::ControlZone, m_ControlZoneID);
  if (m_ControlZone) return;
  Fail("ControlZoneMonitor {0} - The specified Control Zone ID {1} does not map to a valid ControlZone",
       m_ControlZoneID);
}

bool ControlZoneMonitor::IsConditionTrue() {
  if (!m_ControlZone || !Host()) return false;
  const auto [state, owner] = Host()->StatusOf(*m_ControlZone);
  return state == m_DesiredZoneState && (m_TeamCondition != TeamCondition::ControlledBy || owner == m_Team);
}

void PawnDistanceMonitor::Describe(Schema<PawnDistanceMonitor>& schema) {
  using T = PawnDistanceMonitor;
  schema.Fields<&T::m_SquareDistanceComparison, &T::m_FirstPawnSelector, &T::m_SecondObjectType,
                &T::m_SecondPawnSelector, &T::m_Ingredient, &T::m_MapIngredientSelection, &T::m_IngredientId>();
}

bool PawnDistanceMonitor::Validate() {
  if (!HasMatch("PawnDistanceMonitor")) return false;
  if (!m_FirstPawnSelector) return Fail("PawnDistanceMonitor {0} - The first PawnSelector is invalid");
  if (!m_SquareDistanceComparison) {
    return Fail("PawnDistanceMonitor {0} - The distance comparison Selection Criterion is invalid.");
  }
  if (m_SecondObjectType == SecondObjectType::MapIngredient) return CollectIngredients();
  return m_SecondObjectType == SecondObjectType::Pawn || FailForSecondObjectType();
}

bool PawnDistanceMonitor::FailForSecondObjectType() const {
  return Fail("PawnDistanceMonitor {0} - The Second object type {1} is not valid.", m_SecondObjectType);
}

bool PawnDistanceMonitor::CollectIngredients() {
  m_BaseMapIngredients.clear();
  if (!Host()->HasBlueprint()) return Fail("PawnDistanceMonitor {0} - The GameMode Blueprint is not available.");
  const bool isAll = m_MapIngredientSelection == MapIngredientSelection::All;
  m_BaseMapIngredients = Host()->Items().SelectItems(m_Ingredient, isAll ? nullptr : &m_IngredientId);
  return !m_BaseMapIngredients.empty() ||
         Fail(
             "PawnDistanceMonitor {0} - The specified ingredient {1} : {2} could not be found in the ingredient table.",
             m_Ingredient, m_IngredientId);
}

bool PawnDistanceMonitor::CollectSecondPositions() {
  m_SecondGroupPositions.clear();
  if (m_SecondObjectType == SecondObjectType::Pawn) {
    for (const PawnProto* pawn : m_SecondPawnSelector.RetrievePawns(Host()->World())) {
      m_SecondGroupPositions.push_back(pawn->GetNode().Position());
    }
  } else if (m_SecondObjectType == SecondObjectType::MapIngredient) {
    for (const Ref<BaseMapIngredient>& ingredient : m_BaseMapIngredients) {
      if (ingredient) m_SecondGroupPositions.push_back(ingredient->GetNode().Position());
    }
  } else {
    return FailForSecondObjectType();
  }
  if (!m_SecondGroupPositions.empty()) return true;
  Logs::LogInfo(Logs::Cat::GAMEPLAY, "PawnDistanceMonitor {0} - No valid second object position found.", Name());
  return false;
}

bool PawnDistanceMonitor::IsConditionTrue() {
  if (!m_IsValid || !Host()) return false;
  const PawnProto* first = RetrievePawn(*m_FirstPawnSelector);
  if (!first) return Fail("PawnDistanceMonitor {0} - No pawn could be retrieved from the first pawn selector");
  const Vec3 from = first->GetNode().Position();
  return CollectSecondPositions() && std::ranges::any_of(m_SecondGroupPositions, [&](Vec3 to) {
           return m_SquareDistanceComparison->IsAMatch((to - from).SquaredLength());
         });
}

// Events of the hub

void GameWonMonitor::InitializeAndValidate() {
  m_MatchIsWon = false;
  m_IsValid = HasMatch("GameWonMonitor");
  m_hub.Clear();
  if (m_IsValid) m_hub.Add<&GameWonMonitor::OnTeamListWinsGame>(EventsContainer::Gameplay::TeamListWinsGame, this);
}

void PopupModalMonitor::InitializeAndValidate() {
  m_IsModalPopupClosed = false;
  m_IsValid = HasMatch("PopupModalMonitor");
  m_hub.Clear();
  if (m_IsValid)
    m_hub.Add<&PopupModalMonitor::OnModalPopupDisplayed>(EventsContainer::Gameplay::ModalPopupDisplayed, this);
}

// Scores and statistics

void ScoringMonitor::Describe(Schema<ScoringMonitor>& schema) {
  using T = ScoringMonitor;
  schema.Fields<&T::m_ScoreSelectionCriterion, &T::m_TeamCondition, &T::m_Team>();
}

bool ScoringMonitor::IsConditionTrue() {
  const GameModeScoreboard* scores = m_IsValid && Host() ? Host()->Scoreboard() : nullptr;
  if (!scores) return false;
  const uint8_t team = m_TeamCondition == TeamCondition::OneTeam ? m_Team : scores->GetLeadingTeamId();
  return team != GameModeScoreboard::NoTeam && m_ScoreSelectionCriterion.IsAMatch(scores->GetTeamScore(team));
}

void StatsMonitor::Describe(Schema<StatsMonitor>& schema) {
  using T = StatsMonitor;
  schema.Fields<&T::m_TargetToCheck, &T::m_MonitoredStat, &T::m_Condition, &T::m_Value>();
}

bool StatsMonitor::EvaluateCondition(int32_t left, int32_t right) const {
  switch (m_Condition) {
    case Condition::Equal: return left == right;
    case Condition::GreaterThan: return left > right;
    case Condition::LesserThan: return left < right;
    case Condition::GreaterOrEqualThan: return left >= right;
    case Condition::LesserOrEqualThan: return left <= right;
  }
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "Condition type not currently handled: {0}", m_Condition);
  return false;
}

}  // namespace Zanter
