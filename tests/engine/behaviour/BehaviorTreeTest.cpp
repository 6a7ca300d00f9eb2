#include "engine/behaviour/CommonTasks.h"
#include "engine/behaviour/Shared.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

/// Runs for a number of ticks, and adds "a(" and ")a" to the tree's variable "trace" when it starts and ends.
struct Traced : ActionTask {
  Traced(char name, int ticks, TaskStatus result) : m_name(name), m_ticks(ticks), m_result(result) {}
  void OnStart() override {
    m_left = m_ticks;
    m_trace.In(*this) += {m_name, '('};
  }
  TaskStatus OnUpdate() override { return m_left-- > 0 ? TaskStatus::Running : m_result; }
  void OnEnd() override { m_trace.In(*this) += {')', m_name}; }
  void OnAwake() override { m_trace.m_Name = "trace"; }

  char m_name;
  int m_ticks, m_left = 0;
  TaskStatus m_result;
  Shared<std::string> m_trace;
};

template <class T> std::unique_ptr<T> Parent(std::initializer_list<Traced> children) {
  auto parent = std::make_unique<T>();
  for (const Traced& child : children) parent->AddChild(std::make_unique<Traced>(child));
  return parent;
}

/// Returns the trace of a tree, with a bar after each tick.
std::string Trace(std::unique_ptr<Task> root, TaskStatus expected) {
  BehaviorRunner runner;
  runner.SetRoot(std::move(root));
  while (runner.Tick(1) == TaskStatus::Running && runner.Now() < 4) runner.Variable<std::string>("trace") += '|';
  EXPECT_EQ(runner.Tick(1), expected);
  runner.Restart();
  return runner.Variable<std::string>("trace");
}

TEST(BehaviorTree, EveryStartedTaskEndsOnce) {
  using enum TaskStatus;
  EXPECT_EQ(Trace(Parent<SequenceTask>({{'a', 0, Success}, {'b', 1, Success}, {'c', 0, Success}}), Success),
            "a()ab(|)bc()c");
  EXPECT_EQ(Trace(Parent<SequenceTask>({{'a', 0, Failure}, {'b', 0, Success}}), Failure), "a()a");
  EXPECT_EQ(Trace(Parent<ParallelTask>({{'a', 0, Success}, {'b', 2, Success}}), Success), "a()ab(||)b");
  EXPECT_EQ(Trace(Parent<ParallelTask>({{'a', 9, Success}, {'b', 1, Failure}}), Failure), "a(b(|)b)a");
  auto race = Parent<ParallelTask>({{'a', 9, Success}, {'b', 1, Success}});
  race->m_SucceedsWith = ParallelTask::SuccessPolicy::Any;
  EXPECT_EQ(Trace(std::move(race), Success), "a(b(|)b)a");
  EXPECT_EQ(Trace(Parent<RepeatTask>({{'a', 1, Failure}}), Running), "a(|)a|a(|)aa()a");
}

}  // namespace
}  // namespace Engine
