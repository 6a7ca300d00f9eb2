#pragma once
#include "shared/abilities/system/AbilityLaunchTable.h"

namespace Zanter {
class ReflectedAIAbilityDataRegistry;
}

namespace Zanter::Server {

/// What a bot knows of the moment when it chooses a move.
struct Situation {
  std::optional<float> m_distance;  // to its foe, when it sees one
  float m_health = 1;               // of its own, as a ratio
  bool m_isThreatened = false;      // it has noticed an attack coming
  bool m_isFoeRanged = false;
};

/// An entry of a launch table that bots may use, and what its ability's data tells about using it.
struct BotMove {
  using Type = AbilityAIMetadata::AbilityType;
  static constexpr float MeleeReach = 2.2f;  // metres between the feet of both

  /// The start entries that are enabled for bots and that a button fires.
  static std::vector<BotMove> AllOf(const AbilityLaunchTable& table, ReflectedAIAbilityDataRegistry& registry);

  const BaseAbilityData& Data() const { return *m_entry->m_AbilityData; }
  const AbilityAIMetadata& Metadata() const { return Data().m_AIMetaData; }
  Type Kind() const { return Metadata().m_Ability; }
  ButtonType Button() const { return m_entry->m_Condition.m_InputCondition.m_ButtonToTest; }
  bool IsMelee() const { return Data().GetPoolID() == AbilityPoolID::SimpleAttack; }
  bool IsFollowUp() const { return Metadata().m_IsChainable && Metadata().m_ChainOrder > 0; }
  bool IsDefence() const { return Kind() == Type::GenericBlock || Kind() == Type::GenericDodge; }

  /// Whether it makes sense now. Not whether it can start.
  bool Suits(const Situation& situation) const;

  const AbilityLaunchEntry* m_entry = nullptr;
  float m_range = MeleeReach;  // metres
  float m_speed = 0;           // of its projectile, in m/s; 0: it hits at once
  float m_gravity = 0;         // on that, in m/s²
  float m_chargeTime = 0;      // seconds to its last level
};

}  // namespace Zanter::Server
