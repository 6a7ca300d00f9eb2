#include "engine/behaviour/CommonTasks.h"

#include "engine/behaviour/BehaviorTree.h"
#include "engine/type/Schema.h"

#include <utility>

namespace Engine {

void SequenceTask::OnChildExecuted(TaskStatus status) {
  ++m_index;
  m_hasFailed = status != TaskStatus::Success;
}

void SequenceTask::OnConditionalAbort(int32_t childIndex) {
  m_index = childIndex;
  m_hasFailed = false;
}

void ParallelTask::Describe(Schema<ParallelTask>& schema) { schema.Fields<&ParallelTask::m_SucceedsWith>(); }

TaskStatus ParallelTask::OnUpdate() {
  const bool startsAll = std::exchange(m_isFirstTick, false);
  TaskStatus result = TaskStatus::Success;
  for (const auto& child : Children()) {
    if (!startsAll && !child->IsRunning()) continue;
    const TaskStatus status = child->Tick();
    if (status == TaskStatus::Running) {
      result = status;
    } else if (status != TaskStatus::Success || m_SucceedsWith == SuccessPolicy::Any) {
      return status;
    }
  }
  return result;
}

void RepeatTask::Describe(Schema<RepeatTask>& schema) { schema.Fields<&RepeatTask::m_UntilSuccess>(); }

TaskStatus RepeatTask::OnUpdate() {
  const bool hasSucceeded = !Children().empty() && Children().front()->Tick() == TaskStatus::Success;
  return hasSucceeded && m_UntilSuccess ? TaskStatus::Success : TaskStatus::Running;
}

void WaitTask::Describe(Schema<WaitTask>& schema) { schema.Fields<&WaitTask::m_Seconds>(); }

void WaitTask::OnStart() { m_end = Owner()->Now() + double(m_Seconds); }

TaskStatus WaitTask::OnUpdate() { return Owner()->Now() < m_end ? TaskStatus::Running : TaskStatus::Success; }

}  // namespace Engine
