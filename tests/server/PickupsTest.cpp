#include "shared/match/arena/TriggerZone.h"
#include "tests/server/MatchFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(PickupsTest, OnlyTheHurtTakeHealthWhichComesBackAfterAWhile) {
  MatchFixture match({WeaponClass::SwordAndShield});
  const std::vector<Ref<Pickable>> things = match.m_match.Arena().Scene()->FindAll<Pickable>();
  ASSERT_GT(things.size(), 1u);
  const auto isThere = [&](size_t thing) { return things[thing]->NetworkedProperties().m_IsActive; };

  match.Place(0, things[0]->GetNode().Position(), {});
  match.Run(1);
  EXPECT_TRUE(isThere(0));
  match.SetHealth(0, 30);
  match.Run(0.5f);
  EXPECT_EQ(match.Health(0), 70);
  EXPECT_FALSE(isThere(0));
  EXPECT_TRUE(isThere(1));
  match.Place(0, {10, 0, 5}, {});
  match.Run(things[0]->Cooldown() - 1);
  EXPECT_FALSE(isThere(0));
  match.Run(1);
  EXPECT_TRUE(isThere(0));
}

}  // namespace
