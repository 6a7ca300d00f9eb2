#include "engine/behaviour/BehaviorTree.h"

#include "engine/behaviour/CommonTasks.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

namespace Engine {

void AddBehaviourTypes(Types& types) {
  types.Module("Behaviour");
  types.Add<BehaviorTreeAsset, BehaviorTree, ParentTask, SequenceTask, ParallelTask, RepeatTask, WaitTask>();
}

void BehaviorTreeAsset::Describe(Schema<BehaviorTreeAsset>& schema) { schema.Fields<&BehaviorTreeAsset::m_Root>(); }

void BehaviorRunner::SetRoot(std::unique_ptr<Task> root) {
  Restart();
  m_root = std::move(root);
  if (m_root) m_root->Awake(*this);
}

void BehaviorRunner::SetBehavior(Content& content, const BehaviorTreeAsset& behavior) {
  const std::unique_ptr<BehaviorTreeAsset> copy = content.Copy(behavior);
  SetRoot(copy ? std::move(copy->m_Root) : nullptr);
}

TaskStatus BehaviorRunner::Tick(float seconds) {
  m_now += double(seconds);
  if (m_root && (m_status == TaskStatus::Inactive || m_status == TaskStatus::Running)) m_status = m_root->Tick();
  return m_status;
}

void BehaviorRunner::Restart() {
  if (m_root) m_root->Abort();
  m_status = TaskStatus::Inactive;
}

void BehaviorTree::Describe(Schema<BehaviorTree>& schema) {
  schema.Fields<&BehaviorTree::m_StartWhenEnabled>().Optional<&BehaviorTree::m_Behavior>();
}

void BehaviorTree::StartBehavior() {
  m_Behavior ? SetBehavior(*GetWorld().Get<Content>(), *m_Behavior) : SetRoot(nullptr);
}

void BehaviorTree::WhenEnabled() {
  if (m_StartWhenEnabled) StartBehavior();
}

void BehaviorTree::EachFrame() { Tick(GetWorld().GetTime().Delta()); }

}  // namespace Engine
