#include "engine/world/Routine.h"

#include "engine/log/LogListener.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// Records when its routines continue, and when their local variables are destroyed.
class Worker : public Component {
public:
  struct Local {
    std::string* m_log;
    ~Local() { *m_log += '~'; }
  };

  Routine Wait(Engine::Wait wait) {
    const Local local{&m_log};
    co_await wait;
    m_log += std::to_string(GetWorld().GetTime().Frame());
  }
  Routine Count(int to) {
    for (int i = 1; i <= to; ++i) {
      m_log += std::to_string(i);
      co_await NextFrame();
    }
  }
  Routine Both() {
    const Local local{&m_log};
    auto count = Count(2);
    co_await count;
    m_log += '!';
    auto nothing = Count(0);
    co_await nothing;
    m_log += '?';
  }
  Routine Fails(bool atOnce) {
    if (!atOnce) co_await NextFrame();
    throw std::runtime_error("expected by this test");
  }
  Routine Catches(bool atOnce) {
    auto fails = Fails(atOnce);
    try {
      co_await fails;
    } catch (const std::runtime_error&) { m_log += "caught"; }
  }
  Routine StopsItself() {
    const Local local{&m_log};
    co_await NextFrame();
    m_running.Stop();
    m_log += 's';
    auto count = Count(1);
    co_await count;
    m_log += "never";
  }
  Routine DisablesItself(bool atOnce) {
    SetEnabled(false);
    if (!atOnce) co_await NextFrame();
  }
  Routine AwaitsDisabling(bool atOnce) {
    const Local local{&m_log};
    auto disables = DisablesItself(atOnce);
    co_await disables;
    m_log += "never";
  }
  Routine AwaitsRunning() {
    const Local local{&m_log};
    co_await m_running;
    m_log += "never";
  }
  Routine EndsItsNode() {
    const Local local{&m_log};
    co_await NextFrame();
    DestroyNow(GetNode());
    *m_trace += 'x';
    co_await NextFrame();
    *m_trace += "never";
  }
  Routine Asks(std::string question) {
    auto work = Background([question] { return question + " 42"; });
    const std::string result = co_await work;
    m_log += result;
    auto broken = Background([]() -> int { throw std::runtime_error("expected by this test"); });
    try {
      const int none = co_await broken;
      m_log += std::to_string(none);
    } catch (const std::runtime_error&) { m_log += " caught"; }
  }

  Routine WaitsForAThread() {
    auto work = Background([] { return 'r'; });
    const char result = co_await work;
    *m_trace += result;
  }

  std::string m_log, *m_trace = nullptr;
  RoutineHandle m_running;
};

struct RoutineTest : testing::Test {
  SteppedClock m_clock;
  World m_world{m_clock};
  std::string m_trace;
  Ref<Worker> m_worker = m_world.Create("Worker")->Add<Worker>();

  void SetUp() override {
    m_worker->m_trace = &m_trace;
    Frames(1);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      m_clock.Advance(0.1);
      m_world.Frame();
    }
  }
  std::string Log() { return std::exchange(m_worker->m_log, {}); }
};

TEST_F(RoutineTest, WaitsEndInTheExpectedFrame) {
  const struct {
    Wait wait;
    float scale;
    const char* log;  // started after frame 1, with 10 frames per second
  } cases[] = {
      {NextFrame(), 1, "2~"}, {EndOfFrame(), 1, "2~"},     {Seconds(0), 1, "2~"},        {Seconds(0.25), 1, "4~"},
      {Seconds(0.25), 0, ""}, {Seconds(0.25), 0.5f, "6~"}, {RealSeconds(0.25), 0, "4~"}, {RealSeconds(-1), 0, "2~"},
  };
  for (const auto& [wait, scale, log] : cases) {
    World world(m_clock);
    const Ref<Worker> worker = world.Create("Worker")->Add<Worker>();
    world.Frame();
    world.GetTime().SetScale(scale);
    worker->Run(worker->Wait(wait));
    for (int i = 0; i < 8; ++i) {
      m_clock.Advance(0.1);
      world.Frame();
    }
    EXPECT_EQ(worker->m_log, log) << wait.m_kind << " " << wait.m_seconds << " at scale " << scale;
  }
}

