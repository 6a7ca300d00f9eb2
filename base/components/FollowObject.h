#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Zanter {

/// Draws its node after another one, the faster the further it is away.
class FollowObject : public ZanterBehaviour {
public:
  enum class FollowType { UPDATE, FIXEDUPDATE };
  static void Describe(Schema<FollowObject>& schema);

  bool m_isEnabled = false;  // it stays where it is without

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override { Follow(FollowType::UPDATE, deltatime); }
  void OnFixedUpdate(float deltatime) override { Follow(FollowType::FIXEDUPDATE, deltatime); }
  void Follow(FollowType pass, float deltatime);

  Ref<Node> m_target;
  float m_speed = 20;  // this part of the way in a second
  FollowType m_FollowType = FollowType::UPDATE;
};

}  // namespace Zanter
