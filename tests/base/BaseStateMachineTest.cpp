#include "base/core/BaseStateMachine.h"

#include "tests/common/ErrorStreamCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Tessaryn::Core;

namespace BaseStateMachineTests {

struct Force {
  std::string m_trace;
};
struct Strength : BaseStateParams {
  int m_value = 7;
  void CopyTo(BaseStateParams& dest) const override { static_cast<Strength&>(dest) = *this; }
};

class Machine : public BaseStateMachine<Force, Machine> {
public:
  struct Active : IBaseState {
    void OnEnter(const BaseStateParams* params) override {
      m_Owner->m_trace +=
          Name() + "+" + std::to_string(params ? static_cast<const Strength*>(params)->m_value : 0) + " ";
    }
    void OnFixedUpdate(float) override {}
    void OnUpdate(float) override {
      m_Owner->m_trace += Name() + "~ ";
      if (GetStateID() == 2) m_ParentStateMachine->SetState(0);
    }
    void OnExit() override { m_Owner->m_trace += std::to_string(m_ParentStateMachine->GetCurrentStateID()) + "- "; }
    std::string Name() const { return std::to_string(GetStateID()); }
  };
  struct Idle : Active {};

  void RegisterStates() override {
    RegisterState(0, std::make_unique<Idle>(), this);
    RegisterState(1, std::make_unique<Active>(), this);
    RegisterState(2, std::make_unique<Active>(), this);
  }
  void UnRegisterStates() override {
    for (int id = 0; id < 3; ++id) UnRegisterState(id);
  }
};

TEST(BaseStateMachineTest, ChangesState) {
  Force force;
  const auto trace = [&] { return std::exchange(force.m_trace, {}); };
  const auto note = [&](std::string what) {
    return Bind(&force, [&force, what](int id) { force.m_trace += what + std::to_string(id) + " "; });
  };
  Machine machine;
  machine.Init(&force, 2);
  EXPECT_EQ(machine.GetCurrentStateID(), -1);
  machine.RegisterOnBSMEnterCallback(2, note("enter"));
  machine.RegisterOnBSMEnteredCallback(2, note("entered"));
  machine.RegisterOnBSMExitCallback(2, note("exit"));

  const Strength strength;
  machine.Reactivate(&strength);
  EXPECT_EQ(trace(), "enter0 2+7 entered0 ");
  machine.SetState(2);
  EXPECT_EQ(trace(), "");
  machine.Update(0.1f);
  EXPECT_EQ(trace(), "2~ exit0 2- 0+0 ");

  std::vector<std::string> names;
  machine.GetAllStateName(names);
  EXPECT_THAT(names,
              testing::ElementsAre("1|BaseStateMachineTests::Machine::Idle", "0|BaseStateMachineTests::Machine::Active",
                                   "0|BaseStateMachineTests::Machine::Active"));

  machine.SetState(2);
  trace();
  machine.Deactivate();
  machine.Deactivate();
  EXPECT_EQ(trace(), "2- exit-1 ");
  machine.SetState(1);
  machine.UnRegisterState(1);
  EXPECT_EQ(trace(), "1+0 1- ");
  EXPECT_EQ(machine.GetCurrentStateID(), -1);
  machine.TearDown();
}

TEST(BaseStateMachineTest, UnknownIdsLogErrors) {
  ErrorStreamCapture errors;
  {
    Force force;
    Machine machine;
    machine.Init(&force);
    machine.SetState(1);
    machine.SetState(5);
    EXPECT_EQ(machine.GetCurrentStateID(), 1);
    machine.RegisterState(1, std::make_unique<Machine::Idle>(), &machine);
    machine.RegisterOnBSMExitCallback(9, {});
  }
  const std::string log = errors.Take();
  for (const char* line :
       {"SetState :: stateid: 5 doesnt exist.", "RegisterState :: stateid: 1 already exist.",
        "RegisterOnBSMExitCallback :: stateid: 9 doesn't exist.", "StateMachine was not cleared correctly.Machine"}) {
    EXPECT_THAT(log, testing::HasSubstr(line));
  }
}

}  // namespace BaseStateMachineTests
