#pragma once
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Engine {
class Animator;
}

namespace Zanter {

class PawnProto;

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

/// Position and lifetime of an effect. Times are in seconds.
struct VFXPreset {
  virtual ~VFXPreset() = default;

  float m_MaxDuration = 0;       // 0: until it stops emitting
  float m_StoppingDuration = 0;  // time before the end at which it starts to stop
  bool m_UseBoneReference = false;
  bool m_UseTargetReference = false;  // use the hand target and not the bone
  bool m_KeepWorldPosition = false;
  bool m_FollowBoneReference = false;
  std::string m_BoneReference;  // name of a bone; empty: the node of the animator
  HandReferenceTarget m_HandReferenceTarget = HandReferenceTarget::LeftAnchor;
  Vec3 m_PositionOffset, m_RotationOffsetEuler, m_ScaleOffset = Vec3::One;
  float m_TrailRendererEndTime = 0.5f;
  Quat m_RotationOverride;  // applied before m_RotationOffsetEuler

  void SetRotationOverride(Quat rotation) { m_RotationOverride = rotation; }
  /// Returns the rotation to add to the local rotation of an effect that has been placed. All arguments may be null.
  virtual Quat GetRotationOverride(const Animator*, const PawnProto*, const Node* /*effect*/) const {
    return m_RotationOverride;
  }
  /// Returns the bone or the hand that the preset names, or else `referential`. If that is missing, returns the
  /// animator's node.
  Node& ComputeBoneReferential(Node* referential, const Animator& animator) const;

  template <class Derived> static void Describe(Schema<Derived>& schema) {
    using T = VFXPreset;
    schema.template Fields<&T::m_MaxDuration, &T::m_StoppingDuration, &T::m_UseBoneReference, &T::m_UseTargetReference,
                           &T::m_KeepWorldPosition, &T::m_FollowBoneReference, &T::m_BoneReference,
                           &T::m_HandReferenceTarget, &T::m_PositionOffset, &T::m_RotationOffsetEuler,
                           &T::m_ScaleOffset, &T::m_TrailRendererEndTime, &T::m_RotationOverride>();
  }
};

/// An effect with its position and lifetime.
struct EventVFXPreset : VFXPreset {
  Ref<Node> m_ZanterVFXTemplate;
  int32_t m_PoolSize = 1;  // number of instances that are created when the match starts
  VFXPResetRotationOption m_SelectedOrientationId = VFXPResetRotationOption::None;
  // Recorded by authoring tools; the game doesn't use them.
  std::vector<Vec3> m_InitialPositions;
  std::vector<Quat> m_InitialRotations;

  /// Returns the rotation that m_SelectedOrientationId requires. Ignores m_RotationOverride.
  Quat GetRotationOverride(const Animator* animator, const PawnProto* pawn, const Node* effect) const override;

  static void Describe(Schema<EventVFXPreset>& schema) {
    using T = EventVFXPreset;
    VFXPreset::Describe(schema);
    schema.Fields<&T::m_PoolSize, &T::m_SelectedOrientationId, &T::m_InitialPositions, &T::m_InitialRotations>();
    schema.Optional<&EventVFXPreset::m_ZanterVFXTemplate>();
  }
};

}  // namespace Zanter
