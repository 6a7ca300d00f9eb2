#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Input;
class Selection;
}  // namespace Engine

namespace Zanter {

/// Base class of components on screens. A component receives updates only if it overrides OnAwake and registers for
/// them.
class UIBehaviour : public ZanterBehaviour {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

protected:
  Input& GetInput() const;
  Selection& GetSelection() const;
};

}  // namespace Zanter
