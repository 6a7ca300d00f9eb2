#pragma once
#include "engine/math/Curve.h"
#include "shared/abilities/phases/BasePhaseData.h"

#include <cstdint>

namespace Zanter {

/// Describes how a pawn moves and turns. The pawn's settings contain the default; an ability can replace it while it
/// runs.
struct MovementPhaseData : BasePhaseData {
  /// Source of the movement's direction.
  enum class DisplacementTypes : int32_t {
    None,
    LocalSight,                  // straight ahead, by the distances or speeds below
    InputSight,                  // the stick's direction, relative to the pawn
    InputCameraRelative,         // the stick's direction, relative to the camera
    HitDirection,                // away from the pawn that dealt the hit
    CameraSight,                 // the camera's view direction, including up and down
    FollowInstigatorProjectile,  // the server moves the pawn along with the instigator's projectile
  };
  /// What the displacement curve scales: the whole speed (None), or the transition from or to another speed.
  enum class BlendType : int32_t { None, EaseIn, EaseOut };
  enum class MovementDefinitions : int32_t { MovementAsDistance, MovementAsVelocity };
  enum class RotationTypes : int32_t {
    None,
    RotateLocal,             // about the vertical axis, by the total angle m_RotationSpeed
    AlignToInput,            // to the stick's direction
    AlignToCameraDir,        // like AlignToTarget if the pawn is locked on to a target, else to the camera's view
    AlignToTarget,           // to the target that the pawn is locked on to
    PawnSettingDefault,      // as the pawn's settings define
    AlignToHitDirection,     // to the attacker who has hit the pawn
    AlignToBillboardTarget,  // to the target that the player aims at
  };

  DisplacementTypes m_DisplacementType = DisplacementTypes::None;
  BlendType m_DisplacementBlendType = BlendType::None;
  Curve m_DisplacementCurve;  // input: progress of the phase, from 0 to 1; has no effect with fewer than two keys

  bool m_UseUnfilteredInput = false;  // if false, a stick that points almost along an axis is snapped to it
  bool m_UseNormalizedInput = false;
  /// The pawn keeps moving in the direction that the stick had in the first tick of the phase, whatever the player does
  /// with the stick afterwards.
  bool m_SnapshotInput = false;
  /// Used instead of the stick if it was centred in that tick. For example, a dodge without a direction leads
  /// backwards.
  Vec2 m_DefaultInput;

  /// Stops the movement while the pawn that the player aims at is within m_ReachBillboardTargetMax metres, so that an
  /// attack that moves the attacker forwards ends in front of its target.
  bool m_UseReachBillboardTargetMax = false;
  float m_ReachBillboardTargetMax = 1.35f;

  bool m_UseSnap = false;  // pulls the pawn towards its target
  Vec2 m_SnapTimeRange;
  float m_SnapDistanceAcquired = 0;  // targets farther away than this are ignored, in metres
  float m_SnapDistance = 0;          // distance from the target at which the pawn stops, in metres

  MovementDefinitions m_MovementDefinition = MovementDefinitions::MovementAsDistance;
  float m_Front = 0, m_Back = 0, m_Right = 0, m_Left = 0, m_Up = 0, m_Down = 0;  // in metres, or metres per second

  RotationTypes m_RotationType = RotationTypes::None;
  float m_RotationSpeed = 0;  // in radians per second; for RotateLocal the whole angle

  bool IsSnapInTimeRange(float time) const { return m_SnapTimeRange.x <= time && time < m_SnapTimeRange.y; }
  float SnapDistanceAcquiredSqr() const { return m_SnapDistanceAcquired * m_SnapDistanceAcquired; }
  float ReachBillboardTargetDistanceMaxSqr() const { return m_ReachBillboardTargetMax * m_ReachBillboardTargetMax; }
  float GetSnapDuration() const { return m_SnapTimeRange.y - m_SnapTimeRange.x; }
  /// Returns whether the default input is used in this phase. An editor can hide it otherwise.
  bool DisplayDefaultInput() const { return m_SnapshotInput && m_DisplacementType == DisplacementTypes::InputSight; }
  static void Describe(Schema<MovementPhaseData>& schema);
};

}  // namespace Zanter
