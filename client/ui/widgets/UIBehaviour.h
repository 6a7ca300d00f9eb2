#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Input;
class Selection;
}  // namespace Engine

namespace Zanter {

/// A game component on a screen. Unless it overrides OnAwake, it takes part in no phase of the update loop.
class UIBehaviour : public ZanterBehaviour {
public:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

protected:
  Input& GetInput() const;
  Selection& GetSelection() const;
};

}  // namespace Zanter
