#pragma once
#include "shared/pawn/core/BaseHandler.h"
#include "shared/pawn/core/PawnContext.h"

#include <optional>
#include <utility>

namespace Zanter {

class CameraSpline;
class CameraSystem;
enum class POV : int32_t;

/// What a skater's abilities and the server want of its player's camera. In each frame it reads the pawn's context, and
/// then the camera changes its kind, the skater its visible body, and the view has a target to keep to.
///
/// Every skater has one, but only that of this client's player acts.
class CameraHandler final : public BaseHandler {
public:
  /// None on a server, where nobody looks.
  static CameraHandler* Of(const PawnProto& pawn);

  HandlerID GetHandlerID() const override { return HandlerID::Camera; }
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  void OnUpdate(float deltaTime, PawnContext& context) override;

  bool HasTarget() const { return m_CurrentTargetID != PawnContext::NoTarget; }
  /// Of the skater that the view keeps to.
  const Ref<Node>& TargetTransform() const { return m_TargetTransform; }
  uint32_t CurrentTargetID() const { return m_CurrentTargetID; }
  /// None without a target.
  PawnProto* CurrentTarget() const;

  // What the abilities wanted when the handler last looked, in this frame.
  const CameraPhaseData* CurrentCameraPhaseData() const { return m_CurrentCameraPhaseData; }
  CameraPhaseData::CameraModeTypes CurrentCameraModeType() const { return m_CurrentCameraModeType; }
  POV CurrentPOV() const;
  /// In degrees; 0: none.
  int32_t TargetFovOverride() const { return m_TargetFovOverride; }
  bool IsFollowingTarget() const { return m_IsFollowingTarget; }
  bool IsFollowingHitDirection() const { return m_IsFollowingHitDirection; }
  float FollowingHitDirectionSpeed() const { return m_FollowingHitDirectionSpeed; }
  bool IsCameraControlDisabled() const { return m_IsCameraControlDisabled; }
  bool DoLookAt() const { return m_DoLookAt; }
  bool NewCameraPhaseDataStarted() const { return m_NewCameraPhaseDataStarted; }
  /// Along which the camera flies, or flew last. May be none.
  const Ref<Zanter::CameraSpline>& CameraSpline() const { return m_CameraSpline; }

  /// The server turns the view. What is no rotation is ignored.
  void SetRotationOverride(Quat rotation);
  bool HasRotationOverride() const { return m_RotationOverride.has_value(); }
  /// Only once.
  std::optional<Quat> GetRotationOverride() { return std::exchange(m_RotationOverride, {}); }

private:
  void OnInitialize(PawnProto&) override {}

  void UpdateType(const PawnContext& context);
  Ref<Zanter::CameraSpline> ResolveSpline(const CameraPhaseData* phase) const;
  void CopyWishes(const PawnContext& context);
  static POV ComputeDesiredPOV(const PawnContext& context);

  void SetTarget(const PawnContext& context);
  void TakeTarget(uint32_t networkId, bool isLocked);
  void RemoveTarget();
  void UpdateCameraTarget(const PawnContext& context);
  bool CanKeepTarget(const PawnContext& context) const;

  Ref<CameraSystem> m_CameraSystem;  // none before the arena has one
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
