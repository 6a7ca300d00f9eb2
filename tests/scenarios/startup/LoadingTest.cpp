#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/client/ClientFlow.h"
#include "tests/scenarios/LocalMatch.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// Starts a match with eight bots from the menu.
void Start(LocalMatch& match) {
  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }));
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}});
  match.Manager().Start();
}

size_t CountModels() { return Main::Instance->PlayerModelLoader().PlayerModels().size(); }

/// Uses real time, because otherwise no frames would run while the worker threads load.
TEST(LoadingTest, OtherThreadsBringTheSkatersOneByOneAndTheNavigationMesh) {
  LocalMatch match({.m_frameTime = 0});
  Start(match);
  size_t models = 0;
  ASSERT_TRUE(match.RunUntil([&] {
    EXPECT_LE(CountModels(), models + 1);
    models = CountModels();
    return bool(Main::Instance->GameManager());
  }));
  EXPECT_EQ(models, 9u);
  EXPECT_TRUE(match.RunUntil([] { return LocalMatch::Own() && LocalMatch::Own()->World().Navigation(); }));
}

TEST(LoadingTest, WhoLeavesWhileSkatersAreDressedGetsNoMoreOfThem) {
  LocalMatch match;
  Start(match);
  ASSERT_TRUE(match.RunUntil([] { return CountModels() == 2; }));
  match.Manager().Stop();
  ASSERT_TRUE(match.RunUntil([&] { return match.Manager().IsStopped(); }));
  match.Run(1);
  EXPECT_EQ(CountModels(), 0u);

  Start(match);
  ASSERT_TRUE(match.RunUntil(LocalMatch::Own));
  EXPECT_EQ(CountModels(), 9u);
}

}  // namespace
