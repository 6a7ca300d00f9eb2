#include "base/core/ZanterBehaviourManager.h"
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// Records the calls that it receives. Tests can run code in its start or update.
class Mover : public ZanterBehaviour {
public:
  Mover(std::string name, std::string* trace, int priority, bool start = false, bool pauseable = false)
      : m_name(std::move(name)), m_trace(trace), m_priority(priority), m_start(start), m_pauseable(pauseable) {}
  std::function<void()> m_onStart, m_onUpdate;

private:
  bool IsPauseable() const override { return m_pauseable; }
  void OnAwake(ZanterBehaviourRegister& rbr) override {
    rbr.Set(this, m_start, m_priority, -1, m_priority);
    if (m_name == "sleeper") GetNode().SetActive(false);
    if (m_name == "ghost") DestroyNow(GetNode());
  }
  void OnDestroying() override {}
  void OnStart() override { Record(".start", m_onStart); }
  void OnUpdate(float) override { Record("", m_onUpdate); }
  void OnPause() override { Record(".pause", {}); }
  void OnUnpause() override { Record(".unpause", {}); }
  void Record(const char* what, std::function<void()> act) {
    *m_trace += m_name + what + " ";
    if (act) act();
  }

  std::string m_name;
  std::string* m_trace;
  int m_priority;
  bool m_start, m_pauseable;
};

struct UpdateLoopTest : testing::Test {
  std::string m_trace;
  SteppedClock m_clock;
  World m_world{m_clock};
  ZanterBehaviourManager m_manager;

  void SetUp() override { m_manager.Initialize(); }
  void TearDown() override { m_manager.Teardown(); }
  Ref<Mover> Make(std::string name, int priority = 1000, bool start = false, bool pauseable = false) {
    return m_world.Create(name)->Add<Mover>(name, &m_trace, priority, start, pauseable);
  }
  std::string Update() {
    m_manager.OnUpdate(0.1f);
    return std::exchange(m_trace, {});
  }
};

TEST_F(UpdateLoopTest, RunsByPriorityThenRegistration) {
  const Ref<Mover> a = Make("a");
  Make("b", 1);
  Make("c");
  Make("none", -1);
  Make("first", 0);
  EXPECT_EQ(Update(), "first b a c ");
  a->SetEnabled(false);
  EXPECT_EQ(Update(), "first b c ");
  a->SetEnabled(true);
  EXPECT_EQ(Update(), "first b c a ");
}

TEST_F(UpdateLoopTest, ChangesDuringAPassApplyToTheNext) {
  const Ref<Mover> a = Make("a"), b = Make("b", 1000, true);
  Ref<Mover> made;
  a->m_onUpdate = [&] {
    made = Make("new", 1, true);
    b->SetEnabled(false);
    b->SetEnabled(true);
    const Ref<Mover> never = Make("never");
    never->SetEnabled(false);
    a->m_onUpdate = {};
  };
  EXPECT_EQ(Update(), "b.start a b ");
  EXPECT_EQ(Update(), "new.start new a b ");
  // Disabled during an update, and enabled again after it.
  a->m_onUpdate = [&] { a->SetEnabled(false); };
  EXPECT_EQ(Update(), "new a b ");
  a->m_onUpdate = {};
  a->SetEnabled(true);
  EXPECT_EQ(Update(), "new b a ");
}

TEST_F(UpdateLoopTest, LastRequestWins) {
  const Ref<Mover> a = Make("a"), doomed = Make("doomed");
  Ref<Mover> pooled;
  a->m_onUpdate = [&] {
    pooled = Make("pooled");
    pooled->SetEnabled(false);
    DestroyNow(doomed->GetNode());
  };
  EXPECT_EQ(Update(), "a ");
  a->m_onUpdate = {};
  pooled->SetEnabled(true);
  ZanterBehaviourRegister neverSet;
  m_manager.Register(neverSet);
  EXPECT_EQ(Update(), "a pooled ");
  EXPECT_EQ(m_manager.EntryCount(), 4u);  // both objects have an entry in each of two phases
}

