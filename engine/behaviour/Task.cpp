#include "engine/behaviour/Task.h"

#include "engine/type/Schema.h"

#include <utility>

namespace Engine {

void Task::Awake(BehaviorRunner& owner) {
  m_owner = &owner;
  OnAwake();
}

TaskStatus Task::Tick() {
  if (!std::exchange(m_isRunning, true)) OnStart();
  const TaskStatus status = OnUpdate();
  if (status != TaskStatus::Running) Abort();
  return status;
}

void Task::Abort() {
  if (!std::exchange(m_isRunning, false)) return;
  AbortChildren();
  OnEnd();
}

void Task::Reset() {
  Abort();
  OnReset();
}

void ParentTask::Describe(Schema<ParentTask>& schema) { schema.Fields<&ParentTask::m_Children>(); }

void ParentTask::Awake(BehaviorRunner& owner) {
  std::erase(m_Children, nullptr);  // unknown classes in the content file
  Task::Awake(owner);
  for (const auto& child : m_Children) child->Awake(owner);
}

TaskStatus ParentTask::OnUpdate() {
  TaskStatus status = TaskStatus::Failure;
  while (CanExecute()) {
    const auto index = size_t(CurrentChildIndex());
    status = index < m_Children.size() ? m_Children[index]->Tick() : TaskStatus::Failure;
    if (status == TaskStatus::Running) break;
    OnChildExecuted(status);
  }
  return status;
}

void ParentTask::AbortChildren() {
  for (const auto& child : m_Children) child->Abort();
}

void CompositeTask::ConditionalAbort(int32_t childIndex) {
  AbortChildren();
  OnConditionalAbort(childIndex);
}

TaskStatus DecoratorTask::OnUpdate() {
  const TaskStatus status = ParentTask::OnUpdate();
  return status == TaskStatus::Running ? status : Decorate(status);
}

}  // namespace Engine
