#include "client/game/match/replay/ReplayManager.h"

#include "base/events/GameplayEvents.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/text/Format.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/GameContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

class ReplayManagerTest : public testing::Test, public HubSubscriber {
protected:
  using Hub = EventsContainer::Gameplay;
  ReplayManagerTest() {
    Hub::StartReplay.Subscribe<&ReplayManagerTest::OnStart>(this);
    Hub::StopReplay.Subscribe<&ReplayManagerTest::OnStop>(this);
    m_replays.Initialize(*m_match, m_configs);
    m_replays.SetLastReplayState(1000);
  }
  ~ReplayManagerTest() override {
    m_replays.TearDown();
    EXPECT_EQ(m_time.Scale(), 1);
    EXPECT_EQ(m_time.Step(), s_step);
    Hub::StopReplay.Unsubscribe<&ReplayManagerTest::OnStop>(this);
    Hub::StartReplay.Unsubscribe<&ReplayManagerTest::OnStart>(this);
  }
  void OnStart(ReplayType type, PlayerBHV*) { m_events += Format("start {0} ", int(type)); }
  void OnStop() { m_events += "stop "; }
  std::string TakeEvents() { return std::exchange(m_events, {}); }
  void Skip(int states) { m_replays.OnUpdate(float(states) * s_step + 0.001f); }

  static constexpr float s_step = 1.0f / 60;
  SteppedClock m_clock;
  World m_world{m_clock};
  Engine::Time& m_time = m_world.GetTime();
  const Ref<Node> m_match = m_world.Create("Match");
  GlobalConfigsAsset m_configs;
  ReplayManager m_replays;
  std::string m_events;
};

TEST_F(ReplayManagerTest, SpeedsGoFromAStandstillTo32Times) {
  const struct {
    int m_steps;
    float m_speed;
  } cases[] = {{0, 1}, {3, 8}, {12, 32}, {-5, 1}, {-5, 1.0f / 32}, {-3, 0}, {1, 1.0f / 32}};
  for (const auto& test : cases) {
    for (int i = 0; i < std::abs(test.m_steps); ++i) m_replays.UpdateReplaySpeed(test.m_steps > 0);
    EXPECT_EQ(m_time.Scale(), test.m_speed);
    EXPECT_EQ(m_time.Step(), s_step * test.m_speed);
  }
  m_replays.PauseReplay(true);
  EXPECT_EQ(m_time.Scale(), 0);
  m_replays.TogglePause();
  EXPECT_EQ(m_time.Scale(), 1.0f / 32);
}

TEST_F(ReplayManagerTest, TheReplayMovesWithTimeAndPausesAtItsEnd) {
  m_replays.StartReplay(ReplayType::FileReplay);
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(m_replays.IsFirstUpdateSinceReplayStart(), i == 0);
    m_replays.OnUpdate(2.5f * s_step);
  }
  EXPECT_EQ(m_replays.CurrentStateIndex(), 5);
  Skip(495);
  m_replays.PauseReplay(true);
  Skip(10);
  m_replays.RewindReplay(2.5f);
  EXPECT_FALSE(m_replays.IsReplayInPause());
  EXPECT_EQ(m_replays.CurrentStateIndex(), 350);
  m_replays.RewindReplay();
  EXPECT_EQ(m_replays.CurrentStateIndex(), 50);
  m_replays.RewindReplay();
  m_replays.FastForwardReplay();
  EXPECT_EQ(m_replays.CurrentStateIndex(), 1);
  Skip(2000);
  EXPECT_EQ(m_replays.CurrentStateIndex(), 1000);
  EXPECT_TRUE(m_replays.IsReplayInPause());
  EXPECT_EQ(m_time.Scale(), 0);
  EXPECT_EQ(TakeEvents(), "start 3 ");
}

TEST_F(ReplayManagerTest, ItCanShowTheLastSeconds) {
  m_replays.StartReplay(ReplayType::BallPossession, 2.5f);
  EXPECT_EQ(m_replays.CurrentStateIndex(), 850);
  m_replays.StartReplay(ReplayType::Normal, 60);
  EXPECT_EQ(m_replays.CurrentStateIndex(), 0);
}

/// The match continues during the replay, at its previous speed.
TEST_F(ReplayManagerTest, AMatchReplayNeverPauses) {
  for (int i = 0; i < 3; ++i) m_replays.UpdateReplaySpeed(true);
  m_replays.StartReplay(ReplayType::Celebration);
  EXPECT_TRUE(m_replays.IsInMatchReplay());
  EXPECT_EQ(m_replays.ReplaySpeed(), 1);
  Skip(2000);
  EXPECT_EQ(m_time.Scale(), 8);
  m_replays.OnReplayKeyPressed();
  EXPECT_EQ(TakeEvents(), "start 4 ");
  m_replays.StopReplay();
  m_replays.OnReplayKeyPressed();
  EXPECT_TRUE(m_replays.IsInReplay());
  m_replays.OnReplayKeyPressed();
  EXPECT_EQ(TakeEvents(), "stop start 1 stop ");
  EXPECT_FALSE(m_replays.IsInReplay());
}

TEST_F(ReplayManagerTest, TheBestLapIsRacedAgainst) {
  auto lap = [this, now = 0.0](double duration) mutable {
    m_time.Advance(now);  // frames count as at most 0.25 s
    for (double left = duration; left > 0; left -= 0.25) m_time.Advance(now += 0.25);
    Hub::FireTimeAttackPlayerNewLap(float(duration));
    return TakeEvents();
  };
  EXPECT_EQ(lap(1), "");
  EXPECT_EQ(lap(5), "start 2 ");
  EXPECT_EQ(m_replays.CurrentStateIndex(), 700);
  EXPECT_FALSE(m_replays.IsInReplay());
  EXPECT_EQ(lap(4), "stop start 2 ");
  EXPECT_EQ(lap(4.5), "");
  EXPECT_EQ(m_replays.ReplayType(), ReplayType::TimeAttack);
}

TEST_F(ReplayManagerTest, AnimationsRestartAfterAJump) {
  ContentCopy files;
  files.Write("Graph.json", R"({ "type": "AnimationGraph", "parameters": [ { "name": "speed", "value": 2 },
      { "name": "isGrounded", "kind": "Bool" }, { "name": "Reset", "kind": "Trigger" } ] })");
  GameContent content(files.Folder());
  const Ref<Animator> animator = m_match->Add<Animator>();
  animator->SetGraph(content.Load<AnimationGraph>("Graph"));
  animator->Set("speed", 7);
  ReplayManager::ResetAnimController(*animator, true);
  for (const auto& [name, value] : {std::pair("speed", 2.0f), {"isGrounded", 1}, {"Reset", 1}}) {
    EXPECT_EQ(animator->Get(name), value) << name;
  }
}

}  // namespace
