#pragma once
#include "shared/pawn/core/BaseHandler.h"
#include "shared/pawn/core/PawnContext.h"

#include <optional>
#include <utility>

namespace Zanter {

class CameraSpline;
class CameraSystem;
enum class POV : int32_t;

/// Collects what the skater's abilities and the server request from the player's camera. In each frame it reads the
/// pawn's context and sets the type of camera, the skater's visible body, and the target that the view follows.
///
/// Every skater has this handler, but it only acts for the player of this client.
class CameraHandler final : public BaseHandler {
public:
  /// Returns null on a server, where pawns have no camera.
  static CameraHandler* Of(const PawnProto& pawn);

  HandlerID GetHandlerID() const override { return HandlerID::Camera; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  void OnUpdate(float deltaTime, PawnContext& context) override;

  bool HasTarget() const { return m_CurrentTargetID != PawnContext::NoTarget; }
  /// The node of the skater that the view follows. Null if the view follows no target.
  const Ref<Node>& TargetTransform() const { return m_TargetTransform; }
  uint32_t CurrentTargetID() const { return m_CurrentTargetID; }
  /// Null if the view follows no target.
  PawnProto* CurrentTarget() const;

  // What the pawn's abilities request from the camera in this frame.
  const CameraPhaseData* CurrentCameraPhaseData() const { return m_CurrentCameraPhaseData; }
  CameraPhaseData::CameraModeTypes CurrentCameraModeType() const { return m_CurrentCameraModeType; }
  POV CurrentPOV() const;
  /// In degrees; 0 if the field of view isn't overridden.
  int32_t TargetFovOverride() const { return m_TargetFovOverride; }
  bool IsFollowingTarget() const { return m_IsFollowingTarget; }
  bool IsFollowingHitDirection() const { return m_IsFollowingHitDirection; }
  /// The view turns by a share of the remaining angle in 1/60 s. This is how fast the share grows, per second.
  float FollowingHitDirectionSpeed() const { return m_FollowingHitDirectionSpeed; }
  bool IsCameraControlDisabled() const { return m_IsCameraControlDisabled; }
  bool DoLookAt() const { return m_DoLookAt; }
  bool NewCameraPhaseDataStarted() const { return m_NewCameraPhaseDataStarted; }
  /// The spline along which the camera moves or moved last. May be null.
  const Ref<Zanter::CameraSpline>& CameraSpline() const { return m_CameraSpline; }

  /// Sets the view to a rotation that the server requests. Ignores invalid rotations.
  void SetRotationOverride(Quat rotation);
  bool HasRotationOverride() const { return m_RotationOverride.has_value(); }
  /// Returns the requested rotation and clears it.
  std::optional<Quat> GetRotationOverride() { return std::exchange(m_RotationOverride, {}); }

private:
  void OnInitialize(PawnProto&) override {}

  void UpdateType(const PawnContext& context);
  Ref<Zanter::CameraSpline> ResolveSpline(const CameraPhaseData* phase) const;
  void CopyRequests(const PawnContext& context);
  static POV ComputeDesiredPOV(const PawnContext& context);

  void SetTarget(const PawnContext& context);
  void TakeTarget(uint32_t networkId, bool isLocked);
  void RemoveTarget();
  void UpdateCameraTarget(const PawnContext& context);
  bool CanKeepTarget(const PawnContext& context) const;

  Ref<CameraSystem> m_CameraSystem;  // null until the arena has a camera
  CameraPhaseData::CameraModeTypes m_CurrentCameraModeType = CameraPhaseData::CameraModeTypes::FirstPerson;
  uint32_t m_CurrentTargetID = PawnContext::NoTarget;
  Ref<Node> m_TargetTransform;
  std::optional<Quat> m_RotationOverride;
  Ref<Zanter::CameraSpline> m_CameraSpline;

  const CameraPhaseData* m_CurrentCameraPhaseData = nullptr;
  int32_t m_TargetFovOverride = 0;
  float m_FollowingHitDirectionSpeed = 0;
  bool m_IsFollowingTarget = false, m_IsFollowingHitDirection = false;
  bool m_IsCameraControlDisabled = false, m_DoLookAt = false, m_NewCameraPhaseDataStarted = false;
};

}  // namespace Zanter
