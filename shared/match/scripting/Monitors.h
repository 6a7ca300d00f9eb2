#pragma once
#include "base/events/HubSubscriptions.h"
#include "shared/abilities/data/GameplayAttribute.h"
#include "shared/match/data/GameModeItemType.h"
#include "shared/match/scripting/BaseMonitor.h"
#include "shared/match/scripting/SelectionCriteria.h"

namespace Zanter {

class BaseMapIngredient;

/// True while an ability of the first selected pawn has one of the given statuses. Only abilities in the pawn's launch
/// table report changes. For others, the status is read once, in InitializeAndValidate.
class AbilityMonitor : public BaseMonitor {
public:
  PawnSelector m_PawnSelector;
  Ref<BaseAbilityData> m_Ability;
  std::vector<AbilityStatus> m_MonitorStatus;

  void InitializeAndValidate() override;
  bool IsConditionTrue() override { return m_IsValid && Host() && Watches(m_CurrentStatus); }
  void Reset() override;

  static void Describe(Schema<AbilityMonitor>& schema);

private:
  bool Watches(AbilityStatus status) const { return std::ranges::count(m_MonitorStatus, status) > 0; }
  void OnStatus(AbilityStatus status);

  AbilityStatus m_CurrentStatus = AbilityStatus::Pending;
  AbilityStatusSubscription m_subscription;
  bool m_IsValid = false;
};

class ControlZoneMonitor : public BaseMonitor {
public:
  enum class TeamCondition : int32_t { DontCare, ControlledBy };

  std::string m_ControlZoneID;
  ZoneStates m_DesiredZoneState = ZoneStates::Captured;
  TeamCondition m_TeamCondition = TeamCondition::DontCare;
  uint8_t m_Team = 0;

  void InitializeAndValidate() override;
  bool IsConditionTrue() override;

  static void Describe(Schema<ControlZoneMonitor>& schema);

private:
  Ref<ControlZone> m_ControlZone;  // null if InitializeAndValidate failed
};

/// True if the match was won since InitializeAndValidate.
class GameWonMonitor : public BaseMonitor {
public:
  void InitializeAndValidate() override;
  bool IsConditionTrue() override { return m_IsValid && Host() && m_MatchIsWon; }

private:
  void OnTeamListWinsGame(const std::vector<uint8_t>&) { m_MatchIsWon = true; }

  bool m_IsValid = false, m_MatchIsWon = false;
  HubSubscriptions m_hub;
};

/// Compares an attribute of the first selected pawn with a value.
class GameplayAttributeMonitor : public BaseMonitor {
public:
  PawnSelector m_PawnSelector;
  GameplayAttributeType m_Attribute = GameplayAttributeType::None;
  SelectionCriteria_Float m_Criteria;

  void InitializeAndValidate() override {}
  bool IsConditionTrue() override;

  static void Describe(Schema<GameplayAttributeMonitor>& schema);
};

/// True if the distance between the first pawn and any of the second objects meets the criterion.
class PawnDistanceMonitor : public BaseMonitor {
public:
  enum class SecondObjectType : int32_t { Pawn, MapIngredient };
  enum class MapIngredientSelection : int32_t { One, All };

  std::optional<SelectionCriteria_Float> m_SquareDistanceComparison;  // square metres
  std::optional<PawnSelector> m_FirstPawnSelector;
  SecondObjectType m_SecondObjectType = SecondObjectType::Pawn;
  PawnSelector m_SecondPawnSelector;
  GameModeItemType m_Ingredient = GameModeItemType::ControlZone;
  MapIngredientSelection m_MapIngredientSelection = MapIngredientSelection::All;
  std::string m_IngredientId;

  void InitializeAndValidate() override { m_IsValid = Validate(); }
  bool IsConditionTrue() override;

  static void Describe(Schema<PawnDistanceMonitor>& schema);

private:
  bool Validate();
  bool CollectIngredients();
  bool CollectSecondPositions();
  bool FailForSecondObjectType() const;

  bool m_IsValid = false;
  std::vector<Ref<BaseMapIngredient>> m_BaseMapIngredients;
  std::vector<Vec3> m_SecondGroupPositions;
};

/// True if a modal popup was closed on this client since InitializeAndValidate.
class PopupModalMonitor : public BaseMonitor {
public:
  void InitializeAndValidate() override;
  bool IsConditionTrue() override { return m_IsValid && Host() && m_IsModalPopupClosed; }

private:
  void OnModalPopupDisplayed(bool isDisplayed) { m_IsModalPopupClosed = !isDisplayed; }

  bool m_IsValid = false, m_IsModalPopupClosed = false;
  HubSubscriptions m_hub;
};

/// Compares the total score of one team, or of the leading team, with a value.
class ScoringMonitor : public BaseMonitor {
public:
  enum class TeamCondition : int32_t { DontCare, OneTeam };

  SelectionCriteria_Int m_ScoreSelectionCriterion;
  TeamCondition m_TeamCondition = TeamCondition::DontCare;
  uint8_t m_Team = 0;

  void InitializeAndValidate() override { m_IsValid = HasMatch("ScoringMonitor"); }
  bool IsConditionTrue() override;

  static void Describe(Schema<ScoringMonitor>& schema);

private:
  bool m_IsValid = false;
};

/// Compares a statistic of the player with a value. Statistics aren't available during a match, so all of them are 0.
class StatsMonitor : public BaseMonitor {
public:
  enum class Stats : int32_t { MatchesPlayed };
  enum class Condition : int32_t { Equal, GreaterThan, LesserThan, GreaterOrEqualThan, LesserOrEqualThan };

  PawnSelector m_TargetToCheck;
  Stats m_MonitoredStat = Stats::MatchesPlayed;
  Condition m_Condition = Condition::Equal;
  int32_t m_Value = 0;

  void InitializeAndValidate() override { m_IsValid = HasMatch("StatsMonitor"); }
  bool IsConditionTrue() override { return m_IsValid && Host() && EvaluateCondition(GetStat(), m_Value); }

  static void Describe(Schema<StatsMonitor>& schema);

private:
  static int32_t GetStat() { return 0; }
  bool EvaluateCondition(int32_t left, int32_t right) const;

  bool m_IsValid = false;
};

}  // namespace Zanter
