#include "client/game/pawn/animation/WeaponIKSolver.h"

#include "base/utils/TransformDeepChildExtension.h"

namespace Zanter {

void WeaponIKSolver::HandBonesInfo::FindBones(const Animator& animator, std::string_view weapon,
                                              std::string_view anchor) {
  m_hand = animator.Find(m_part);
  const Ref<Node> hips = animator.Find(BodyPart::Hips);
  if (!m_hand || !hips) return;
  m_weapon = TransformDeepChildExtension::FindDeepChild(*hips->Parent(), weapon);
  m_anchor = TransformDeepChildExtension::FindDeepChild(*m_hand->Parent(), anchor);
}

/// Returns the position at which the hand has the same offset from the weapon, along and across the grip, as from the
/// anchor.
Vec3 WeaponIKSolver::HandBonesInfo::Target() const {
  const Pose anchor = m_anchor->WorldPose(), weapon = m_weapon->WorldPose();
  const Vec3 hand = m_hand->Position(), axis = anchor.m_rotation * Vec3::Up;
  const float along = Dot(hand - anchor.m_position, axis);
  return hand + weapon.m_position + weapon.m_rotation * Vec3::Up * Abs(along) - (anchor.m_position + axis * along);
}

void WeaponIKSolver::OnStart() {
  m_animator = GetNode().Find<Animator>();
  if (!m_animator) return;
  m_leftHandBones.FindBones(*m_animator, "LeftWeapon", "LeftAnchor");
  m_rightHandBones.FindBones(*m_animator, "RightWeapon", "RightAnchor");
  m_animator->m_beforeIk.Add(Bind<&WeaponIKSolver::OnAnimatorIK>(this));
}

void WeaponIKSolver::OnDestroying() {
  if (m_animator) m_animator->m_beforeIk.RemoveAllOf(this);
}

void WeaponIKSolver::OnAnimatorIK() {
  for (const HandBonesInfo* bones : {&m_rightHandBones, &m_leftHandBones}) {
    if (bones->IsValid())
      m_animator->SetGoal(bones->m_part, {.m_position = bones->Target(), .m_weight = bones->m_weight});
  }
}

void WeaponIKSolver::OnLateUpdate(float) {
  for (const HandBonesInfo* bones : {&m_rightHandBones, &m_leftHandBones}) {
    if (!bones->IsValid()) continue;
    bones->m_hand->SetRotation(bones->m_weapon->Rotation() * bones->m_anchor->LocalPose().m_rotation.Inverse());
  }
}

}  // namespace Zanter
