#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Moves its node towards another one. The speed is proportional to the distance.
class FollowObject : public ZanterBehaviour {
public:
  enum class FollowType { UPDATE, FIXEDUPDATE };
  static void Describe(Schema<FollowObject>& schema);

  bool m_isEnabled = false;  // the node doesn't move while this is false

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override { Follow(FollowType::UPDATE, deltatime); }
  void OnFixedUpdate(float deltatime) override { Follow(FollowType::FIXEDUPDATE, deltatime); }
  void Follow(FollowType pass, float deltatime);

  Ref<Node> m_target;
  float m_speed = 20;  // part of the distance covered per second
  FollowType m_FollowType = FollowType::UPDATE;
};

}  // namespace Zanter
