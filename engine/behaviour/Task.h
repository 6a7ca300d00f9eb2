#pragma once
#include "engine/object/Object.h"

#include <memory>
#include <span>
#include <vector>

namespace Engine {

class BehaviorRunner;

enum class TaskStatus : int32_t { Inactive, Failure, Success, Running };

/// A node of a behaviour tree. Each run is one `OnStart`, an `OnUpdate` in every tick for as long as that answers
/// Running, and one `OnEnd`, which also comes when the run is aborted.
class Task {
public:
  virtual ~Task() = default;

  /// Once, before the first tick of its tree.
  virtual void Awake(BehaviorRunner& owner);
  TaskStatus Tick();
  /// Ends it and all below it, if it is running.
  void Abort();
  /// Aborts it and gives its fields their defaults.
  void Reset();
  bool IsRunning() const { return m_isRunning; }

  /// What runs its tree. None before it wakes.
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

/// Changes something.
class ActionTask : public Task {};
/// Only looks.
class ConditionalTask : public Task {};

/// Runs its children one after the other, as many in one tick as end in it. A derived class says which comes next; the
/// result is that of the last one, and Failure when none has run.
class ParentTask : public Task {
public:
  void Awake(BehaviorRunner& owner) override;
  void AddChild(std::unique_ptr<Task> child) { m_Children.push_back(std::move(child)); }
  std::span<const std::unique_ptr<Task>> Children() const { return m_Children; }

  virtual bool CanExecute() const = 0;
  /// Asked only while `CanExecute` holds.
  virtual int32_t CurrentChildIndex() const = 0;
  virtual void OnChildExecuted(TaskStatus status) = 0;

  static void Describe(Schema<ParentTask>& schema);

protected:
  TaskStatus OnUpdate() override;
  void AbortChildren() override;

private:
  std::vector<std::unique_ptr<Task>> m_Children;
};

class CompositeTask : public ParentTask {
public:
  /// The condition at that index has changed its mind: the running child ends, and the composite chooses anew.
  void ConditionalAbort(int32_t childIndex);

protected:
  virtual void OnConditionalAbort(int32_t /*childIndex*/) {}
};

/// Runs its only child once, and may change the result.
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
