#include "client/game/pawn/animation/EventVFXPreset.h"

#include "base/utils/TransformDeepChildExtension.h"
#include "client/game/pawn/animation/SwipeAttackPrecisionHandler.h"
#include "engine/animation/Animator.h"
#include "engine/type/Enum.h"

namespace Zanter {

Node& VFXPreset::ComputeBoneReferential(Node* referential, const Animator& animator) const {
  Node& body = animator.GetNode();
  if (!m_UseBoneReference) return referential ? *referential : body;
  const std::string_view name =
      m_UseTargetReference ? NameOf(m_HandReferenceTarget) : std::string_view(m_BoneReference);
  Node* bone = name.empty() ? nullptr : TransformDeepChildExtension::FindDeepChild(body, name);
  return bone ? *bone : body;
}

Quat EventVFXPreset::GetRotationOverride(const Animator* animator, const PawnProto* pawn, const Node* effect) const {
  using enum VFXPResetRotationOption;
  switch (m_SelectedOrientationId) {
    case X: return Quat::LookRotation(Vec3::Right);
    case Y: return Quat::LookRotation(Vec3::Up);
    case Z: return Quat::LookRotation(Vec3::Forward);
    case Negative_X: return Quat::LookRotation(-Vec3::Right);
    case Negative_Y: return Quat::LookRotation(-Vec3::Up);
    case Negative_Z: return Quat::LookRotation(-Vec3::Forward);
    default: break;
  }
  const SwipeAttackPrecisionHandler* swipe = pawn ? SwipeAttackPrecisionHandler::Of(*pawn) : nullptr;
  if (m_SelectedOrientationId == None || !animator || !swipe || !effect) return Quat::Identity;
  const Quat turn =
      m_SelectedOrientationId == FPSwipeAttackPlane
          ? Quat::FromTo(ComputeBoneReferential(nullptr, *animator).Forward(), swipe->SwipeAttackDir())
          : Quat::AngleAxis(animator->Get(SwipeAttackPrecisionHandler::HashSwipeUnitAngle), Vec3::Forward);
  return effect->Rotation().Inverse() * turn * effect->Rotation();
}

}  // namespace Zanter
