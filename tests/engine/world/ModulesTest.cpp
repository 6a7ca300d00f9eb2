#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

/// The root of a match provides itself as a module. The next match can start before the previous one is destroyed.
TEST(Modules, EndWithTheirOwner) {
  struct Match {
    int m_number;
  };
  SteppedClock clock;
  World world(clock);
  Match first{1}, second{2};
  const Ref<Node> firstOwner = world.Create("First"), secondOwner = world.Create("Second");
  const auto number = [&] { return world.Get<Match>() ? world.Get<Match>()->m_number : 0; };

  EXPECT_EQ(number(), 0);
  world.Provide(first, firstOwner);
  EXPECT_EQ(number(), 1);
  world.Provide(second, secondOwner);
  EXPECT_EQ(number(), 2);
  DestroyNow(*firstOwner);
  EXPECT_EQ(number(), 2);
  DestroyNow(*secondOwner);
  EXPECT_EQ(number(), 0);
}
