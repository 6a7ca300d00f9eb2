#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/debug/DebugVarAttribute.h"

#include <memory>
#include <vector>

namespace Engine {
struct Field;
}

namespace Zanter {

/// Stores the latest values of one field.
class DebugVarQueueBase {
public:
  virtual ~DebugVarQueueBase() = default;
  /// Adds the field's current value. Displays the list again if the value has changed.
  virtual void DebugPanelVars(const Component& component, const Field& field) = 0;
};

/// One watched field of a component. Fields of other types than float, int, bool and vector are reported and ignored.
class DebugVarBinding {
public:
  DebugVarBinding(const Component& component, const Field& field, uint32_t numHistory);

  bool Is(const Component& component, const Field& field) const;
  void DebugPanelVars() const;

private:
  Ref<const Component> m_Object;
  const Field* m_Info;
  std::unique_ptr<DebugVarQueueBase> m_DebugQueue;
};

/// Displays the latest values of all fields that have a DebugVarAttribute. It searches for these fields each time the
/// panel is opened.
class DebugVarContainer : public ZanterBehaviour {
public:
  static inline Ref<DebugVarContainer> s_DebugVarContainer;

  void Initialize() { GatherDebugVarProperties(); }
  void DebugPanelVars() const;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnLateUpdate(float) override { DebugPanelVars(); }
  void OnDestroying() override {}

private:
  void GatherDebugVarProperties();
  void AddToArrayUnique(const Component& component, const Field& field, uint32_t numHistory);

  std::vector<DebugVarBinding> m_AllVars;
};

}  // namespace Zanter
