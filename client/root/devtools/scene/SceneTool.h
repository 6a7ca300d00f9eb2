#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Base class of developer tools in scenes. A tool receives updates only if it overrides OnAwake and registers for
/// them.
class SceneTool : public ZanterBehaviour {
protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

}  // namespace Zanter
