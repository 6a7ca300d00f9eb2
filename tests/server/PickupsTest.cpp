#include "shared/match/arena/TriggerZone.h"
#include "tests/server/MatchFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(PickupsTest, HealthPickupsHealInjuredSkatersAndRespawn) {
  MatchFixture match({WeaponClass::Archer});
  const std::vector<Ref<Pickable>> pickups = match.m_match.Arena().Scene()->FindAll<Pickable>();
  ASSERT_GT(pickups.size(), 1u);
  const auto isAvailable = [&](size_t pickup) { return pickups[pickup]->NetworkedProperties().m_IsActive; };

  match.Place(0, pickups[0]->GetNode().Position(), {});
  match.Hold(0, ButtonType::Power3);  // rapid fire, which is paid for in effect phases
  match.Run(1);
  EXPECT_TRUE(isAvailable(0));
  match.SetHealth(0, 30);
  match.Run(0.5f);
  EXPECT_EQ(match.Health(0), 70);
  EXPECT_TRUE(match.Runs(0, "pickupheal"));  // long enough for clients to show its effect
  EXPECT_FALSE(isAvailable(0));
  EXPECT_TRUE(isAvailable(1));
  match.Place(0, {10, 0, 5}, {});
  match.Run(pickups[0]->Cooldown() - 1);
  EXPECT_FALSE(isAvailable(0));
  match.Run(1);
  EXPECT_TRUE(isAvailable(0));

  match.SetHealth(0, 50);
  match.Place(0, pickups[0]->GetNode().Position(), {});
  match.Run(1);
  match.SetHealth(0, 10);  // waits there until it reappears
  match.Run(pickups[0]->Cooldown());
  EXPECT_EQ(match.Health(0), 50);
}

}  // namespace
