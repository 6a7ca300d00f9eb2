#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/render/Camera.h"
#include "shared/match/arena/Arena.h"
#include "shared/pawn/core/PawnBase.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

class FileReplayTest : public testing::Test {
protected:
  explicit FileReplayTest(const TestApp::Setup& setup = {}) : m_client(setup) {
    EXPECT_TRUE(m_client.RunUntil([&] { return m_flow.IsIdle(); }, 10));
  }
  bool Launch(std::string_view file) {
    EXPECT_TRUE(m_client.GetFiles().WriteAtomically("replay.rpy", file));
    return m_flow.LaunchMatchReplay(m_client.GetFiles().PathOf("replay.rpy"));
  }
  bool Leave() {
    return m_flow.LeaveMatch(ClientFlow::MatchEndReason::None) && m_client.RunUntil([&] { return m_flow.IsIdle(); }, 1);
  }
  bool HasArena() { return bool(Main::Instance->Loader()->Arena()); }

  static constexpr std::string_view s_yard{"\x08Map_Yard\x0a\0\0\0\0\0\0\0", 17};  // a Domination match without players
  Client m_client;
  ClientFlow& m_flow = Main::Instance->ClientFlow();
};

/// The file contains no movements, so time stands still.
TEST_F(FileReplayTest, AReplayRunsInItsArenaUntilItIsLeftOrStopped) {
  const Time& time = m_client.GetWorld().GetTime();
  for (const bool isStopped : {false, true}) {
    EXPECT_TRUE(Launch(s_yard));
    EXPECT_TRUE(m_client.RunUntil([&] { return time.Scale() == 0; }, 10));
    EXPECT_TRUE(HasArena());
    EXPECT_EQ(Main::Instance->DataManager().m_lastServerArenaStartConfig.m_gameMode, GameModeType::Domination);
    if (isStopped) Main::Instance->GameManager()->ReplayManager().StopReplay();
    EXPECT_TRUE(isStopped || Leave());
    m_client.RunFrames(20);
    EXPECT_TRUE(m_flow.IsIdle());
    EXPECT_FALSE(HasArena() || Main::Instance->GameManager());
    EXPECT_EQ(time.Scale(), 1);
  }
}

TEST_F(FileReplayTest, TheViewerCanZoom) {
  struct Viewer final : PawnBase {
    const std::string& GetName() const override { return m_name; }
    Vec3 GetVelocity() const override { return {}; }
    std::string m_name;
  } viewer;
  EXPECT_TRUE(Launch(s_yard));
  EXPECT_TRUE(m_client.RunUntil([&] { return CameraSystem::InGame() && GameManager::IsInReplay(); }, 10));
  CameraSystem& eyes = *CameraSystem::InGame();
  eyes.InitializeCameraSystem(viewer, m_client.GetWorld().Create("Spot"));
  eyes.SetCameraType(CameraSystem::CameraType::Regular);

  const auto zoom = [&](ClientButtonType button, float seconds) {
    viewer.m_ControlInput.SetButtonPressed(button, true);
    EXPECT_FALSE(m_client.RunUntil([] { return false; }, seconds));
    viewer.m_ControlInput.SetButtonPressed(button, false);
    return eyes.CameraObject().m_fieldOfView;
  };
  EXPECT_NEAR(zoom(ClientButtonType::ReplayZoomIn, 1), 60, 0.5f);
  EXPECT_EQ(zoom(ClientButtonType::ReplayZoomIn, 9), 20);
  EXPECT_EQ(zoom(ClientButtonType::ReplayZoomOut, 9), 80);
  viewer.m_ControlInput.SetButtonPressed(ButtonType::Cancel, true);
  m_client.RunFrames(1);
  EXPECT_EQ(eyes.CameraObject().m_fieldOfView, 70);
  eyes.UnInitializeCamera();
}

TEST_F(FileReplayTest, LeavingWhileTheArenaLoadsLeavesNothingBehind) {
  for (int frames = 0; frames < 15; ++frames) {
    EXPECT_TRUE(Launch(s_yard));
    m_client.RunFrames(frames);
    EXPECT_TRUE(Leave());
    m_client.RunFrames(20);
    EXPECT_FALSE(HasArena() || Main::Instance->GameManager()) << frames;
  }
}

TEST_F(FileReplayTest, AnInvalidFileCausesOneError) {
  const std::string_view files[] = {
      "",
      "\x08Map_Yard",                                        // truncated before the game mode
      {"\x04Main\x0a\0\0\0\0\0\0\0", 13},                    // this scene exists, but isn't an arena
      {"\x08Map_Yard\x0a\x01\0\0\0\0\0\0", 17},              // this game mode doesn't exist
      s_yard.substr(0, 16),                                  // truncated before the players
      {"\x08Map_Yard\x0a\0\0\0\xff\xff\xff\xff\1\1\1", 20},  // four billion players
      "\xff\xff\xff\xff\x07Map_Yard",                        // a text of 2 GB
      "\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff",            // a length whose encoding has no end
  };
  for (const std::string_view file : files) {
    const LogCapture log;
    EXPECT_TRUE(Launch(file));
    EXPECT_TRUE(m_client.RunUntil([&] { return m_flow.IsIdle(); }, 1));
    EXPECT_EQ(log.Lines(), "GS     - The replay file is broken.\n");
  }
  EXPECT_FALSE(m_flow.LaunchMatchReplay("/nowhere/replay.rpy") || m_flow.LaunchMatchReplay("/"));
  EXPECT_TRUE(m_flow.IsIdle());
}

struct ContentWithoutYard {
  ContentWithoutYard() { m_content.Remove("Scenes/Map_Yard.json"); }
  ContentCopy m_content;
};
struct MissingArenaTest : ContentWithoutYard, FileReplayTest {
  MissingArenaTest() : FileReplayTest({.m_content = m_content.Folder()}) {}
};

TEST_F(MissingArenaTest, ThereIsNoReplayWithoutItsArena) {
  const LogCapture log;
  EXPECT_TRUE(Launch(s_yard));
  EXPECT_TRUE(m_client.RunUntil([&] { return m_flow.IsIdle(); }, 1));
  EXPECT_THAT(log.Lines(), HasSubstr("GS     - The arena of the replay is missing.\n"));
}

}  // namespace
