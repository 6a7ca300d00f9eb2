#pragma once
#include "engine/behaviour/Task.h"

namespace Engine {

/// Runs its children in order, until one fails.
class SequenceTask : public CompositeTask {
public:
  bool CanExecute() const override { return size_t(m_index) < Children().size() && !m_hasFailed; }
  int32_t CurrentChildIndex() const override { return m_index; }
  void OnChildExecuted(TaskStatus status) override;

private:
  void OnStart() override { OnConditionalAbort(0); }
  void OnConditionalAbort(int32_t childIndex) override;

  int32_t m_index = 0;
  bool m_hasFailed = false;
};

/// Runs all its children in every tick. It fails as soon as one of them fails. When it ends, children that are still
/// running are aborted.
class ParallelTask : public CompositeTask {
public:
  enum class SuccessPolicy : int32_t { All, Any };

  SuccessPolicy m_SucceedsWith = SuccessPolicy::All;

  bool CanExecute() const override { return false; }
  int32_t CurrentChildIndex() const override { return 0; }
  void OnChildExecuted(TaskStatus) override {}

  static void Describe(Schema<ParallelTask>& schema);

private:
  void OnStart() override { m_isFirstTick = true; }
  TaskStatus OnUpdate() override;
  void OnReset() override { m_SucceedsWith = SuccessPolicy::All; }

  bool m_isFirstTick = true;
};

/// Runs its child repeatedly, at most once per tick.
class RepeatTask : public DecoratorTask {
public:
  bool m_UntilSuccess = false;  // false: repeats until it is aborted

  static void Describe(Schema<RepeatTask>& schema);

private:
  TaskStatus OnUpdate() override;
  void OnReset() override { m_UntilSuccess = false; }
};

/// Succeeds after a time.
class WaitTask : public ActionTask {
public:
  float m_Seconds = 1;

  static void Describe(Schema<WaitTask>& schema);

private:
  void OnStart() override;
  TaskStatus OnUpdate() override;
  void OnReset() override { m_Seconds = 1; }

  double m_end = 0;
};

}  // namespace Engine
