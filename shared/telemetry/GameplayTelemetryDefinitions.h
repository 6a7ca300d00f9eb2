#pragma once
#include "engine/type/Schema.h"
#include "shared/abilities/data/BaseAbilityData.h"

namespace Zanter {

enum class GameplayTelemetryType : int32_t {
  Attack,
  AttackAutoFire,
  PreciceShot,
  Block,
  Dodge,
  Sprint,
  Power1,
  Power2,
  StunTrap,
  HitReactionBasic,
  HitReactionNoAnim,
  HitReactionBlockBasic,
  HitReactionBlockProjectile,
  StunSwordThrow,
  StunFirePull,
  Lock,
  Count
};

/// Assigns abilities to the categories of the gameplay statistics.
class GameplayTelemetryDefinitions : public Asset {
public:
  struct Entry {
    GameplayTelemetryType m_Type = GameplayTelemetryType::Attack;
    std::vector<Ref<BaseAbilityData>> m_BaseAbilityDatas;
    static void Describe(Schema<Entry>& schema) { schema.Fields<&Entry::m_Type, &Entry::m_BaseAbilityDatas>(); }
  };
  std::vector<Entry> m_GameplayTelemetryDatas;

  static void Describe(Schema<GameplayTelemetryDefinitions>& schema) {
    schema.Fields<&GameplayTelemetryDefinitions::m_GameplayTelemetryDatas>();
  }
};

}  // namespace Zanter
