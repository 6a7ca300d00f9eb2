#pragma once
#include "shared/abilities/system/AbilityLaunchTable.h"

namespace Zanter {
class ReflectedAIAbilityDataRegistry;
}

namespace Zanter::Server {

/// What a bot takes into account when it chooses a move.
struct Situation {
  std::optional<float> m_distance;  // distance to the opponent, if the bot sees one
  float m_health = 1;               // its own health, from 0 to 1
  bool m_isThreatened = false;      // the bot has noticed an attack on itself
  bool m_isOpponentRanged = false;
};

/// An entry of a launch table that bots may use, with the data that they need for using its ability.
struct BotMove {
  using Type = AbilityAIMetadata::AbilityType;
  static constexpr float MeleeReach = 2.2f;  // metres between the positions of both skaters

  /// Returns the entries that start an ability when a button is pressed and that are enabled for bots.
  static std::vector<BotMove> AllOf(const AbilityLaunchTable& table, ReflectedAIAbilityDataRegistry& registry);

  const BaseAbilityData& Data() const { return *m_entry->m_AbilityData; }
  const AbilityAIMetadata& Metadata() const { return Data().m_AIMetaData; }
  Type Kind() const { return Metadata().m_Ability; }
  ButtonType Button() const { return m_entry->m_Condition.m_InputCondition.m_ButtonToTest; }
  bool IsMelee() const { return Data().GetPoolID() == AbilityPoolID::SimpleAttack; }
  bool IsFollowUp() const { return Metadata().m_IsChainable && Metadata().m_ChainOrder > 0; }
  bool IsDefence() const { return Kind() == Type::GenericBlock || Kind() == Type::GenericDodge; }

  /// Returns whether the move makes sense in this situation. Doesn't check whether the ability can start.
  bool Suits(const Situation& situation) const;

  const AbilityLaunchEntry* m_entry = nullptr;
  float m_range = MeleeReach;  // metres
  float m_speed = 0;           // speed of its projectile in m/s; 0: it hits immediately
  float m_gravity = 0;         // gravity on the projectile in m/s²
  float m_chargeTime = 0;      // seconds until the highest charge level
};

}  // namespace Zanter::Server
