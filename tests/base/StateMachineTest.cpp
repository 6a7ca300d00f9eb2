#include "base/core/StateMachine.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

std::string s_trace;

struct FlowBase : StateMachineOwner {
  StateMachine m_machine{this};  // created by the base class, used by the states of the derived class
};

struct Flow : FlowBase {
  struct Idle : State<Flow> {
    using State::State;
    Transition Update() override { return std::exchange(Owner()->m_next, {}); }
    void Enter() override { s_trace += "idle+ "; }
    void Exit() override { s_trace += "idle- "; }
  };
  struct Match : State<Flow, int, std::string> {
    using State::State;
    void Enter(int number, std::string arena) override { s_trace += "match+" + std::to_string(number) + arena + " "; }
    void Exit() override { s_trace += "match- "; }
  };

  Flow() {
    m_machine.Register(m_idle, {});
    m_machine.Register(m_match, {&m_idle});
    m_machine.Register(m_wait, {&m_idle, &m_wait});
    m_wait.OnEnter = [](bool soon) { s_trace += soon ? "wait+soon " : "wait+ "; };
    m_machine.AppliedTransitionCallback = [](State<>* from, State<>* to) {
      s_trace += from->Name() + ">" + to->Name() + " ";
    };
  }
  std::string Update(Transition next = {}) {
    m_next = next;
    m_machine.Update();
    return std::exchange(s_trace, {});
  }

  Idle m_idle;
  Match m_match{"M"};
  CallbackState<bool> m_wait{"Wait"};
  Transition m_next;
};

TEST(StateMachineTest, IgnoresUnregisteredTransitions) {
  Flow flow;
  EXPECT_EQ(flow.Update(flow.m_match.TransitionTo(1, "")), "");  // the state machine hasn't started yet
  flow.m_machine.ExplicitTransition(flow.m_idle.TransitionTo());
  EXPECT_EQ(flow.Update(), "idle+ ");
  EXPECT_EQ(flow.Update(flow.m_match.TransitionTo(7, "Yard")), "idle- match+7Yard Idle>M ");
  EXPECT_TRUE(flow.m_match.Activated() && !flow.m_idle.Activated());

  // A transition that is refused also forgets its argument.
  flow.m_machine.ExplicitTransition(flow.m_wait.TransitionTo(true));
  flow.m_machine.ExplicitTransition(flow.m_idle.TransitionTo());
  flow.m_machine.ExplicitTransition({&flow.m_wait});
  EXPECT_EQ(std::exchange(s_trace, {}), "match- idle+ M>Idle idle- wait+ Idle>Wait ");

  flow.m_machine.ExplicitTransition(flow.m_wait.TransitionTo(true));
  EXPECT_EQ(std::exchange(s_trace, {}), "wait+soon Wait>Wait ");
  flow.m_machine.Shutdown();
  EXPECT_FALSE(flow.m_machine.Current() || flow.m_machine.Previous() || flow.m_machine.IsIn(flow.m_wait));
}

TEST(StateMachineTest, WorksAfterAnException) {
  Flow flow;
  flow.m_machine.Init(flow.m_wait.TransitionTo(false));
  flow.m_wait.OnUpdate = []() -> Transition { throw std::runtime_error("expected by this test"); };
  EXPECT_THROW(flow.m_machine.Update(), std::runtime_error);
  EXPECT_FALSE(flow.m_machine.Processing());
  flow.m_wait.OnUpdate = {};
  flow.m_machine.Update();
  EXPECT_TRUE(flow.m_machine.IsIn(flow.m_wait));
  s_trace.clear();
}

}  // namespace
