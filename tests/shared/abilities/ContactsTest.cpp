#include "shared/abilities/data/AbilityKindsData.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(DefenceTest, ARuleReducesTheDamage) {
  for (const auto& [percent, ratio] : {std::pair(50.0f, 0.5f), {150, 0}, {-20, 1}}) {
    EXPECT_EQ(DefensePhaseContactData{.m_PercentageDamageReduction = percent}.GetDamageReductionRatio(), ratio);
  }
  DefensePhaseData defence;
  defence.m_OverrideDefensePhaseContactData = {{.m_AttackTypes = AttackTypes::Heavy, .m_Invulnerable = true}};
  EXPECT_EQ(defence.GetDamageReductionRatio(AttackType::Heavy), 0);
  EXPECT_EQ(defence.GetDamageReductionRatio(AttackType::Light), 1);
}

TEST(DefenceTest, TheReactionDependsOnWhereTheInstigatorStands) {
  SimulationFixture match;
  const auto owner = match.MakePawn(), instigator = match.MakePawn();
  HitReactionAbilityData blocked, failed, defaultReaction, exotic;
  const DefensePhaseContactData rule{.m_AttackTypes = AttackTypes::Light,
                                     .m_ContactResultSuccessAbilityData = &blocked,
                                     .m_ContactResultFailureAbilityData = &failed};
  const struct {
    float m_degrees;
    bool m_bypass;
    AttackType m_type;
    const HitReactionAbilityData* m_reaction;
  } cases[] = {
      {44, false, AttackType::Light, &blocked}, {46, false, AttackType::Light, &failed},
      {0, true, AttackType::Light, &failed},    {0, false, AttackType::Heavy, &defaultReaction},
      {0, false, AttackType::Exotic, &exotic},
  };
  for (const auto& each : cases) {
    instigator->GetNode().SetPosition(Quat::AngleAxis(each.m_degrees, Vec3::Up) * Vec3::Forward * 2);
    bool success = false;
    EXPECT_EQ(rule.GetOverrideContatctAbilityData(*owner, *instigator, each.m_bypass, &defaultReaction, &exotic,
                                                  each.m_type, success),
              each.m_reaction);
    EXPECT_EQ(success, each.m_degrees < 45 && !each.m_bypass);
  }
}

}  // namespace
