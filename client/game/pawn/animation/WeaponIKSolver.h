#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/animation/Animator.h"

namespace Zanter {

/// Keeps a skater's hands on the weapon. Animation clips move the weapon bones. While two clips are blended, arms and
/// weapon move on different paths, and without this the second hand would slip off a two-handed weapon.
class WeaponIKSolver : public ZanterBehaviour {
private:
  struct HandBonesInfo {
    BodyPart m_part;
    Ref<Node> m_hand = {};
    Ref<Node> m_weapon = {};  // position of the grip
    Ref<Node> m_anchor = {};  // position at which the hand holds the weapon
    float m_weight = 1;

    bool IsValid() const { return m_hand && m_weapon && m_anchor; }
    void FindBones(const Animator& animator, std::string_view weapon, std::string_view anchor);
    Vec3 Target() const;
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, -1, -1, 1000); }
  void OnStart() override;
  void OnDestroying() override;
  void OnAnimatorIK();
  void OnLateUpdate(float deltatime) override;

  Ref<Animator> m_animator;
  HandBonesInfo m_rightHandBones{BodyPart::RightHand}, m_leftHandBones{BodyPart::LeftHand};
};

}  // namespace Zanter
