#include "base/core/ZanterBehaviourManager.h"
#include "base/events/GameplayEvents.h"
#include "engine/text/Format.h"
#include "engine/type/Json.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/shared/match/ZoneSnapshot.h"

#include <gtest/gtest.h>

using namespace Zanter;
using enum ZoneStates;

namespace {

struct ControlZoneTest : testing::Test, HubSubscriber {
  std::string m_events;
  SteppedClock m_clock;
  World m_world{m_clock};
  ZanterBehaviourManager m_loop;
  Ref<ControlZone> m_zone;

  using Hub = EventsContainer::Gameplay;
  void SetUp() override {
    m_loop.Initialize();
    m_zone = m_world.Create("Zone_A")->Add<ControlZone>();
    Hub::ControlZoneChangedState.Subscribe<&ControlZoneTest::OnState>(this);
    Hub::ControlZoneChangedOwner.Subscribe<&ControlZoneTest::OnOwner>(this);
    Hub::ZoneCaptureStarted.Subscribe<&ControlZoneTest::OnCapture>(this);
    Hub::ZoneCaptured.Subscribe<&ControlZoneTest::OnCaptured>(this);
    Hub::ZoneStealingOrClearingStarted.Subscribe<&ControlZoneTest::OnStealing>(this);
    Hub::ZoneFreed.Subscribe<&ControlZoneTest::OnFreed>(this);
    Hub::ZoneNewCaptureOrLoss.Subscribe<&ControlZoneTest::OnPoints>(this);
    m_loop.OnUpdate(0);
  }
  void TearDown() override {
    Hub::ControlZoneChangedState.Unsubscribe<&ControlZoneTest::OnState>(this);
    Hub::ControlZoneChangedOwner.Unsubscribe<&ControlZoneTest::OnOwner>(this);
    Hub::ZoneCaptureStarted.Unsubscribe<&ControlZoneTest::OnCapture>(this);
    Hub::ZoneCaptured.Unsubscribe<&ControlZoneTest::OnCaptured>(this);
    Hub::ZoneStealingOrClearingStarted.Unsubscribe<&ControlZoneTest::OnStealing>(this);
    Hub::ZoneFreed.Unsubscribe<&ControlZoneTest::OnFreed>(this);
    Hub::ZoneNewCaptureOrLoss.Unsubscribe<&ControlZoneTest::OnPoints>(this);
    DestroyNow(m_zone->GetNode());
    m_loop.Teardown();
  }

  void OnState(ControlZone*, ZoneStates from, ZoneStates to) { Record("{0}-{1}", from, to); }
  void OnOwner(ControlZone*, uint8_t from, uint8_t to) { Record("owner {0}-{1}", from, to); }
  void OnCapture(ControlZone*, uint8_t team, int32_t) { Record("capture by {0}", team); }
  void OnCaptured(ControlZone*, uint8_t from, uint8_t to) { Record("captured {0}-{1}", from, to); }
  void OnStealing(ControlZone*, uint8_t team, int32_t) { Record("stealing by {0}", team); }
  void OnFreed(ControlZone*) { Record("freed"); }
  void OnPoints(ControlZone*, uint8_t team, int32_t points) { Record("{0} for {1}", points, team); }
  template <class... A> void Record(std::string_view format, const A&... arguments) {
    m_events += Format(format, arguments...) + ", ";
  }

  void Receive(ZoneStates state, int owner, int capturing, int32_t pointsOnCapture = 0) {
    ControlZoneMessageData received = m_zone->NetworkedProperties();
    received.m_CurrentState = state;
    received.m_TeamOwner = uint8_t(owner);
    received.m_CapturingTeam = uint8_t(capturing);
    received.m_TotalScoreGivenOnZoneCapture = pointsOnCapture;
    TellZone(*m_zone, received);
  }
  std::string Frame() {
    m_loop.OnUpdate(0);
    return std::exchange(m_events, {});
  }
};

TEST_F(ControlZoneTest, FiresEventsForCaptures) {
  struct Step {
    ZoneStates m_state;
    int m_owner, m_capturing;
    const char* m_events;
  };
  for (const Step& step :
       {Step{Capturing, 255, 2, "Free-Capturing, capture by 2, "}, Step{Capturing, 255, 1, "capture by 1, "},
        Step{Captured, 1, 1, "Capturing-Captured, owner 255-1, captured 255-1, "},
        Step{Stealing, 1, 2, "Captured-Stealing, stealing by 2, "}, Step{Stealing, 1, 0, "stealing by 0, "},
        Step{Captured, 0, 0, "Stealing-Captured, owner 1-0, captured 1-0, "}, Step{Captured, 0, 0, ""}}) {
    Receive(step.m_state, step.m_owner, step.m_capturing);
    EXPECT_EQ(Frame(), step.m_events);
  }
}

TEST_F(ControlZoneTest, FiresOneEventWhenItBecomesFree) {
  Receive(Captured, 1, 1);
  Frame();
  Receive(Free, 255, 255);
  EXPECT_EQ(Frame(), "Captured-Free, freed, ");
  Receive(Free, 255, 255);
  EXPECT_EQ(Frame(), "");
}

TEST_F(ControlZoneTest, AppliesOnlyTheLastStateOfAFrame) {
  Receive(Stealing, 255, 1);
  Receive(Capturing, 255, 1);
  EXPECT_EQ(Frame(), "Free-Stealing, Stealing-Capturing, capture by 1, ");
}

TEST_F(ControlZoneTest, LateJoinersGetNoEventsForEarlierCaptures) {
  ControlZoneMessageData first;
  first.m_CurrentState = StealingPaused;
  first.m_TeamOwner = 2;
  first.m_CapturingTeam = 1;
  first.m_TotalScoreGivenOnZoneCapture = 30;
  TellZone(*m_zone, first, true);
  EXPECT_EQ(Frame(), "Free-StealingPaused, 30 for 2, ");
  EXPECT_EQ(m_zone->CurrentTeamOwner(), 2);
  EXPECT_EQ(m_zone->CapturingTeam(), 1);
  Receive(Captured, 2, 2, 30);
  EXPECT_EQ(Frame(), "StealingPaused-Captured, captured 2-2, ");
  Receive(Captured, 1, 1, 40);
  EXPECT_EQ(Frame(), "10 for 1, owner 2-1, captured 2-1, ");
}

TEST_F(ControlZoneTest, FiresOneEventForPoints) {
  Receive(Free, 255, 255);
  Frame();
  Receive(Captured, 2, 2, 30);
  EXPECT_EQ(Frame(), "Free-Captured, 30 for 2, owner 255-2, captured 255-2, ");
  Receive(Captured, 2, 2, 30);
  EXPECT_EQ(Frame(), "");
}

TEST_F(ControlZoneTest, CountsTheTeammatesWhoSpeedUpACapture) {
  EXPECT_EQ(ReadJson(R"({"GroupCaptureActivated": true, "GroupCaptureAcceleratorPerTeamMate": [0.5, 0.2]})", *m_zone),
            "");
  ControlZoneMessageData received;
  received.m_NumberOfPlayers = 3;
  received.m_CurrentState = Capturing;
  TellZone(*m_zone, received);
  EXPECT_EQ(m_zone->GetZoneGroupCaptureLevel(), 2);
  received.m_CurrentState = CapturePaused;
  TellZone(*m_zone, received);
  EXPECT_EQ(m_zone->GetZoneGroupCaptureLevel(), 0);
}

}  // namespace
