#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/animation/Animator.h"

#include <optional>

namespace Zanter {

class GlobalConfigsAsset;

/// Keeps a skater's wheels on the ground: feet near the ground are placed on it and aligned to its slope. The
/// skeleton's foot bones must have their y axis pointing to the skater's left, and their first child in the direction
/// of the toes.
class PlayerModelPostProcess : public ZanterBehaviour {
public:
  /// Height of an ankle in metres, without `PlayerWheelSizeOffset` from the settings.
  static constexpr float FootHeight = 0.23f;

private:
  struct Foot {
    BodyPart m_part;
    Ref<Node> m_bone = {};
    float m_weight = 0;  // weight of its inverse kinematics in the last frame
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, -1, -1, 1000); }
  void OnStart() override;
  void OnDestroying() override;
  void OnAnimatorIK();
  void OnLateUpdate(float deltatime) override;

  bool IsFeetIkEnabled() const;
  float AnkleHeight() const;
  /// Returns the distance to the ground, or nullopt if it is more than a metre.
  std::optional<float> DistanceToGround(Vec3 from, Vec3 direction) const;
  Animator::Goal FindGoal(const Foot& foot) const;
  void AdjustToe(Node& foot) const;

  Ref<Animator> m_animator;
  Ref<GlobalConfigsAsset> m_settings;
  Foot m_rightFoot{BodyPart::RightFoot}, m_leftFoot{BodyPart::LeftFoot};
};

}  // namespace Zanter
