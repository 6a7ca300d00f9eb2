#pragma once
#include "engine/behaviour/Task.h"

// What the behaviour trees of game modes are made of, beside the engine's composites. They act on the IScriptHost that
// runs their tree.
namespace Zanter {

using namespace Engine;

class BaseMonitor;
class GameModeEffectList;
class TutorialWorkshop;

/// Asks a monitor in each tick. Without one it fails.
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

  Ref<BaseMonitor> m_instance;  // while it runs
};

/// Succeeds at once.
class GameModeEffectLauncher : public ActionTask {
public:
  Ref<GameModeEffectList> m_EffectList;

  static void Describe(Schema<GameModeEffectLauncher>& schema);

private:
  void OnStart() override;
};

/// Succeeds when the player has heard of it, so that lost snapshots can hide neither a start nor an end.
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
