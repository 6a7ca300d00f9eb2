#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/debug/DebugVarAttribute.h"

#include <memory>
#include <vector>

namespace Engine {
struct Field;
}

namespace Zanter {

/// The last values of one field.
class DebugVarQueueBase {
public:
  virtual ~DebugVarQueueBase() = default;
  /// Takes the field's value, and lists them all if it is a new one.
  virtual void DebugPanelVars(const Component& component, const Field& field) = 0;
};

/// A marked field of one component. One of another type than float, int, bool or a vector is reported, and left alone.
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

/// Shows the history of all fields that have a DebugVarAttribute. It looks for them whenever the panel is opened.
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
