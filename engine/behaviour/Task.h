#pragma once
#include "engine/object/Object.h"

#include <memory>
#include <span>
#include <vector>

namespace Engine {

class BehaviorRunner;

enum class TaskStatus : int32_t { Inactive, Failure, Success, Running };

/// A node of a behaviour tree. A run consists of one call of `OnStart`, one of `OnUpdate` per tick as long as it
/// returns Running, and one of `OnEnd`, also if the run is aborted.
class Task {
public:
  virtual ~Task() = default;

  /// Called once, before the first tick of its tree.
  virtual void Awake(BehaviorRunner& owner);
  TaskStatus Tick();
  /// Ends the task and all tasks below it, if it is running.
  void Abort();
  /// Aborts the task and sets its fields to their defaults.
  void Reset();
  bool IsRunning() const { return m_isRunning; }

  /// Returns the runner of its tree. Null before Awake.
  BehaviorRunner* Owner() const { return m_owner; }

protected:
  virtual void OnAwake() {}
  virtual void OnStart() {}
  virtual TaskStatus OnUpdate() { return TaskStatus::Success; }
  virtual void OnEnd() {}
  virtual void OnReset() {}

private:
  virtual void AbortChildren() {}

  BehaviorRunner* m_owner = nullptr;
  bool m_isRunning = false;
};

/// Base class of tasks that change something.
class ActionTask : public Task {};
/// Base class of tasks that only check a condition.
class ConditionalTask : public Task {};

/// Base class of tasks with children. Runs the children one after the other, and continues with the next one in the
/// same tick if one ends. The derived class selects the next child. The result is that of the last child, or Failure if
/// none ran.
class ParentTask : public Task {
public:
  void Awake(BehaviorRunner& owner) override;
  void AddChild(std::unique_ptr<Task> child) { m_Children.push_back(std::move(child)); }
  std::span<const std::unique_ptr<Task>> Children() const { return m_Children; }

  virtual bool CanExecute() const = 0;
  /// Called only while `CanExecute` returns true.
  virtual int32_t CurrentChildIndex() const = 0;
  virtual void OnChildExecuted(TaskStatus status) = 0;

  static void Describe(Schema<ParentTask>& schema);

protected:
  TaskStatus OnUpdate() override;
  void AbortChildren() override;

private:
  std::vector<std::unique_ptr<Task>> m_Children;
};

/// A parent task whose running child can be aborted when a condition changes.
class CompositeTask : public ParentTask {
public:
  /// Call this when the condition at that index has changed. Aborts the running child, and lets the derived class
  /// select a child again.
  void ConditionalAbort(int32_t childIndex);

protected:
  virtual void OnConditionalAbort(int32_t /*childIndex*/) {}
};

/// Runs its only child once. A derived class can change the result.
class DecoratorTask : public ParentTask {
public:
  bool CanExecute() const override { return !Children().empty() && !m_hasRun; }
  int32_t CurrentChildIndex() const override { return 0; }
  void OnChildExecuted(TaskStatus) override { m_hasRun = true; }

protected:
  virtual TaskStatus Decorate(TaskStatus status) const { return status; }
  void OnStart() override { m_hasRun = false; }
  TaskStatus OnUpdate() override;

private:
  bool m_hasRun = false;
};

}  // namespace Engine
