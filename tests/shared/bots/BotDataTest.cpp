#include "shared/abilities/data/ProjectileData.h"
#include "shared/bots/data/BotSkill.h"
#include "shared/bots/data/NameGenerator.h"
#include "shared/bots/data/ReflectedAIAbilityDataRegistry.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

TEST(BotDataTest, UsesEachNameOnceBeforeRepeating) {
  NameGenerator generator;
  generator.m_NameData = "Ann,Bo\r\nCy\n\n , Di";
  generator.WhenLoaded();
  for (int pass = 0; pass < 3; ++pass) {
    std::vector<std::string> names(4);
    for (std::string& name : names) name = generator.GetName();
    EXPECT_THAT(names, testing::UnorderedElementsAre("Ann", "Bo", "Cy", " Di"));
  }
  EXPECT_EQ(NameGenerator().GetName(), "");
}

TEST(BotDataTest, MissingAttributesHaveDefaults) {
  BotAttributes attributes;
  attributes.m_Attributes[BotDifficulty::Easy][BotAttribute::ComboChainProbability] = 0.1f;
  const LogCapture log;
  EXPECT_EQ(attributes.GetBotAttribute(BotAttribute::Accuracy, BotDifficulty::Hard), 0.5f);
  EXPECT_EQ(attributes.GetBotAttribute(BotAttribute::Accuracy, BotDifficulty::Easy), 0.5f);
  EXPECT_THAT(log.Lines(),
              testing::ContainsRegex("attributes for difficulty Hard.*attribute Accuracy for difficulty Easy"));
  EXPECT_EQ(attributes.GetBotAbilityThrottling({}, BotDifficulty::Easy), 0);
  EXPECT_EQ(attributes.GetBotAbilitySelectionWeight({}, BotDifficulty::Easy), 1);
}

TEST(BotDataTest, TheInterceptOffsetHitsAMovingTarget) {
  const Vec3 target{0, 0, 10};
  for (const Vec3 velocity : {Vec3{6, 0, 0}, Vec3{0, 0, 6}, Vec3{3, 0, -5}}) {
    const Vec3 offset = BotSkill::ComputeInterceptOffset({}, 20, target, velocity);
    EXPECT_NEAR((target + offset).Length() / 20, offset.Length() / velocity.Length(), 1e-4);
  }
  for (const Vec3 velocity : {Vec3{}, Vec3{0, 0, 30}, Vec3{30, 0, 0}, Vec3{20, 0, 0}}) {
    EXPECT_EQ(BotSkill::ComputeInterceptOffset({}, 20, target, velocity), Vec3::Zero);
  }
}

TEST(BotDataTest, TheSpeedOfAChargedShotIsThatOfItsFirstProjectile) {
  SimpleProjectileData slow, fast;
  slow.m_Speed = 30;
  fast.m_Speed = 50;
  RangedAttackAbilityData shot;
  shot.m_ChargeLevels = {{}, {&slow}, {&fast}};
  const SimpleAttackAbilityData swing;
  ReflectedAIAbilityDataRegistry registry;
  registry.PopulateReflectedData(shot);
  registry.PopulateReflectedData(swing);

  float value = -1;
  EXPECT_TRUE(registry.TryGetReflectedData<AIMetaData::ProjectileSpeedAttribute>(shot, value));
  EXPECT_EQ(value, 30);
  EXPECT_FALSE(registry.TryGetReflectedData<AIMetaData::ProjectileSpeedAttribute>(swing, value));
  EXPECT_EQ(value, 0);
  EXPECT_TRUE(registry.TryGetReflectedData<AIMetaData::CoolDownDurationAttribute>(swing, value));
}

}  // namespace