TEST_F(RoutineTest, AwaitsAnotherRoutine) {
  RoutineHandle running = m_worker->Run(m_worker->Both());
  Frames(1);
  EXPECT_TRUE(running);
  Frames(1);
  EXPECT_EQ(Log(), "12!?~");
  EXPECT_FALSE(running);
  int logged = 0;
  const LogListener count = Bind(&logged, [&](const LogEntry&) { ++logged; });
  AddLogListener(count);
  for (const bool atOnce : {true, false}) {
    m_worker->Run(m_worker->Catches(atOnce));
    Frames(2);
    EXPECT_EQ(Log(), "caught");
  }
  RemoveLogListener(count);
  EXPECT_EQ(logged, 0);
  EXPECT_EQ(m_world.CountRoutines(), 0u);
}

TEST_F(RoutineTest, StopDestroysLocals) {
  m_worker->m_running = m_worker->Run(m_worker->Both());
  m_worker->m_running.Stop();
  EXPECT_EQ(Log(), "1~");
  m_worker->m_running = m_worker->Run(m_worker->StopsItself());
  Frames(3);
  EXPECT_EQ(Log(), "s~");
  m_worker->Run(m_worker->Wait(Seconds(9)));
  m_worker->SetEnabled(false);
  EXPECT_EQ(Log(), "~");
  EXPECT_FALSE(m_worker->Run(m_worker->Count(1)));
  EXPECT_EQ(Log(), "");
  EXPECT_EQ(m_world.CountRoutines(), 0u);
}

TEST_F(RoutineTest, DisablingAComponentStopsRoutinesThatAwaitOthers) {
  for (const bool atOnce : {true, false}) {
    m_worker->Run(m_worker->AwaitsDisabling(atOnce));
    EXPECT_EQ(Log(), "~");
    m_worker->SetEnabled(true);
  }
  m_worker->m_running = m_worker->Run(m_worker->Wait(Seconds(9)));
  m_worker->Run(m_worker->AwaitsRunning());
  m_worker->SetEnabled(false);
  EXPECT_EQ(Log(), "~~");
  EXPECT_EQ(m_world.CountRoutines(), 0u);
}

TEST_F(RoutineTest, DestroyingAnObjectStopsItsRoutines) {
  m_worker->Run(m_worker->Wait(Seconds(9)));
  m_world.Run(m_worker->Wait(Seconds(9)));  // belongs to the worker, although the world runs it
  m_worker->Run(m_worker->EndsItsNode());
  Frames(2);
  EXPECT_EQ(m_trace, "x");
  EXPECT_EQ(m_world.CountRoutines(), 0u);

  m_worker = m_world.Create("Another")->Add<Worker>();
  m_worker->m_trace = &m_trace;
  m_world.Run(m_worker->WaitsForAThread());
  DestroyNow(m_worker->GetNode());
  Frames(1);
  EXPECT_EQ(m_trace, "x");
}

TEST_F(RoutineTest, ThreadsRunBackgroundWork) {
  m_worker->Run(m_worker->Asks("result"));
  Frames(2);  // with a stepped clock, each result arrives in the next frame
  EXPECT_EQ(Log(), "result 42 caught");
  m_worker->Run(m_worker->Asks("too late"));
  m_worker->SetEnabled(false);
  Frames(2);
  EXPECT_EQ(Log(), "");
}

TEST_F(RoutineTest, AfterAndEvery) {
  int once = 0, often = 0;
  m_worker->After(0.15, Bind(&once, [&] { ++once; }));
  RoutineHandle every = m_worker->Every(0.2, Bind(&often, [&] { ++often; }));
  Frames(6);
  EXPECT_EQ(std::pair(once, often), std::pair(1, 3));
  every.Stop();
  Frames(6);
  EXPECT_EQ(often, 3);
}

TEST(TimeTest, StepsFollowTheScaledTime) {
  const struct {
    double frame;
    float scale;
    int steps;
  } cases[] = {{0, 1, 0},  {0.001, 1, 0}, {1 / 60.0, 1, 1}, {1 / 60.0, 3, 3}, {0.1, 1, 6},
               {5, 1, 15}, {5, 3, 45},    {5, 0, 0},        {0.1, -1, 0}};
  for (const auto& [frame, scale, steps] : cases) {
    Time time;
    time.Advance(100);
    EXPECT_EQ(time.Delta(), 0);
    time.SetScale(scale);
    time.Advance(100 + frame);
    EXPECT_EQ(time.StepsDue(), steps) << frame << " at " << scale;
  }
}

}  // namespace
