#pragma once
#include "engine/behaviour/Task.h"
#include "engine/content/Asset.h"
#include "engine/object/Component.h"

#include <any>
#include <map>

namespace Engine {

class Types;

void AddBehaviourTypes(Types& types);

/// A behaviour tree in a content file: `{ "Root": { "type": "SequenceTask", "Children": [...] } }`. Tasks store their
/// own state, so each runner needs a copy of the tree.
class BehaviorTreeAsset : public Asset {
public:
  std::unique_ptr<Task> m_Root;

  static void Describe(Schema<BehaviorTreeAsset>& schema);
};

/// Runs a behaviour tree and holds the variables shared by its tasks. Tasks can access other interfaces of their owner
/// with a cast: `dynamic_cast<IStage*>(Owner())`.
class BehaviorRunner {
public:
  BehaviorRunner() = default;
  BehaviorRunner(const BehaviorRunner&) = delete;
  virtual ~BehaviorRunner() = default;

  /// Sets the tree to run, and aborts the previous one. If the tasks of a derived class use it when they end, its
  /// destructor must call `SetRoot(nullptr)` first.
  void SetRoot(std::unique_ptr<Task> root);
  /// Runs a copy of the asset's tree.
  void SetBehavior(Content& content, const BehaviorTreeAsset& behavior);
  /// Runs the tree for one tick. After the tree has ended, returns its result without running it again. Returns
  /// Inactive if there is no tree.
  TaskStatus Tick(float seconds);
  /// Makes the next tick begin at the root.
  void Restart();

  /// Returns the sum of all ticks' durations, in seconds.
  double Now() const { return m_now; }

  /// Returns the variable with this name. If it doesn't exist or has another type, it is created with the initial
  /// value.
  template <class T> T& Variable(const std::string& name, const T& initial = {}) {
    std::any& variable = m_variables[name];
    T* value = std::any_cast<T>(&variable);
    return value ? *value : variable.emplace<T>(initial);
  }

private:
  std::unique_ptr<Task> m_root;
  TaskStatus m_status = TaskStatus::Inactive;
  double m_now = 0;
  std::map<std::string, std::any> m_variables;
};

/// Runs a behaviour tree on its node, with one tick in each frame.
class BehaviorTree : public Component, public BehaviorRunner {
public:
  Ref<BehaviorTreeAsset> m_Behavior;
  bool m_StartWhenEnabled = true;

  /// Starts `m_Behavior` from the beginning.
  void StartBehavior();

  static void Describe(Schema<BehaviorTree>& schema);

protected:
  void WhenEnabled() override;
  void EachFrame() override;
  void WhenDisabled() override { SetRoot(nullptr); }
};

}  // namespace Engine
