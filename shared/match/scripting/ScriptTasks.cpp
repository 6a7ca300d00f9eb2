/*
 * Lets behaviour trees wait for monitors, launch effects, and start or end workshops through the
 * script host that owns the tree. The callbacks look the host up when they need it and cope with
 * its absence. A monitor is initialised when its task starts, polled in the updates and reset at
 * the end.
 */
#include "shared/match/scripting/ScriptTasks.h"

#include "engine/behaviour/BehaviorTree.h"
#include "shared/match/data/TutorialWorkshop.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/match/scripting/BaseMonitor.h"

namespace Zanter {
namespace {

// Null if the owner isn't an IScriptHost, which the callers must handle.
IScriptHost* HostOf(const Task& task) { return dynamic_cast<IScriptHost*>(task.Owner()); }

}  // namespace

void MonitorCondition::Describe(Schema<MonitorCondition>& schema) {
  schema.Fields<&MonitorCondition::m_Monitor, &MonitorCondition::m_Mode>();
}

void MonitorCondition::OnStart() {
  IScriptHost* host = HostOf(*this);
  // Without a host, the referenced monitor itself is used. Without a monitor, m_instance is null
  // and OnUpdate fails.
  m_instance = m_Monitor && host ? &host->InstanceOf(*m_Monitor) : m_Monitor.Get();
  if (m_instance) m_instance->InitializeAndValidate();
}

TaskStatus MonitorCondition::OnUpdate() {
  using enum TaskStatus;
  if (!m_instance) return Failure;
  const bool isTrue = m_instance->IsConditionTrue();
  // With a monitor, RunUntilSuccess never fails and RunUntilFailure never succeeds, so each waits
  // for one outcome. CheckCondition decides in the first update.
  switch (m_Mode) {
    case ExecutionMode::RunUntilSuccess: return isTrue ? Success : Running;
    case ExecutionMode::RunUntilFailure: return isTrue ? Running : Failure;
    case ExecutionMode::CheckCondition: return isTrue ? Success : Failure;
  }
  return Failure;
}

void MonitorCondition::OnEnd() {
  if (m_instance) m_instance->Reset();
}

void GameModeEffectLauncher::Describe(Schema<GameModeEffectLauncher>& schema) {
  schema.Fields<&GameModeEffectLauncher::m_EffectList>();
}

void GameModeEffectLauncher::OnStart() {
  if (IScriptHost* host = HostOf(*this); host && m_EffectList) host->LaunchEffects(*m_EffectList);
}

void TutorialWorkshopLauncher::Describe(Schema<TutorialWorkshopLauncher>& schema) {
  schema.Fields<&TutorialWorkshopLauncher::m_TutorialWorkshop, &TutorialWorkshopLauncher::m_Action>();
}

void TutorialWorkshopLauncher::OnStart() {
  IScriptHost* host = HostOf(*this);
  // A workshop must be set even for End, although EndWorkshop takes no argument.
  if (!host || !m_TutorialWorkshop) return;
  m_Action == LauncherType::Start ? host->StartWorkshop(*m_TutorialWorkshop) : host->EndWorkshop();
}

TaskStatus TutorialWorkshopLauncher::OnUpdate() {
  const IScriptHost* host = HostOf(*this);
  // Without a host no confirmation can arrive, so the task succeeds at once instead of blocking
  // the tree.
  return !host || host->IsWorkshopAcknowledged() ? TaskStatus::Success : TaskStatus::Running;
}

}  // namespace Zanter
