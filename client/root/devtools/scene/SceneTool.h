#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Base of what developers put into a scene. Unless it overrides OnAwake, it takes part in no phase of the update loop.
class SceneTool : public ZanterBehaviour {
protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
