#pragma once
#include "client/pawn/data/PawnDescriptor.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

enum class VFXPResetRotationOption : int32_t {
  None,
  X,
  Y,
  Z,
  Negative_X,
  Negative_Y,
  Negative_Z,
  FPSwipeAttackPlane,
  SwipeAngle,
};

/// Where an effect is placed and how long it lives. Times are in seconds.
struct VFXPreset {
  float m_MaxDuration = 0;       // 0: until it stops emitting
  float m_StoppingDuration = 0;  // it begins to stop so long before that
  bool m_UseBoneReference = false;
  bool m_UseTargetReference = false;  // the hand target in place of the bone
  bool m_KeepWorldPosition = false;
  bool m_FollowBoneReference = false;
  std::string m_BoneReference;  // a bone's name; empty: the animator's own node
  HandReferenceTarget m_HandReferenceTarget = HandReferenceTarget::LeftAnchor;
  Vec3 m_PositionOffset, m_RotationOffsetEuler, m_ScaleOffset = Vec3::One;
  float m_TrailRendererEndTime = 0.5f;
  VFXPResetRotationOption m_SelectedOrientationId = VFXPResetRotationOption::None;
  Quat m_RotationOverride;  // without such a rule

  template <class Derived> static void Describe(Schema<Derived>& schema) {
    using T = VFXPreset;
    schema
        .template Fields<&T::m_MaxDuration, &T::m_StoppingDuration, &T::m_UseBoneReference, &T::m_UseTargetReference,
                         &T::m_KeepWorldPosition, &T::m_FollowBoneReference, &T::m_BoneReference,
                         &T::m_HandReferenceTarget, &T::m_PositionOffset, &T::m_RotationOffsetEuler, &T::m_ScaleOffset,
                         &T::m_TrailRendererEndTime, &T::m_SelectedOrientationId, &T::m_RotationOverride>();
  }
};

/// An effect with its placement.
struct EventVFXPreset : VFXPreset {
  Ref<Node> m_ZanterVFXTemplate;
  int32_t m_PoolSize = 1;  // made when the match starts

  static void Describe(Schema<EventVFXPreset>& schema) {
    VFXPreset::Describe(schema);
    schema.Fields<&EventVFXPreset::m_PoolSize>();
    schema.Optional<&EventVFXPreset::m_ZanterVFXTemplate>();
  }
};

}  // namespace Zanter
