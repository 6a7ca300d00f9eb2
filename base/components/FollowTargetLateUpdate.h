#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Gives its node the position and rotation of another one, even if that one moves late in the frame.
class FollowTargetLateUpdate : public ZanterBehaviour {
public:
  static void Describe(Schema<FollowTargetLateUpdate>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000, -1, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float) override { Follow(); }
  void OnLateUpdate(float) override { Follow(); }
  void Follow();

  Ref<Node> m_Target;
};

}  // namespace Zanter
