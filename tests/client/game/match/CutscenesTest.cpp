#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CinematicEvents.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "engine/render/Camera.h"
#include "tests/client/game/match/Stage.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

using Split = SplitscreenManager::SplitscreenType;

class CutscenesTest : public Stage, public HubSubscriber {
protected:
  CutscenesTest() { EventsContainer::UI::UpdateUIScreenVisibility.Subscribe<&CutscenesTest::OnHud>(this); }
  ~CutscenesTest() override {
    m_world.Quit();
    EventsContainer::UI::UpdateUIScreenVisibility.Unsubscribe<&CutscenesTest::OnHud>(this);
  }
  void OnHud(ScreenType, bool isVisible, float) { m_hud += isVisible ? "shown " : "hidden "; }
  static Split OpenSplit() { return SplitscreenManager::Instance->CurrentSplitscreenType(); }
  /// Returns the horizontal position on the screen of a point straight ahead of the match's camera, from 0 to 1.
  static float MiddleOfTheMatch() {
    const Camera& camera = *CameraDirector::InGameCamera();
    return camera.GetView().ToViewport(camera.GetNode().Position() + camera.GetNode().Forward()).x;
  }

  std::string m_hud;
  Node& m_stage = Load("Cutscene");
  CutscenePlayer& m_player = *CutscenePlayer::Instance;
};

TEST_F(CutscenesTest, AQueuedCutsceneUsesTheOpenPanelWhichClosesHalfASecondBeforeItsEnd) {
  ASSERT_EQ(m_player.GetDuration(Cutscenes::GoalBlue1), 4);
  const Ref<Cutscene> first = m_player.PlayCutscene(Cutscenes::GoalBlue1, false);
  const Ref<Cutscene> second = m_player.PlayCutscene(Cutscenes::GoalBlue1, false);
  EXPECT_FALSE(second->IsActive());
  EXPECT_TRUE(first->CameraRoot().m_cameraCutscene->m_target);
  Run(4.1);
  EXPECT_FALSE(first);
  EXPECT_EQ(m_player.CurrentCutscene(), second);
  EXPECT_LT(MiddleOfTheMatch(), 0.4f);
  Run(3.3);
  EXPECT_EQ(m_hud, "hidden ");
  Run(0.2);
  EXPECT_EQ(m_hud, "hidden shown ");
  EXPECT_EQ(OpenSplit(), Split::OpenFromRight);
  Run(0.6);
  EXPECT_FALSE(second || m_player.IsPlaying());
  EXPECT_EQ(OpenSplit(), Split::None);
  EXPECT_NEAR(MiddleOfTheMatch(), 0.5f, 1e-4f);
}

TEST_F(CutscenesTest, StoppingACutsceneAffectsNoOther) {
  const Ref<Cutscene> first = m_player.PlayCutscene(Cutscenes::GoalBlue1, false);
  const Ref<Cutscene> queued = m_player.PlayCutscene(Cutscenes::GoalBlue1, false);
  Run(1);
  const Ref<Cutscene> urgent = m_player.PlayCutscene(Cutscenes::Overview, true);
  Run(0.1);
  EXPECT_FALSE(first || queued->IsActive());
  EXPECT_FALSE(urgent->CameraRoot().m_cameraCutscene->m_target);
  m_player.AbortCurrentCutscene();
  Run(0.1);
  EXPECT_EQ(m_player.CurrentCutscene(), queued);

  m_player.StopCurrentCutscene();
  EXPECT_EQ(m_hud, "hidden shown hidden shown ");
  EXPECT_EQ(OpenSplit(), Split::None);
}

TEST_F(CutscenesTest, TheSceneCanBeUnloadedDuringACutscene) {
  m_player.PlayCutscene(Cutscenes::Overview, false);
  m_player.PlayCutscene(Cutscenes::GoalBlue1, false);
  Run(1);
  const LogCapture log;
  DestroyNow(m_stage);
  EXPECT_EQ(log.Lines(), "");
  EXPECT_EQ(m_hud, "");
}

TEST_F(CutscenesTest, AMissingCutsceneIsReported) {
  const LogCapture log;
  EXPECT_FALSE(m_player.PlayCutscene(Cutscenes::VictoryRed, true));
  EXPECT_EQ(m_player.GetDuration(Cutscenes::VictoryRed), 0);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("Missing cutscene VictoryRed"));
}

TEST_F(CutscenesTest, ATimelineSwitchesTheObjectsThatListenToItsEvents) {
  const Node& fountain = *m_stage.Child("Fountain");
  EventsContainer::Gameplay::FireCinematicEvent(CinematicEventType::ActivateEntity2);
  EXPECT_FALSE(fountain.IsActive());
  m_player.PlayCutscene(Cutscenes::Overview, false);
  Run(2.1);
  EXPECT_TRUE(fountain.IsActive());
  Run(3.5);
  EXPECT_FALSE(fountain.IsActive());
}

}  // namespace
