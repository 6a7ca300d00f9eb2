#include "shared/abilities/effects/GameplayEffect.h"

#include "shared/abilities/combat/DecisionContext.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct GameplayEffectTest : testing::Test, AbilityFixture {
  GameplayEffectTest() : AbilityFixture(Role::Server) {}
  float& Health() { return System().Attributes().m_Health.m_Value; }
};

TEST_F(GameplayEffectTest, APeriodicEffectRaisesItsTagsUntilItsTimeIsOver) {
  GameplayEffectData& poison = MakeEffect(GameplayAttributeType::Health, -5);
  poison.m_HasTickRate = true;
  poison.m_TickRate = Ticks(30);
  poison.m_Duration = 2;
  poison.m_AbilityTags = AbilityTags::Poison;
  m_pawn->PushGameplayEffectRequest(GameplayEffectList{&poison, &poison}, nullptr);
  for (int tick = 0; tick < 120; ++tick) {
    Tick();
    ASSERT_TRUE(m_pawn->HasAllTags(AbilityTags::Poison));
  }
  Tick(60);
  EXPECT_FALSE(m_pawn->HasAllTags(AbilityTags::Poison));
  EXPECT_EQ(Health(), 60);

  m_pawn->PushGameplayEffectRequest(GameplayEffectList{&poison}, nullptr);
  Tick(10);
  System().ClearGameplayEffects();
  Tick(60);
  EXPECT_EQ(Health(), 60);
}

TEST_F(GameplayEffectTest, FriendlyFireDependsOnTheRules) {
  const struct {
    uint8_t m_team;
    float m_value;
    bool m_isOn, m_ignoresRule;
    float m_health;
  } cases[] = {{1, -10, false, false, 40},
               {0, -10, false, false, 50},
               {0, -10, true, false, 45},
               {0, -10, false, true, 45},
               {0, 10, false, false, 60}};
  const auto other = MakePawn();
  for (const auto& [team, value, isOn, ignoresRule, health] : cases) {
    other->ProtoBB().m_TeamId = team;
    m_friendlyFire = {isOn, 0.5f};
    GameplayEffectData& effect = MakeEffect(GameplayAttributeType::Health, value);
    effect.m_IgnoreFriendlyFireRestriction = ignoresRule;
    Health() = 50;
    m_pawn->PushGameplayEffectRequest(GameplayEffectList{&effect}, other.get());
    Tick(2);
    EXPECT_EQ(Health(), health);
  }
}

TEST_F(GameplayEffectTest, ARequestHoldsTenEffectsWithChangeableAmounts) {
  const GameplayEffectList effects(11, &MakeEffect(GameplayAttributeType::Health, -9));
  EXPECT_FALSE(WillPawnDie(*m_pawn, effects));
  GameplayEffectRequest* request = m_pawn->PushGameplayEffectRequest(effects, nullptr);
  request->SetGameplayEffectRuntimeValue(std::span(effects).first(1), GameplayAttributeType::Health, 0.5f, true);
  Tick();
  EXPECT_EQ(Health(), 100 - 4.5f - 81);
  EXPECT_TRUE(WillPawnDie(*m_pawn, effects));
}

TEST_F(GameplayEffectTest, AnyStaminaIsEnoughButManaMustCoverTheCost) {
  const GameplayEffectList stamina{&MakeEffect(GameplayAttributeType::Stamina, -30)};
  const GameplayEffectList mana{&MakeEffect(GameplayAttributeType::Mana, -30)};
  System().Attributes().m_Stamina.m_Value = 0.1f;
  System().Attributes().m_Mana.m_Value = 20;
  EXPECT_TRUE(AbilityUtils::CheckCostOnGameplayEffect(stamina, *m_pawn));
  EXPECT_FALSE(AbilityUtils::CheckCostOnGameplayEffect(mana, *m_pawn));
  System().Attributes().m_Stamina.m_Value = 0;
  m_settings.m_UseManaResource = false;
  EXPECT_FALSE(AbilityUtils::CheckCostOnGameplayEffect(stamina, *m_pawn));
  EXPECT_TRUE(AbilityUtils::CheckCostOnGameplayEffect(mana, *m_pawn));
}

TEST_F(GameplayEffectTest, ConditionsTestOnlyTheirType) {
  using enum AttributeCondition::ConditionToCheck;
  constexpr auto Self = AttributeCondition::ActorTypeToCheck::Self,
                 Target = AttributeCondition::ActorTypeToCheck::Target;
  constexpr auto Life = RuntimeGameplayAttributeType::Health;
  System().Attributes().m_Health = {60, 20, 180};
  DecisionContext context;
  context.Setup(*m_pawn, m_pawn->m_ControlInput);
  const std::pair<AttributeCondition, bool> cases[] = {
      {{false, Self, Life, GreaterThan, 60}, false}, {{false, Self, Life, GreaterOrEqualThan, 60}, true},
      {{false, Self, Life, Equal, 25, true}, true},  {{false, Self, Life, Empty, 20}, true},
      {{false, Self, Life, Full, 60}, false},        {{false, Target, Life, GreaterThan, 0}, false},
      {{true, Target, Life, GreaterThan, 0}, true},
  };
  for (const auto& [attribute, holds] : cases) {
    const GameplayCondition condition{.m_ConditionType = ConditionType::Attribute, .m_AttributeCondition = attribute};
    EXPECT_EQ(condition.IsConditionTrue(context), holds) << condition.GetDescription();
  }

  GameplayCondition tags{.m_ConditionType = ConditionType::Tag,
                         .m_TagCondition{true, AbilityTags::Dodge | AbilityTags::Power3}};
  EXPECT_EQ(tags.GetDescription(), "Not Tags[Dodge, Power3]");
  EXPECT_TRUE(tags.IsConditionTrue(context));
  EXPECT_FALSE(tags.IsConditionTrue(context, ConditionType::Tag, false));
  tags.m_ConditionType = ConditionType::Composite;
  EXPECT_FALSE(tags.IsConditionTrue(context));
}

}  // namespace
