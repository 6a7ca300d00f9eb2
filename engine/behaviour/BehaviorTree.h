#pragma once
#include "engine/behaviour/Task.h"
#include "engine/content/Asset.h"
#include "engine/object/Component.h"

#include <any>
#include <map>

namespace Engine {

class Types;

void AddBehaviourTypes(Types& types);

/// A tree as a file has it: `{ "Root": { "type": "SequenceTask", "Children": [...] } }`. Tasks keep their state in
/// themselves, so whoever runs one takes a copy.
class BehaviorTreeAsset : public Asset {
public:
  std::unique_ptr<Task> m_Root;

  static void Describe(Schema<BehaviorTreeAsset>& schema);
};

/// Runs one tree, and holds the variables that its tasks share. Tasks that need more of their surroundings ask what
/// else their owner is: `dynamic_cast<IStage*>(Owner())`.
class BehaviorRunner {
public:
  BehaviorRunner() = default;
  BehaviorRunner(const BehaviorRunner&) = delete;
  virtual ~BehaviorRunner() = default;

  /// Aborts the tree that ran before. A derived class whose tasks use it when they end calls `SetRoot(nullptr)` first
  /// in its destructor.
  void SetRoot(std::unique_ptr<Task> root);
  /// A copy of that asset's tree.
  void SetBehavior(Content& content, const BehaviorTreeAsset& behavior);
  /// A tree that has ended stays so, and tells its result. Inactive without a tree.
  TaskStatus Tick(float seconds);
  /// The next tick begins at the root again.
  void Restart();

  /// The sum of its ticks, in seconds.
  double Now() const { return m_now; }

  /// Made with that value when it is first asked for, or asked for as another type.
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

/// Runs a tree on a node, a tick in each frame.
class BehaviorTree : public Component, public BehaviorRunner {
public:
  Ref<BehaviorTreeAsset> m_Behavior;
  bool m_StartWhenEnabled = true;

  /// Runs `m_Behavior` from its beginning.
  void StartBehavior();

  static void Describe(Schema<BehaviorTree>& schema);

protected:
  void WhenEnabled() override;
  void EachFrame() override;
  void WhenDisabled() override { SetRoot(nullptr); }
};

}  // namespace Engine
