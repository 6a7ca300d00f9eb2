#include "client/game/match/arena/ControlZoneView.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/events/GameplayEvents.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/shared/match/ZoneSnapshot.h"

#include <gtest/gtest.h>

using namespace Zanter;
using enum ZoneStates;

namespace {

struct ControlZoneViewTest : testing::Test, HubSubscriber {
  SteppedClock m_clock;
  World m_world{m_clock};
  ZanterBehaviourManager m_loop;
  Ref<ControlZone> m_zone;
  std::optional<bool> m_isFaded;  // nullopt if the zone doesn't blink
  HubSubscriptions m_hub;

  void SetUp() override {
    m_loop.Initialize();
    const Ref<Node> node = m_world.Create("Zone_A");
    m_zone = node->Add<ControlZone>();
    node->Add<ControlZoneView>();
    m_hub.Add<&ControlZoneViewTest::OnBlink>(EventsContainer::Gameplay::ZoneBlinkColor, this);
    m_loop.OnUpdate(0);
  }
  void TearDown() override {
    DestroyNow(m_zone->GetNode());
    m_loop.Teardown();
  }
  void OnBlink(ControlZone* zone, bool isFaded) {
    EXPECT_EQ(zone, m_zone.Get());
    m_isFaded = isFaded;
  }
};

TEST_F(ControlZoneViewTest, BlinksWhileItChangesHands) {
  const auto isFadedAfter = [&](ZoneStates state, int frames) {
    ControlZoneMessageData received = m_zone->NetworkedProperties();
    received.m_CurrentState = state;
    received.m_TeamOwner = 0;
    received.m_CapturingTeam = 1;
    TellZone(*m_zone, received);
    for (int i = 0; i < frames; ++i) {
      m_clock.Advance(0.05);
      m_world.Frame();
    }
    m_isFaded.reset();
    m_loop.OnUpdate(0);
    return m_isFaded;
  };
  EXPECT_EQ(isFadedAfter(Contested, 20), false);     // 1.0 s: 0.2 s of a period of 0.8 s
  EXPECT_EQ(isFadedAfter(Contested, 10), true);      // 1.5 s: 0.7 s of a period of 0.8 s
  EXPECT_EQ(isFadedAfter(CapturePaused, 0), false);  // 0.3 s of a period of 1.2 s
  EXPECT_EQ(isFadedAfter(Captured, 0), std::nullopt);
}

}  // namespace
