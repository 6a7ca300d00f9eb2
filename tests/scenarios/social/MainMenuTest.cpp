#include "client/game/online/profile/PlayerModule.h"
#include "client/ui/flow/menus/MenuCustomMatch.h"
#include "client/ui/flow/menus/UIControllerNews.h"
#include "client/ui/flow/menus/UIMusicPlayerDisplay.h"
#include "client/ui/flow/menus/UIPanelMainMenuDynamicSlideshow.h"
#include "client/ui/flow/social/UIControllerLeaderBoard.h"
#include "client/ui/online/UiQuestNotification.h"
#include "engine/animation/Animator.h"
#include "engine/content/Preferences.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/social/MenusFixture.h"

namespace {

struct MainMenuTest : MenusFixture {
  void ShowAllPanels() {
    m_screens.DestroyAllScreens(false, false);
    ShowFile("Templates/Screens/MainMenu/AllPanels")->Find<BaseScreen>()->Initialize({}, ScreenType::MainMenu, {});
    Settle();
  }
};

TEST_F(MainMenuTest, TheNewsRotateAndReturnAfterAnEmptyList) {
  EXPECT_EQ(TextAt("news/item/title"), "Mind the ramps");  // the second item in the list of the services
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  Wait(0.5);
  EXPECT_EQ(TextAt("news/item/title"), "Olho nas rampas");
  LocalizationDB::SetActiveLanguage(LanguageID::English);
  Wait(0.5);
  UIControllerNews& news = *FindUiController<UIControllerNews>();
  news.SetNewsData({});
  Wait(6.1);
  EXPECT_TRUE(m_client.Shows("Nothing new"));
  EXPECT_FALSE(m_client.Shows("Mind the ramps"));

  news.SetNewsData({{.m_Title = "A"}, {.m_Title = "B"}, {.m_ImageUrl = "https://news.test/c.png", .m_Title = "C"}});
  std::string shown;
  for (int i = 0; i < 4; ++i) Wait(6.02), shown += TextAt("news/item/title");
  EXPECT_EQ(shown, "CABC");
  EXPECT_FALSE(m_client.Shows("Nothing new"));
  EXPECT_EQ(m_web->m_asked.size(), 2u);
  EXPECT_THAT(m_log.Lines(), HasSubstr("network error:https://news.test/c.png"));
}

TEST_F(MainMenuTest, TheSlideshowRotatesAndItsButtonOpensTheSlidesScreen) {
  ShowAllPanels();
  EXPECT_EQ(TextAt("slideshow/title"), LocalizationDB::Localize(754));
  Wait(5);
  EXPECT_EQ(TextAt("slideshow/title"), "Leaderboard");
  At<UIPanelMainMenuDynamicSlideshowLeaderboard>("slideshow/slides/leaderboard").AddPlayerEntry("Robin", "1200");
  EXPECT_TRUE(m_client.Shows("Robin") && m_client.Shows("1200"));
  m_client.Click("slideshow");
  Destroy(m_page);
  ASSERT_TRUE(Reaches(ScreenType::Leaderboard));

  EXPECT_TRUE(m_client.Shows("no rankings"));
  m_client.Click("btnPrevious");
  EXPECT_EQ(TextAt("board/tab"), "Friends");
  EXPECT_FALSE(m_client.Shows("no rankings"));
  m_client.Click("btnNext");
  EXPECT_EQ(TextAt("board/tab"), "Top players");

  const std::string profileId =
      Main::Instance->UIManager().GetUiController<UIControllerLeaderBoard>()->GetCurrentPlayerProfileId();
  EXPECT_NE(profileId, "");
  EXPECT_EQ(profileId, Main::OnlineManager()->PlayerModule()->Profile().m_ProfileID);
}

TEST_F(MainMenuTest, ThePlayMenuDescribesItsButtonsAndIsLockedDuringASearch) {
  ShowAllPanels();
  m_client.Click("playModeBtn");
  Destroy(m_page);
  ASSERT_TRUE(Reaches(ScreenType::PlayMenu));
  Play("0 Down tap");
  EXPECT_TRUE(m_client.Shows("Play in ranked mode."));
  Play("0 click btnTrainingBots");
  EXPECT_EQ(At<Animator>("page").Get("DescriptionState"), 3);
  EXPECT_FALSE(Main::Instance->ClientFlow().IsMatchmaking());

  m_client.Click("btnQuickMatch");
  ASSERT_TRUE(Reaches(ScreenType::MainMenu));
  EXPECT_TRUE(Main::Instance->ClientFlow().IsMatchmaking());
  ShowAllPanels();
  EXPECT_FALSE(At<ZanterButton>("playActions/playBtn").IsUsable());
}

TEST_F(MainMenuTest, ASongNameScrollsOnlyWhenItIsWiderThanItsBox) {
  Show(R"({ "children": [{ "name": "song", "use": "Templates/Kit/Name" }] })");
  Label& label = At<Label>("song");
  UIMusicPlayerDisplay display(&label);
  display.Initialization();
  const auto offsetAfter = [&](int seconds) {
    for (int i = 0; i <= seconds; ++i) display.OnUpdate(1);
    return At<RectTransform>("song").m_offset.x;
  };
  display.OnSongChanged("Short");
  EXPECT_EQ(offsetAfter(2), 0);
  EXPECT_FALSE(At<Label>("song/song").IsEnabled());
  label.SetText("A name that is far too wide for its box");
  EXPECT_EQ(offsetAfter(2), -100);
  EXPECT_TRUE(At<Label>("song/song").IsEnabled());
  EXPECT_GT(offsetAfter(100), -label.PreferredWidth());
  m_client.GetDevice().SetScreen({800, 600}, false);
  EXPECT_EQ(offsetAfter(0), 0);
}

TEST_F(MainMenuTest, AQuestNotificationStaysFiveSecondsAfterItsLastUpdate) {
  UiQuestNotification& notice = *ShowFile("Templates/Screens/Parts/QuestNotification")->Find<UiQuestNotification>();
  for (int round = 0; round < 2; ++round) {
    m_page->SetActive(true);
    notice.Initialize("First", "Done");
    Wait(4);
    notice.Initialize("Second", "Done");
    Wait(4.8);
    EXPECT_TRUE(m_client.Shows("Second"));
    Wait(0.6);
    EXPECT_FALSE(m_page->IsActive());
  }
}

struct CustomMatchTest : MenusFixture {
  DropDown& Arenas() { return At<DropDown>("arena/map/arenaDropdown"); }
  DropDown& Modes() { return At<DropDown>("arena/mode/gameModeDropdown"); }
  Preferences& Stored() { return *m_client.GetWorld().Get<Preferences>(); }
};

TEST_F(CustomMatchTest, TheSelectorOffersWhatCanBeLoadedAndRemembersTheChoice) {
  using enum ArenaSceneData::SceneType;
  const auto arena = [](const char* path, auto type, std::vector<ArenaSceneData::GameModeBluePrintData> modes) {
    ArenaSceneData data(path, type);
    data.m_gameModeBluePrintDatas = modes;
    return data;
  };
  const_cast<std::vector<ArenaSceneData>&>(
      AvailableScenesData::GetOrLoadAsset(m_client.GetContent())->ArenaScenesDatas()) = {
      arena("Scenes/Gone", Production, {}), arena("Scenes/Boot", OfflineGym, {}),
      arena("Scenes/Menu", Gym, {{GameModeType::Empty}}),
      arena("Scenes/Map_Yard", Production, {{GameModeType::Classic}, {GameModeType::Domination}})};
  Stored().Set("LastArenaSceneName", "Gone");
  Stored().Set("LastGameMode", int(GameModeType::Tutorial));
  GoTo(ScreenType::CustomMatch);
  EXPECT_THAT(Arenas().Options(), ElementsAre("Map_Yard"));
  EXPECT_EQ(At<ArenaSelector>("arena").GetGameModeType(), GameModeType::Classic);
  EXPECT_EQ(Stored().Get("LastArenaSceneName", ""), "Gone");  // opening the screen stores nothing

  At<ArenaSelector>("arena").ForceGameMode("domination");
  At<ArenaSelector>("arena").ForceGameMode("tutorial");
  GoTo(ScreenType::MainMenu);
  GoTo(ScreenType::CustomMatch);
  EXPECT_EQ(Modes().Choice(), 1);

  At<ArenaSelector>("arena").ForceLastArenaIndex(2);
  EXPECT_THAT(Arenas().Options(), ElementsAre("Menu"));
  EXPECT_THAT(Modes().Options(), ElementsAre("Empty"));
  EXPECT_EQ(Stored().Get("GymsOnly", 0), 1);
  EXPECT_EQ(Stored().Get("LastArenaSceneName", ""), "Menu");
}

TEST_F(CustomMatchTest, EachPlayerCanBeSelectedOnlyOnceAndOneMustBe) {
  GoTo(ScreenType::CustomMatch);
  MenuCustomMatch& screen = *m_page->Find<MenuCustomMatch>();
  screen.playerList = {{"None", ""}, {"Ada", "a"}, {"Bo", "b"}};
  const struct {
    int teamA, teamB, spectator;
    bool isValid;
  } cases[] = {{0, 0, 0, false}, {1, 1, 0, false}, {0, 2, 2, false},
               {3, 3, 0, false}, {0, 0, 1, true},  {1, 2, 0, true}};
  for (const auto& each : cases) {
    const auto choose = [](DropDown& slot, int choice) {
      slot.SetOptions({"None", "Ada", "Bo", "Not listed"});
      slot.Choose(choice);
    };
    choose(*screen.m_dropdownPlayersTeamA[1], each.teamA);
    choose(*screen.m_dropdownPlayersTeamB[2], each.teamB);
    choose(*screen.m_dropdownPlayerSpectator, each.spectator);
    screen.LaunchCustomMatch();
    EXPECT_EQ(m_screens.IsScreenOpen(ScreenType::Generic), !each.isValid) << each.teamA << each.teamB << each.spectator;
    EXPECT_EQ(screen.m_launchCustomMatchBtn->IsActive(), !each.isValid);
    m_screens.DestroyAllScreensOnLayer(ScreenLayer::Popup);
  }
}

}  // namespace
