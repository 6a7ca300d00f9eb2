#pragma once
#include "engine/math/Curve.h"
#include "shared/abilities/phases/BasePhaseData.h"

#include <cstdint>

namespace Zanter {

/// How a pawn moves and turns. Its settings hold the usual way, an ability brings its own for as long as it runs.
struct MovementPhaseData : BasePhaseData {
  /// Where the way comes from.
  enum class DisplacementTypes : int32_t {
    None,
    LocalSight,                  // straight on, as the limits below say
    InputSight,                  // the stick, seen from the pawn
    InputCameraRelative,         // the stick, seen from the camera
    HitDirection,                // away from whoever has hit it
    CameraSight,                 // where the camera looks, up and down as well
    FollowInstigatorProjectile,  // the server carries it
  };
  /// What the curve shapes: the whole speed, or the change from or to another one.
  enum class BlendType : int32_t { None, EaseIn, EaseOut };
  enum class MovementDefinitions : int32_t { MovementAsDistance, MovementAsVelocity };
  enum class RotationTypes : int32_t {
    None,
    RotateLocal,
    AlignToInput,
    AlignToCameraDir,
    AlignToTarget,
    PawnSettingDefault,
    AlignToHitDirection,
    AlignToBillboardTarget,
  };

  DisplacementTypes m_DisplacementType = DisplacementTypes::None;
  BlendType m_DisplacementBlendType = BlendType::None;
  Curve m_DisplacementCurve;  // over the phase, from 0 to 1; shapes nothing with fewer than two keys

  bool m_UseUnfilteredInput = false;  // else a stick that nearly points along an axis does so
  bool m_UseNormalizedInput = false;
  bool m_SnapshotInput = false;  // the stick counts as it was when the phase began
  Vec2 m_DefaultInput;           // and so it counts when it was let go then

  bool m_UseReachBillboardTargetMax = false;  // stops so close to whom it aims at
  float m_ReachBillboardTargetMax = 1.35f;

  bool m_UseSnap = false;  // draws the pawn to its target
  Vec2 m_SnapTimeRange;
  float m_SnapDistanceAcquired = 0;  // no target that is farther away
  float m_SnapDistance = 0;          // this far from it the pawn comes to stand

  MovementDefinitions m_MovementDefinition = MovementDefinitions::MovementAsDistance;
  float m_Front = 0, m_Back = 0, m_Right = 0, m_Left = 0, m_Up = 0, m_Down = 0;  // in metres, or metres per second

  RotationTypes m_RotationType = RotationTypes::None;
  float m_RotationSpeed = 0;  // in radians per second; of RotateLocal the whole turn

  bool IsSnapInTimeRange(float time) const { return m_SnapTimeRange.x <= time && time < m_SnapTimeRange.y; }
  float SnapDistanceAcquiredSqr() const { return m_SnapDistanceAcquired * m_SnapDistanceAcquired; }
  float ReachBillboardTargetDistanceMaxSqr() const { return m_ReachBillboardTargetMax * m_ReachBillboardTargetMax; }
  float GetSnapDuration() const { return m_SnapTimeRange.y - m_SnapTimeRange.x; }
  /// For whoever edits phases: whether the default input plays a part in this one.
  bool DisplayDefaultInput() const { return m_SnapshotInput && m_DisplacementType == DisplacementTypes::InputSight; }
  static void Describe(Schema<MovementPhaseData>& schema);
};

}  // namespace Zanter
