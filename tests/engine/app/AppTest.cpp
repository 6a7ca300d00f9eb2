#include "engine/app/TestApp.h"

#include "engine/render/Renderer.h"
#include "engine/type/Types.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

using namespace Engine;

namespace {

/// Leaves an object behind if `s_leaks` is true.
class Leaker : public Component {
public:
  static inline bool s_leaks = false;
  static void Describe(Schema<Leaker>&) {}

private:
  void WhenWoken() override {
    if (s_leaks) GetWorld().Create("Left behind")->KeepAcrossScenes();
  }
};

struct AppTest : testing::Test {
  std::filesystem::path m_content = testing::TempDir() + "app-test-content-" + std::to_string(getpid());
  void SetUp() override {
    g_types.Module("AppTest").Add<Leaker>();
    std::filesystem::create_directories(m_content / "Scenes");
    std::ofstream(m_content / "Scenes/Hall.json") << R"({ "name": "Hall", "components": [ { "type": "Leaker" } ] })";
  }
  void TearDown() override { std::filesystem::remove_all(m_content); }
};

TEST_F(AppTest, GrowthListsLeaks) {
  TestApp app({.m_content = m_content});
  for (const bool leaks : {false, true}) {
    Leaker::s_leaks = leaks;
    app.Mark();
    app.GetScenes().Load("Hall");
    app.RunUntil([&] { return bool(app.GetScenes().Find("Hall")); }, 1);
    app.GetScenes().Unload("Hall");
    app.RunFrames(3);
    EXPECT_EQ(app.Growth(), leaks ? "1 object more" : "");
  }
}

TEST_F(AppTest, AListenerCanDelayTheEnd) {
  AppOptions options = AppOptions::Parse(std::array{"--headless", "--frames", "3", "--step", "0.1"});
  options.m_content = m_content;
  App app(options);
  app.m_closing.Add(Bind(&app, [&] { app.GetWorld().After(0.45, Bind(&app, [&] { app.Quit(7); })); }));
  EXPECT_EQ(app.Run("Hall"), 7);
  EXPECT_EQ(app.GetWorld().GetTime().Frame(), 8u);
}

TEST_F(AppTest, HurriedFramesNeitherWaitNorDraw) {
  AppOptions options = AppOptions::Parse(std::array{"--headless", "--frames", "5"});
  options.m_content = m_content;
  options.m_draws = true;
  App app(options);
  app.SetTargetFrameRate(1);
  app.SetHurried(true);
  int pictures = 0;
  app.GetWorld().At(FramePhase::End).Add(Bind(&app, [&] {
    pictures += !Renderer::Of(app.GetWorld()).m_drawsOnDemand;
  }));
  EXPECT_EQ(app.Run("Hall"), 0);
  EXPECT_LE(pictures, 2);
  EXPECT_FALSE(Renderer::Of(app.GetWorld()).m_drawsOnDemand);
}

TEST_F(AppTest, OtherOptionsAreLeftToTheGame) {
  const auto options = AppOptions::Parse(std::array{"-local", "--headless", "--frames", "x", "word"});
  EXPECT_EQ(options.m_arguments, (std::vector<std::string>{"-local", "word"}));
  EXPECT_TRUE(options.m_headless);
  EXPECT_EQ(options.m_error, "--frames needs another value");
}

TEST_F(AppTest, AnOptionCanContainItsValue) {
  const auto options = AppOptions::Parse(std::array{"--frames=10", "--data=/a=b", "-x=1"});
  EXPECT_EQ(std::tuple(options.m_frames, options.m_data.string(), options.m_error), std::tuple(10, "/a=b", ""));
  EXPECT_EQ(options.m_arguments, std::vector<std::string>{"-x=1"});
}

TEST_F(AppTest, ErrorsInOptionsDontRepeatSecrets) {
  const std::pair<std::vector<const char*>, std::string> cases[] = {
      {{"--haedless"}, "There is no option --haedless; --help lists them."},
      {{"--userpassword=secret"}, "There is no option --userpassword; --help lists them."},
      {{"-userpassword", "--secret"}, ""},
      {{"--input", "/"}, "--input needs a file"},
      {{"--data", "--headless"}, "--data needs another value"},
      {{"--step", "inf"}, "--step needs another value"},
      {{"--headless=1"}, "--headless takes no value"},
  };
  for (const auto& [arguments, error] : cases) EXPECT_EQ(AppOptions::Parse(arguments).m_error, error);
}

}  // namespace