TEST_F(UpdateLoopTest, DestroyedBehavioursAreNotCalled) {
  const Ref<Mover> a = Make("a", 1, true), b = Make("b", 2, true), c = Make("c", 3, true), d = Make("d", 4, true);
  a->m_onStart = [&] {
    DestroyNow(b->GetNode());
    c->SetEnabled(false);
  };
  EXPECT_EQ(Update(), "a.start d.start a d ");
  c->SetEnabled(true);
  a->m_onUpdate = [&] { DestroyNow(d->GetNode()); };
  EXPECT_EQ(Update(), "c.start a c ");
  m_world.Frame();
  m_world.Frame();
  a->m_onUpdate = {};
  EXPECT_EQ(Update(), "a c ");
}

TEST_F(UpdateLoopTest, BehavioursDisabledInAwakeAreNotCalled) {
  const Ref<Node> node = m_world.Create("sleeper");
  node->Add<Mover>("sleeper", &m_trace, 1, true);
  m_world.Create("ghost")->Add<Mover>("ghost", &m_trace, 1, true);
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(m_manager.EntryCount(), 0u);
  node->SetActive(true);
  EXPECT_EQ(Update(), "sleeper.start sleeper ");
}

TEST_F(UpdateLoopTest, StartRunsBeforeAllOtherCalls) {
  const Ref<Mover> a = Make("a", 1, true);
  a->m_onStart = [&] { Make("late", 1000, true); };
  EXPECT_EQ(Update(), "a.start a ");
  m_manager.OnLateUpdate(0.1f);
  EXPECT_EQ(Update(), "late.start a late ");
}

TEST_F(UpdateLoopTest, ExceptionEndsThePassButKeepsPendingStarts) {
  const Ref<Mover> a = Make("a", 1, true), b = Make("b", 2, true);
  Make("c", 3, true);
  const auto fail = [] { throw std::runtime_error("expected by this test"); };
  a->m_onStart = fail;
  EXPECT_THROW(Update(), std::runtime_error);
  EXPECT_EQ(std::exchange(m_trace, {}), "a.start b.start c.start ");
  b->m_onUpdate = fail;
  EXPECT_THROW(Update(), std::runtime_error);
  EXPECT_EQ(std::exchange(m_trace, {}), "a b ");
  b->m_onUpdate = {};
  EXPECT_EQ(Update(), "a b c ");
}

TEST_F(UpdateLoopTest, PauseSkipsOnlyPauseableBehaviours) {
  Make("a", 1000, false, true);
  Make("b");
  Make("first", 1, true, true);
  m_manager.Pause();
  m_manager.Pause();
  EXPECT_EQ(std::exchange(m_trace, {}), "first.pause a.pause ");
  EXPECT_EQ(Update(), "first.start b ");
  m_manager.Unpause();
  m_manager.Unpause();
  EXPECT_EQ(Update(), "first.unpause a.unpause first a b ");
}

TEST_F(UpdateLoopTest, BehavioursWaitForAManager) {
  m_manager.Teardown();
  const Ref<Mover> a = Make("a");
  m_manager.Initialize();
  EXPECT_EQ(Update(), "");
  a->SetEnabled(false);
  a->SetEnabled(true);
  EXPECT_EQ(Update(), "a ");
}

TEST_F(UpdateLoopTest, WrapperUpdatesItsManager) {
  m_manager.Teardown();
  const Ref<Node> wrapper = m_world.Create("Wrapper");
  wrapper->Add<ZanterBehaviourManagerWrapper>();
  const Ref<Mover> a = Make("a");
  Make("b");
  m_world.Frame();
  EXPECT_EQ(std::exchange(m_trace, {}), "a b ");
  a->m_onUpdate = [&] { DestroyNow(wrapper); };  // destroys the wrapper during the update that it runs
  m_world.Frame();
  EXPECT_EQ(std::exchange(m_trace, {}), "a ");
  EXPECT_EQ(ZanterBehaviourManager::s_RBMInstance, nullptr);
}

}  // namespace
