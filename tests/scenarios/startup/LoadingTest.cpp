#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/input/InputScript.h"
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
TEST(LoadingTest, OtherThreadsLoadTheSkatersAndTheNavigationMesh) {
  LocalMatch match({.m_frameTime = 0});
  Start(match);
  size_t models = 0;
  ASSERT_TRUE(match.RunUntil([&] {
    EXPECT_LE(CountModels(), models + 1);
    models = CountModels();
    return bool(Main::Instance->GameManager());
  }));
  EXPECT_EQ(models, 9u);
  EXPECT_TRUE(match.RunUntil([] { return LocalMatch::LocalPawn() && LocalMatch::LocalPawn()->World().Navigation(); }));
}

TEST(LoadingTest, LeavingStopsTheCreationOfSkaters) {
  LocalMatch match;
  Start(match);
  ASSERT_TRUE(match.RunUntil([] { return CountModels() == 2; }));
  match.Manager().Stop();
  ASSERT_TRUE(match.RunUntil([&] { return match.Manager().IsStopped(); }));
  match.Run(1);
  EXPECT_EQ(CountModels(), 0u);

  Start(match);
  ASSERT_TRUE(match.RunUntil(LocalMatch::LocalPawn));
  EXPECT_EQ(CountModels(), 9u);
}

TEST(LoadingTest, ThePlayerCanLeaveWhenTheServerDoesNotRespond) {
  LocalMatch match({.m_arguments = {"-skiponboarding"}});
  TestApp& client = match.m_client;
  const ClientFlow& flow = Main::Instance->ClientFlow();
  const auto isInMenu = [&] { return flow.IsIdle() && ScreenManager::Get()->IsScreenOpen(ScreenType::MainMenu); };
  Main::Instance->UIManager().m_isUnattended = false;
  ASSERT_TRUE(client.RunUntil(isInMenu, 20));
  ASSERT_TRUE(Main::Instance->ClientFlow().LaunchStandardMatchmaking());
  ASSERT_TRUE(client.RunUntil([&] { return flow.IsStartingMatch(); }, 20));
  ASSERT_TRUE(client.RunUntil([&] { return client.Shows("isn't responding"); }, 1)) << "only the client runs";
  InputScript back("0 Escape tap");
  client.GetInput().AddSource(back);
  EXPECT_TRUE(client.RunUntil(isInMenu, 5));
  client.GetInput().RemoveSource(back);
}

}  // namespace
