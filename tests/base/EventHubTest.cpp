#include "base/core/Singleton.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/events/TwitchEvents.h"
#include "base/events/UIEvents.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct Hud : HubSubscriber {
  std::string* m_trace;
  char m_name;
  std::function<void()> m_act;
  void OnScored(int team) {
    *m_trace += m_name + std::to_string(team) + " ";
    if (m_act) m_act();
  }
};
struct Sign : Component {
  int m_team = -1;
  void OnScored(int team) { m_team = team; }
};

struct EventHubTest : testing::Test {
  std::string m_trace;
  HubEvent<int> m_scored;
  Hud a{{}, &m_trace, 'a', {}}, b{{}, &m_trace, 'b', {}}, c{{}, &m_trace, 'c', {}};

  void SetUp() override {
    for (Hud* hud : {&a, &b, &c}) m_scored.Subscribe<&Hud::OnScored>(hud);
  }
  void TearDown() override {
    for (Hud* hud : {&a, &b, &c}) m_scored.Unsubscribe<&Hud::OnScored>(hud);
  }
  std::string Fire(int team) {
    m_scored.Fire(team);
    return std::exchange(m_trace, {});
  }
};

TEST_F(EventHubTest, ChangesTakeEffectFromTheNextFire) {
  a.m_act = [&] {
    m_scored.Unsubscribe<&Hud::OnScored>(&c);
    m_scored.Subscribe<&Hud::OnScored>(&b);
    a.m_act = {};
  };
  EXPECT_EQ(Fire(1), "a1 b1 c1 ");
  EXPECT_EQ(Fire(2), "a2 b2 b2 ");
  m_scored.Unsubscribe<&Hud::OnScored>(&b);
  m_scored.Unsubscribe<&Hud::OnScored>(&c);
  EXPECT_EQ(Fire(3), "a3 b3 ");
}

TEST_F(EventHubTest, ExceptionReachesTheCallerOfFire) {
  b.m_act = [] { throw std::runtime_error("expected by this test"); };
  EXPECT_THROW(m_scored.Fire(1), std::runtime_error);
  b.m_act = {};
  EXPECT_EQ(Fire(2), "a1 b1 a2 b2 c2 ");
}

TEST_F(EventHubTest, DestroyedObjectsAreSkipped) {
  SteppedClock clock;
  World world(clock);
  const Ref<Sign> sign = world.Create("Sign")->Add<Sign>();
  m_scored.Subscribe<&Sign::OnScored>(sign.Get());
  Fire(4);
  EXPECT_EQ(sign->m_team, 4);
  DestroyNow(sign->GetNode());
  EXPECT_EQ(Fire(5), "a5 b5 c5 ");
}

TEST_F(EventHubTest, KillEventPassesPointsInOrder) {
  using Gameplay = EventsContainer::Gameplay;
  static std::string received;
  const auto hear = [](PawnProto*, PawnProto*, Gameplay::KillEventScoring scoring) {
    received = std::to_string(scoring.Score) + std::to_string(scoring.PersonalScoreOnKill) +
               std::to_string(scoring.PersonalScoreOnDeath);
  };
  Gameplay::EventPlayerKilled.Subscribe(hear);
  Gameplay::FirePlayerKilled(nullptr, nullptr, 1, 2, 3);
  Gameplay::EventPlayerKilled.Unsubscribe(hear);
  EXPECT_EQ(received, "123");
}

#ifndef NDEBUG
TEST_F(EventHubTest, ListenersThatDidNotUnsubscribeAreDetected) {
  const auto forget = [this] {
    Hud forgetful{{}, &m_trace, 'd', {}};
    m_scored.Subscribe<&Hud::OnScored>(&forgetful);
  };
  EXPECT_DEATH(forget(), "without unsubscribing");
}
#endif

class Root : public Zanter::Singleton<Root> {
public:
  int m_awoken = 0;

private:
  void OnAwake() override { ++m_awoken; }
};

TEST(SingletonTest, SecondInstanceDestroysItself) {
  SteppedClock clock;
  World world(clock);
  const Ref<Root> first = world.Create("First")->Add<Root>(), second = world.Create("Second")->Add<Root>();
  EXPECT_EQ(Root::Instance, first);
  EXPECT_EQ(second->m_awoken, 0);
  world.Frame();
  EXPECT_FALSE(second);
  DestroyNow(first->GetNode());
  EXPECT_FALSE(Root::IsInstantiated());
  world.Create("Third")->Add<Root>();
  EXPECT_EQ(Root::Instance->m_awoken, 1);
}

}  // namespace
