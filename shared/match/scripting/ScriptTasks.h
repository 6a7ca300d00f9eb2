#pragma once
#include "engine/behaviour/Task.h"

// Tasks for the behaviour trees of game modes, in addition to the engine's composites. They use the IScriptHost that
// runs their tree.
namespace Zanter {

using namespace Engine;

class BaseMonitor;
class GameModeEffectList;
class TutorialWorkshop;

/// Evaluates a monitor in each tick. Fails if no monitor is set.
class MonitorCondition : public ConditionalTask {
public:
  enum class ExecutionMode : int32_t { RunUntilSuccess, RunUntilFailure, CheckCondition };

  Ref<BaseMonitor> m_Monitor;
  ExecutionMode m_Mode = ExecutionMode::RunUntilSuccess;

  static void Describe(Schema<MonitorCondition>& schema);

private:
  void OnStart() override;
  TaskStatus OnUpdate() override;
  void OnEnd() override;

  Ref<BaseMonitor> m_instance;  // set while the task runs
};

/// Launches a list of effects. Always succeeds immediately.
class GameModeEffectLauncher : public ActionTask {
public:
  Ref<GameModeEffectList> m_EffectList;

  static void Describe(Schema<GameModeEffectLauncher>& schema);

private:
  void OnStart() override;
};

/// Starts or ends a workshop. It succeeds only when the player's client has confirmed the change, so that lost
/// snapshots can't hide a start or an end.
class TutorialWorkshopLauncher : public ActionTask {
public:
  enum class LauncherType : int32_t { Start, End };

  Ref<TutorialWorkshop> m_TutorialWorkshop;
  LauncherType m_Action = LauncherType::Start;

  static void Describe(Schema<TutorialWorkshopLauncher>& schema);

private:
  void OnStart() override;
  TaskStatus OnUpdate() override;
};

}  // namespace Zanter
