#include "client/game/startup/boot/Boot.h"
#include "engine/input/InputScript.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ErrorStreamCapture.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

#include <thread>

using namespace Zanter;
using testing::ElementsAre;

namespace {

/// The program as it runs with `./play --headless --step 0.0167` and these options.
struct Program : App {
  explicit Program(std::vector<const char*> options, const std::filesystem::path& content = "content")
      : App(OptionsFor(std::move(options), content)) {
    AddClientTypes(g_types);
    GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(
        GetClock(), GetFiles(), std::make_shared<QorServices::FakeServerLauncher>()));
    GetWorld().SceneAdded().Add(Bind(this, [this](Ref<Scene> scene) { m_scenes.push_back(scene->Name()); }));
  }
  ~Program() {
    GetWorld().Quit();
    std::filesystem::remove_all(Options().m_data);
  }
  static AppOptions OptionsFor(std::vector<const char*> options, const std::filesystem::path& content) {
    options.insert(options.end(), {"--headless", "--step", "0.0167"});
    AppOptions all = AppOptions::Parse(options);
    all.m_content = content;
    all.m_data = testing::TempDir() + "boot-test-" + std::to_string(::getpid());
    return all;
  }
  std::vector<std::string> m_scenes;
};

/// Returns the text before the first colon of each line.
std::vector<std::string> Beginnings(const std::string& text) {
  std::vector<std::string> beginnings;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) beginnings.push_back(line.substr(0, line.find(':')));
  return beginnings;
}

size_t CountThreads() { return size_t(std::ranges::distance(std::filesystem::directory_iterator("/proc/self/task"))); }

TEST(BootTest, TheClientStartsAndShutsDownInOrder) {
  Program program({"--frames", "600", "-userpassword", "hidden"});
  const LogCapture log;
  EXPECT_EQ(program.Run("Boot"), 0);
  // Loaded in advance for new players.
  EXPECT_THAT(program.m_scenes, ElementsAre("Boot", "Main", "Menu", "Map_Fortress"));
  EXPECT_THAT(Beginnings(log.Lines()),
              ElementsAre("SYSTEM - Command Line", "SYSTEM - Defines", "SYSTEM - VersionStampData",
                          "SYSTEM - Namespace", "SYSTEM - Sku", "SYSTEM - Staging Init", "SYSTEM - Redirection",
                          "NETWORKFLOW - [NetworkFlow] Stopped.Enter()", "ONLINE - [QorservicesModule] - Credentials",
                          "ONLINE - [QorservicesModule] - ProfileId", "ONLINE - [QorservicesModule] - Populations",
                          "SYSTEM - Staging Update", "ONLINE - Location",
                          "ANALYTICS - This platform doesn't support AdvertisingId.",
                          "NETWORKFLOW - [NetworkFlow] Stopped.Exit()"));
  EXPECT_EQ(log.Lines().find("hidden"), std::string::npos);
}

TEST(BootTest, TheReasonOfAFailedStartIsReported) {
  for (const std::string file :
       {"Scenes/Boot.json", "Templates/Boot/MobileBoot.json", "Scenes/Main.json", "Global/GlobalConfigs.json",
        "Templates/Match/GameManager.json", "Templates/Sound/Crowd.json", "Templates/Screens/Parts/ScreenManager.json",
        "Templates/Kit/Canvas.json"}) {
    ContentCopy content;
    content.Write(file, R"({ "children": [)");
    Program program({"--frames", "20"}, content.Folder());
    ErrorStreamCapture errors;
    EXPECT_EQ(program.Run("Boot"), 1) << file;
    const std::string log = errors.Take();
    EXPECT_THAT(log, testing::ContainsRegex("can't start: [^\n]*" + file));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr("Exception: "))) << "nothing runs on half a client";
  }
  ContentCopy content;
  content.Remove("Scenes/Main.json");
  EXPECT_EQ(Program({"--frames", "20"}, content.Folder()).Run("Boot"), 1);
}

TEST(BootTest, WithoutACatalogueOfScenesTheMenuStillOpens) {
  ContentCopy content;
  content.Remove("AvailableScenesData/AvailableScenesData.json");
  Program program({"--frames", "100", "-skiponboarding"}, content.Folder());
  EXPECT_EQ(program.Run("Boot"), 0);
  EXPECT_THAT(program.m_scenes, testing::Contains("Menu"));
}

TEST(BootTest, QuittingInAnyFrameOfTheStartLeavesNoThreadBehind) {
  std::jthread([] {}).join();  // makes the thread sanitizer start its own thread, which must not be counted
  const size_t before = CountThreads();
  for (const char* frames : {"1", "2", "3", "4", "5", "6", "7", "8"}) {
    EXPECT_EQ(Program({"--frames", frames}).Run("Boot"), 0) << frames;
    // It takes a moment until the system no longer lists a thread that has ended.
    for (int i = 0; i < 1000 && CountThreads() > before; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(CountThreads(), before) << frames;
  }
}

TEST(BootTest, ADebuggerCanJoinBeforeAnythingBegins) {
  InputScript space("2 Space tap");
  TestApp app({.m_arguments = {"-breakonstart"}});
  AddClientTypes(g_types);
  app.GetInput().AddSource(space);
  app.Load("Boot");
  app.RunUntil([] { return bool(Boot::Instance->LoadingCover()); }, 10);
  EXPECT_GE(app.GetClock().Now(), 2);
  EXPECT_TRUE(Boot::Instance->OnlineManager());
}

}  // namespace
