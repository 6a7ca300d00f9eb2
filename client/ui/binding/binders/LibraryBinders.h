#pragma once
#include "base/binding/BaseModelView.h"
#include "base/binding/EventBinders.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Runs its action each time it is enabled.
class OnEnableBinder : public BaseBinder {
public:
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<LMVoid>("Returns Empty")}; }
  std::string_view GetToolTip() const override { return "Calls a fucntion on enable"; }
  bool NeedsModelView() const override { return false; }

protected:
  void WhenEnabled() override { RunActions(); }
};

/// Runs its action each time it is disabled, except when the world is destroyed.
class OnDisableBinder : public BaseBinder {
public:
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<LMVoid>("Returns Empty")}; }
  std::string_view GetToolTip() const override { return "Call function when object is disabled"; }
  bool NeedsModelView() const override { return false; }

protected:
  void WhenDisabled() override;
};

/// A list of nodes that are active while a flag is true, and a list of nodes that are active while it is false. If both
/// are empty, the flag controls the binder's own node.
struct ActiveSwitch {
  std::vector<Ref<Node>> m_setActive, m_setInactive;

  void DefaultTo(Node& node);
  void Apply(bool value) const;
  static void Describe(Schema<ActiveSwitch>&);
};

class BoolSetActiveBinder : public BaseBinder, public ActiveSwitch {
public:
  void Configure(int index) override { Apply(ReadBool(index)); }
  void Reset() override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<bool>("IsActive")}; }
  std::string_view GetToolTip() const override;
};

/// Applies `true` each time its event is raised. It never switches back.
class LMEventSetActiveBinder : public LMEventBaseBinder, public ActiveSwitch {
public:
  void LMEventCallback() override { Apply(true); }
  void Reset() override;
  std::string_view GetToolTip() const override { return "Set acctive or in active on an event call"; }
};

class BoolComponentSetActiveBinder : public BaseBinder {
public:
  std::vector<Ref<Component>> m_componentSetActive, m_componentSetInActive;

  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override {
    return {Slot<bool>("Interactable Active")};
  }
  std::string_view GetToolTip() const override;
  static void Describe(Schema<BoolComponentSetActiveBinder>&);
};

/// Runs its action each time it is configured while the condition is true.
class CallOnTrueBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override { return "Calls a function when bound value true"; }
};

class IntKeyModelViewBinder : public TargetBinder<int32_t, KeyBoundModelView> {
public:
  IntKeyModelViewBinder() : TargetBinder("Key", "Set the int key of a key bound model view") {}
  void Configure(int index) override;
  const BaseModelView* KeyedView() const override { return m_target.Get(); }
  static void Describe(Schema<IntKeyModelViewBinder>& s) { DescribeTarget(s, "keyBoundModelView"); }

private:
  std::optional<int32_t> m_previousKey;
};

class StringKeyModelViewBinder : public TargetBinder<std::string, KeyBoundModelView> {
public:
  StringKeyModelViewBinder() : TargetBinder("Key", "Set the string key of a key model view") {}
  void Configure(int index) override;
  const BaseModelView* KeyedView() const override { return m_target.Get(); }
  static void Describe(Schema<StringKeyModelViewBinder>& s) { DescribeTarget(s, "keyBoundModelView"); }
};

/// Creates a number of copies of a template as children of its node. The key of each copy is its index. If the template
/// is a node of the scene, that node itself is item 0. If the number decreases, the surplus items stay as they are.
class KeyTypeSpawnerBinder : public BaseBinder {
public:
  Ref<KeyBoundModelView> m_keyboundModelViewTemplate;
  int m_numberToSpawnEachFrame = -1;   // 0 or less: all in the first frame
  float m_timeDelayBetweenSpawns = 0;  // seconds of real time between two batches; 0 means one frame

  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override {
    return {Slot<int32_t>("Number to spawn")};
  }
  std::string_view GetToolTip() const override;
  static void Describe(Schema<KeyTypeSpawnerBinder>&);

protected:
  virtual void SetKey(KeyBoundModelView& view, int index) { view.SetKey(index); }
  void WhenEnabled() override;
  void WhenDisabled() override;

private:
  Routine Spawn(int number);

  std::vector<Ref<KeyBoundModelView>> m_spawnedItems;
  RoutineHandle m_spawnObjects;
  std::optional<int> m_waitingNumber;  // set if a view above configures this binder before it is enabled
  bool m_isOn = false;
};

}  // namespace Velk::Corvale::Loomark
