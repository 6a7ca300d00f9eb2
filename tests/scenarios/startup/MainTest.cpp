#include "base/core/ZanterBehaviour.h"
#include "base/debug/ZanterConsole.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/config/LocalPersistentDataManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

using namespace Zanter;
using ZanterDevConsole::ZanterConsole;

namespace {

/// Throws an exception in every update.
class Broken : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1, 1, 1); }
  void OnDestroying() override {}
  void OnUpdate(float) override { throw std::runtime_error("broken"); }
  void OnFixedUpdate(float) override { throw std::runtime_error("broken"); }
  void OnLateUpdate(float) override { throw std::runtime_error("broken"); }
};

TEST(MainTest, AnErrorInOneStepOfTheFrameStopsNoOther) {
  Client client;
  client.GetWorld().Create("Broken")->Add<Broken>();
  Main::Instance->LocalPersistentDataManager().SetClickCount(3);
  client.RunFrames(3);
  EXPECT_TRUE(client.GetFiles().Has(LocalPersistentDataManager::FileName));
}

TEST(MainTest, TheRootOfAMatchIsDestroyedCompletely) {
  Client client;
  Main& main = *Main::Instance;
  main.DataManager().m_lastGameStartConfig.m_connectToTwitch = true;
  main.CreateGameManager();
  const Ref<Node> root = &main.GameManager()->GetNode();
  EXPECT_FALSE(main.DataManager().m_lastGameStartConfig.m_connectToTwitch);
  main.DestroyGameManager();
  client.RunFrames(1);
  EXPECT_FALSE(root || main.GameManager());
}

TEST(MainTest, ThePlayersOptionsAreAppliedBeforeTheFirstSound) {
  Client client;
  EXPECT_EQ(SoundController::EngineSounds()->m_VolumeMusicRTPC.GetGlobalValue(-1), 100);
}

TEST(MainTest, PadsNavigateMenus) {
  Client client;
  // The loading cover blocks all input.
  EXPECT_TRUE(client.RunUntil([] { return !Boot::Instance->LoadingCover(); }, 5));
  World& world = client.GetWorld();
  const Ref<Node> screen = world.Create("Screen");
  screen->Add<Canvas>();
  std::string clicked;
  for (const char* name : {"Upper", "Lower"}) {
    const Ref<Node> button = world.Adopt(client.GetContent().Build("Templates/Widgets/Button"), {.m_parent = screen});
    button->Find<RectTransform>()->m_offset.y = name == std::string_view("Upper") ? 100 : -100;
    button->Find<Button>()->m_clicked.Add(Bind(button.Get(), [&clicked, name] { clicked += name; }));
  }
  InputScript pad("0 PadDown down\n0.1 PadDown up\n0.2 PadA tap\n0.4 PadDown down\n0.5 PadDown up\n0.6 PadA tap");
  world.Get<Input>()->AddSource(pad);
  client.RunFrames(60);
  EXPECT_EQ(clicked, "UpperLower");
  world.Get<Input>()->RemoveSource(pad);
}

/// Records the output of the console.
struct ConsoleOutput {
  ConsoleOutput() { ZanterConsole::Written.Add(Bind<&ConsoleOutput::Add>(this)); }
  ~ConsoleOutput() { ZanterConsole::Written.RemoveAllOf(this); }
  void Add(const ZanterConsole::Entry& entry) { m_text += entry.m_text + "\n"; }
  std::string To(std::string_view command) {
    m_text.clear();
    ZanterConsole::Execute(command);
    return m_text;
  }
  std::string m_text;
};

TEST(MainTest, TheConsoleRunsCommandsByText) {
  Client client;
  ConsoleOutput console;
  const std::pair<std::string_view, std::string_view> table[] = {
      {"SetLogCatLevel gs Info", "SetLogCatLevel: GS=INFO\n"},
      {"SetLogCatLevel GS LOUD", "invalid level! Please use one of the following: \n * ALWAYS\n * ERROR\n * WARNING\n"},
      {"ToggleLogCat VFX", "ToggleLogCat Deactivated category: VFX\n"},
      {"ToggleLogCat 99", "ToggleLogCat invalid category! Please use one of the following: \n * ABILITIES\n"},
      {"forceplayermodel 5", "DebugForcePlayerModel activated for 5\n"},
      {"ForcePlayerModel 6", "You must provide a playerModel number between 0 and 5\n"},
      {"Ghost", "Ghost cannot be set, wait for the game to begin. \n"},
      {"Info", "\nBuildVersion = CL1_B1\n"},
      {"CopyProfileId", "PofileId is not currently available.\n"},
      {"Playlist_GetNameForType Learning", "Playlist name for type: \n"},
      {"Playlist_GetNameForType learning", "Invalid playlist type supplied.\n"},
      {"Playlist_GetByName learning", "No playlist found.\n"},
      {"Ghost now", "Ghost needs other arguments, 0 in all.\n"},
      {"AudioOutput loud", "AudioOutput needs other arguments, 1 in all.\n"},
      {"Nonsense", "There is no command Nonsense.\n"},
  };
  for (const auto& [command, response] : table)
    EXPECT_THAT(console.To(command), testing::HasSubstr(std::string(response)));
}

TEST(MainTest, TheConsoleShowsTheResponsesOfTheServices) {
  Client client;
  ConsoleOutput console;
  OnlineManager& online = *Boot::Instance->OnlineManager();
  online.RunAuthenticated();
  ASSERT_TRUE(client.RunUntil([&] { return online.IsRunningAuthenticated(true); }, 10));
  EXPECT_EQ(console.To("Population_GetAll"), "> Population_GetAll\nPopulations:\ntg_CrashReport.UploadReport\n");
  EXPECT_THAT(console.To("Playlist_GetNameForType Learning"), testing::HasSubstr("type: learning\n"));
  EXPECT_THAT(console.To("Playlist_GetByName learning"), testing::HasSubstr(R"(found:
{"identifier":"learning","matchmaking":{"matchingTime":1,"ticketLifetime":60},"gameType":"QuickMatch","modes":[{)"));
  console.To("CopyProfileId");
  EXPECT_EQ(client.GetDevice().Clipboard(), online.QorservicesModule()->ProfileId());
}

TEST(MainTest, PasswordsThatWereTypedIntoTheConsoleAreHidden) {
  Client client;
  ConsoleOutput console;
  Logs::SetLogLevel(Logs::Cat::SYSTEM, Logs::Level::INFO);
  const LogCapture log;
  for (const char* line :
       {"Login ann@home.net secret", "login ann@home.net \"very secret\"", "Login \"ann@home.net secret",
        "Login ann@home.net secret secret", "Lgoin ann@home.net secret", "Login secret"}) {
    EXPECT_EQ(console.To(line).find("secret"), std::string::npos) << line;
    EXPECT_EQ(ZanterConsole::History().back().find("secret"), std::string::npos) << line;
  }
  EXPECT_THAT(log.Lines(), testing::HasSubstr("Login ann@home.net ***"));
  EXPECT_EQ(log.Lines().find("secret"), std::string::npos);
}

}  // namespace
