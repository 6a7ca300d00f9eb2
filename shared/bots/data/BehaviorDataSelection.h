#pragma once
#include "shared/bots/data/BehaviorData.h"

#include <algorithm>

namespace Zanter {

namespace BehaviorDataSelection {

/// A criterion for selecting a behaviour. Without a value, it only accepts behaviours that ignore this criterion.
template <class T> class Criteria {
public:
  virtual ~Criteria() = default;

  bool IsDefined() const { return m_IsDefined; }
  T CriteriaValue() const { return m_CriteriaValue; }
  void SetCriteriaValue(T value) {
    m_CriteriaValue = value;
    m_IsDefined = true;
  }
  void Reset() {
    m_CriteriaValue = {};
    m_IsDefined = false;
  }
  virtual bool Evaluate(const BehaviorData& data) const = 0;

private:
  bool m_IsDefined = false;
  T m_CriteriaValue{};
};

struct AgentTypeCriteria : Criteria<AgentType> {
  bool Evaluate(const BehaviorData& data) const override {
    return data.m_AgentTypeAgnostic || (IsDefined() && data.m_AgentType == CriteriaValue());
  }
};

struct BotLevelCriteria : Criteria<BotDifficulty> {
  bool Evaluate(const BehaviorData& data) const override {
    return data.m_BotLevelAgnostic ||
           (IsDefined() && data.m_minLevel <= CriteriaValue() && CriteriaValue() <= data.m_maxLevel);
  }
};

struct GameModeCriteria : Criteria<GameModeType> {
  bool Evaluate(const BehaviorData& data) const override {
    return data.m_GameModeAgnostic || (IsDefined() && std::ranges::count(data.m_SupportedGameModes, CriteriaValue()));
  }
};

struct WeaponClassCriteria : Criteria<WeaponClass> {
  bool Evaluate(const BehaviorData& data) const override {
    return data.m_WeaponClassAgnostic || (IsDefined() && std::ranges::count(data.m_SupportedClasses, CriteriaValue()));
  }
};

/// Unlike the others, this criterion accepts everything if it has no value.
struct TeamCriteriaNew : Criteria<int32_t> {
  bool Evaluate(const BehaviorData& data) const override {
    return !IsDefined() || data.FTUE_TeamId() == BehaviorData::AnyTeam || data.FTUE_TeamId() == CriteriaValue();
  }
};

/// The properties of a bot for which a behaviour is selected.
class SelectionCriteria {
public:
  void SetAgentType(AgentType type) { m_AgentType.SetCriteriaValue(type); }
  void SetBotLevel(BotDifficulty level) { m_BotLevel.SetCriteriaValue(level); }
  void SetGameMode(GameModeType mode) { m_GameMode.SetCriteriaValue(mode); }
  void SetTeamId(int32_t team) { m_TeamCriteria.SetCriteriaValue(team); }
  void SetWeaponClass(WeaponClass weaponClass) { m_WeaponClass.SetCriteriaValue(weaponClass); }
  void Reset() { *this = {}; }

  bool Evaluate(const BehaviorData& data) const {
    return m_AgentType.Evaluate(data) && m_BotLevel.Evaluate(data) && m_GameMode.Evaluate(data) &&
           m_TeamCriteria.Evaluate(data) && m_WeaponClass.Evaluate(data);
  }

private:
  AgentTypeCriteria m_AgentType;
  BotLevelCriteria m_BotLevel;
  GameModeCriteria m_GameMode;
  TeamCriteriaNew m_TeamCriteria;
  WeaponClassCriteria m_WeaponClass;
};

}  // namespace BehaviorDataSelection

}  // namespace Zanter
