#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/root/devtools/scene/DebugCameras.h"
#include "client/root/devtools/scene/SceneTools.h"
#include "client/root/devtools/scene/UIChecks.h"
#include "client/root/devtools/screens/CommandLineOptionsUI.h"
#include "client/root/devtools/screens/MenuDebugMatchConfig.h"
#include "client/root/devtools/screens/ServerUIViewer.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/content/Preferences.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using Tests::Locator;

namespace {

Ref<Node> Show(TestApp& app, const std::string& tool) {
  return app.GetWorld().Adopt(app.GetContent().Build("Templates/Devtools/" + tool));
}

std::shared_ptr<QorServices::FakeServerLauncher> ProvideServices(TestApp& app) {
  AddClientTypes(g_types);
  const auto servers = std::make_shared<QorServices::FakeServerLauncher>();
  app.GetWorld().Provide<QorServices::ISdk>(
      std::make_shared<QorServices::StandIn>(app.GetClock(), app.GetFiles(), servers));
  return servers;
}

TEST(DeveloperScreensTest, TheMatchScreenSignsInRemembersAndSearches) {
  TestApp app({.m_arguments = {"-devmenuflow", "-localTeam", "2", "-botspawnmode", "singleally"}});
  const auto servers = ProvideServices(app);
  World& world = app.GetWorld();
  Preferences& preferences = *world.Get<Preferences>();
  preferences.Set("LastPawnDescriptor", 200);
  app.Load("Boot");
  ASSERT_TRUE(app.RunUntil([&] { return app.Shows("One Ally") && Main::Instance->ClientFlow().IsIdle(); }, 20));
  app.RunFrames(60);

  const DataManager& data = Main::Instance->DataManager();
  EXPECT_EQ(data.m_lastGameStartConfig.m_playerTeam, 2);
  EXPECT_LT(data.m_lastGameStartConfig.m_selectedPawnDescriptor, 200) << "it follows the list";
  Locator::FindInputField(world, "port").SetText("");
  EXPECT_EQ(Locator::FindInputField(world, "port").Text(), "7777");
  Locator::FindInputField(world, "address").SetText("::1");
  Locator::FindGo(world, "class").Find<DropDown>()->Choose(3);
  EXPECT_EQ(data.m_lastServerArenaStartConfig.m_ForcedWeaponClass, WeaponClass::LongSword);
  EXPECT_THROW(Locator::FindButtonGo(world, "port"), DTestException);

  app.Click("btnTeam1");
  app.Click("btnPlay");
  ASSERT_TRUE(app.RunUntil([&] { return !servers->m_orders.empty(); }, 20));
  EXPECT_NE(data.m_lastGameStartConfig.m_playerName, "");
  EXPECT_EQ(preferences.Get("LastDebugTeam", 0), 1);
  EXPECT_EQ(preferences.Get("LastDebugServerIP", "none"), "none") << "an invalid one isn't kept";
}

TEST(DeveloperScreensTest, AReplayGetsPastTheLoadingScreenAndIsLeftByItsMenu) {
  TestApp app({.m_arguments = {"-devmenuflow"}});
  ProvideServices(app);
  ASSERT_TRUE(app.GetFiles().WriteAtomically("replay.rpy", std::string_view("\x08Map_Yard\x0a\0\0\0\0\0\0\0", 17)));
  app.Load("Boot");
  ASSERT_TRUE(app.RunUntil([&] { return app.Shows("replay.rpy") && Main::Instance->ClientFlow().IsIdle(); }, 20));
  const auto opens = [&](ScreenType screen) {
    app.RunFrames(60);
    const auto isOpen = [&] { return ScreenManager::Get()->IsScreenOpen(screen); };
    return app.RunUntil(isOpen, 10) && !ScreenManager::Get()->IsScreenOpen(ScreenType::Loading);
  };
  for (int round = 0; round < 2; ++round) {
    ASSERT_TRUE(opens(ScreenType::DebugMatchConfigMenu) && app.Click("btnReplay") && opens(ScreenType::Hud));
    ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->Back();
    ASSERT_TRUE(opens(ScreenType::Options) && app.Click("btnLeaveMatch") && opens(ScreenType::PopupModalConfirmation));
    ASSERT_TRUE(app.Click("btnAccept") && opens(ScreenType::DebugMatchConfigMenu));
    EXPECT_EQ(app.GetWorld().GetTime().Scale(), 1);
  }
}

TEST(DeveloperScreensTest, LaunchOptionsAreSwitchedInTheirText) {
  Client client;
  CommandLineOptionsUI& editor = *Show(client, "LaunchOptions")->Find<CommandLineOptionsUI>();
  editor.SetCommandLine("-local -foo 3 -local -QC");
  const auto rows = editor.GetNode().FindAll<CommandLineOptionsUIEntry>();
  EXPECT_TRUE(rows[0]->IsOn());
  EXPECT_FALSE(rows[2]->IsOn());
  rows[0]->SetIsOn(false);
  rows[3]->SetIsOn(true);
  client.RunFrames(2);
  client.Click("btnStart");
  EXPECT_EQ(editor.DialogResult(), CommandLineOptionsUI::DialogResultType::StartApplication);
  EXPECT_EQ(editor.CommandLine(), "-foo 3 -QC -uat ");
  editor.SetCommandLine(R"(-foo "a b" "c")");
  EXPECT_EQ(editor.CommandLine(), "-foo a b  c ");
}

TEST(DeveloperScreensTest, TheViewerAddsNewLogLinesOnTop) {
  Client client;
  const Ref<Node> panel = Show(client, "ServerViewer");
  ServerUIViewer& viewer = *panel->Find<ServerUIViewer>();
  viewer.ToggleDisplayActive();
  viewer.RefreshWithFile();
  const auto& rows = panel->Child("log/lines/content")->Children();
  const size_t before = rows.size();
  Logs::LogAlways(Logs::Cat::SYSTEM, "the latest");
  viewer.RefreshWithFile();
  ASSERT_EQ(rows.size(), before + 1);
  EXPECT_THAT(rows[0]->Find<Label>()->Text(), testing::HasSubstr("the latest"));
  viewer.ToggleDisplayActive();
  client.RunFrames(1);
  EXPECT_TRUE(rows.empty());
}

TEST(DeveloperScreensTest, TheTravelingCameraMovesFromTheLastDestinationAndStays) {
  Client client;
  World& world = client.GetWorld();
  TravelingDebugCamera& tour = *world.Create("Tour")->Add<TravelingDebugCamera>();
  tour.m_Camera = world.Create("Camera");
  for (const float x : {10.0f, 20.0f, 40.0f})
    tour.m_Destinations.push_back({world.Create("Place", {.m_pose = Pose{{x, 0, 0}}}), 1, 2});
  std::vector<float> path;
  for (const float seconds : {1.0f, 1.5f, 1.5f, 6.0f}) {
    tour.OnLateUpdate(seconds);
    path.push_back(tour.m_Camera->Position().x);
  }
  EXPECT_EQ(path, (std::vector<float>{25, 10, 15, 25}));
}

TEST(DeveloperScreensTest, TheReticuleIsDrawnInAMatch) {
  LocalMatch match;
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Server::Pace::Test});
  ASSERT_TRUE(match.Join());
  const LogCapture log;
  const Ref<Node> display = Show(match.m_client, "Billboards");
  match.Run(3);
  ASSERT_EQ(display->Children().size(), 10u) << "one for each skater, and the reticule";
  EXPECT_TRUE(display->Children().back()->Find<Image>()->IsEnabled());
  EXPECT_EQ(log.Lines(), "");
}

}  // namespace
