#pragma once
#include "shared/bots/data/RoleAndWeaponClassSelector.h"

#include <map>
#include <string>

namespace Zanter {

class AbstractTacticScoringBase;

struct TacticGameStatus {
  enum class GameStatus : int32_t { LessThanAMinuteLeft, IsTeamLeading, AllCaptureZonesControlledByTeam };
};

struct ScoreAdjusterTargetSelector {
  enum class TargetFilter : int32_t { Any, Same, Different };

  TargetFilter m_Filter = TargetFilter::Any;

  static void Describe(Schema<ScoreAdjusterTargetSelector>& schema);
};

/// Multiplies a tactic's score, depending on the tactics that are assigned to other bots.
struct ScoreAdjuster {
  enum class TacticFilter : int32_t { Any, Same, AnyButSame, SpecificTactics };

  TacticFilter m_TacticFilter = TacticFilter::Any;
  std::vector<std::string> m_SpecificTactics;  // names of tactics
  RoleAndWeaponClassSelector m_BotSelector, m_AssignedBotSelector;
  ScoreAdjusterTargetSelector m_TargetSelector;
  float m_Multiplier = 1;

  static void Describe(Schema<ScoreAdjuster>& schema);
};

/// A tactic that bots can follow, with the data that determines its score. Only servers assign tactics to bots.
class TacticData : public Asset {
public:
  enum class TargetType : int32_t { Allies = 0, Enemies = 10, ControlZones = 20, HealthPickups = 30 };
  enum class ControlZoneOpeningType : int32_t { Home, EnemyHome, Other };
  using Scorings = std::vector<Ref<AbstractTacticScoringBase>>;

  struct CustomScoring {
    RoleAndWeaponClassSelector m_Selector;
    Scorings m_Scoring;
    static void Describe(Schema<CustomScoring>& schema);
  };
  struct CustomBehavior {
    RoleAndWeaponClassSelector m_Selector;
    std::string m_Behavior;
    static void Describe(Schema<CustomBehavior>& schema);
  };

  TargetType m_TacticTargetType = TargetType::Allies;
  std::map<ControlZoneOpeningType, int32_t> m_ControlZoneOpeningWeights;
  int32_t m_Weight = 1;
  float m_Stickiness = 0;
  Scorings m_DefaultScoring;
  std::vector<CustomScoring> m_CustomScorings;
  RoleAndWeaponClassSelector m_Selector;  // the bots that can follow this tactic
  std::string m_DefaultBehavior;
  std::vector<CustomBehavior> m_CustomBehaviors;
  std::vector<ScoreAdjuster> m_ScoreAdjusters;

  bool TryGetControlZoneOpeningWeight(ControlZoneOpeningType type, int32_t& weight) const;

  static void Describe(Schema<TacticData>& schema);
};

/// The tactics for one game mode.
class GameModeTacticsData : public Asset {
public:
  struct TacticDataEntry {
    Ref<TacticData> m_TacticData;
    int32_t m_MaxAssignments = -1;  // largest number of bots; negative: unlimited
    std::map<TacticGameStatus::GameStatus, int32_t> m_PriorityModifiers;
    static void Describe(Schema<TacticDataEntry>& schema);
  };

  std::vector<TacticDataEntry> m_Tactics;

  static void Describe(Schema<GameModeTacticsData>& schema);
};

}  // namespace Zanter
