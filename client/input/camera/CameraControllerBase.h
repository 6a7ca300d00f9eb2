#pragma once
#include "client/input/camera/CameraDrag.h"
#include "client/input/camera/CameraParams.h"
#include "client/netcode/ticks/ControlInputClass.h"
#include "engine/math/Pose.h"

namespace Zanter {

class CameraSystem;
class PawnProto;

/// One way to look at the player's pawn. It moves two things in each frame: the target, which is a point with the
/// direction of the view, and then the camera. When it takes over, it begins softly.
class CameraControllerBase {
public:
  CameraControllerBase(CameraSystem& system, const BaseCameraParams& params)
      : m_cameraSystem(system), m_baseCameraParams(&params) {}
  CameraControllerBase(const CameraControllerBase&) = delete;
  virtual ~CameraControllerBase() = default;

  /// A negative duration stands for that of the parameters.
  virtual void Activate(float duration, bool resetRotation);
  /// Another camera takes over.
  virtual void Deactivate() {}
  void LateUpdate(float deltaTime);
  /// The view over the shoulder.
  Pose QuickPeek() const;

  /// The player turns the camera with a finger.
  bool HasCamMovement() const { return m_drag.HasMoved(); }

protected:
  virtual void UpdateTargetPosition() = 0;
  /// As the player wants it, or by itself.
  virtual void UpdateTargetRotation(float deltaTime);
  /// Whether the player turns the view at present.
  virtual bool IsFreeCamEnabled() const;
  virtual void UpdateCameraPosition(float deltaTime) = 0;
  /// Looks at the target.
  virtual void UpdateCameraRotation(float deltaTime);
  virtual void UpdateCameraFov(float deltaTime);
  virtual float GetTargetFov() const { return m_baseCameraParams->m_fovRange.x; }
  /// How far behind the target the camera belongs.
  virtual float GetDistance() const { return 0; }

  /// A view that is turned by what the player does in this frame. Call it once in each.
  Quat TurnFreely(Quat view, float deltaTime);
  const ControlInputClass& Input() const;
  /// None when the player isn't a skater.
  PawnProto* Skater() const;
  Vec3 PlaceBehindTarget(Quat view) const;
  /// The place, or where a wall is in the way to it.
  Vec3 StopAtWalls(Vec3 from, Vec3 to) const;
  void SetBaseParams(const BaseCameraParams& params) { m_baseCameraParams = &params; }

  CameraSystem& m_cameraSystem;
  bool m_isActivating = false;
  float m_curSmoothLookAt = 0, m_curSmoothCamPos = 0;
  Vec3 m_curDirectionToFollowAligned;  // where a view turns by itself; 0: north

private:
  void UpdateSmoothing(float deltaTime);
  Quat TurnToFollow(Quat view) const;
  Vec2 ComputeNewCamSpeed(float deltaTime);
  Vec2 ComputeInputSpeed(float deltaTime);
  Vec2 ComputeNewCamSpeedFromAdhesion(Vec2 speed) const;

  const BaseCameraParams* m_baseCameraParams;
  float m_activationDuration = 0, m_smoothingRemainingTime = 0;
  float m_curSmoothFollowTargetYawRot = 0, m_curSmoothFollowTargetPitchRot = 0;
  CameraDrag m_drag;
};

/// Wraps an angle of a full circle into -180 to 180.
constexpr float ComputeCorrectedAngle(float degrees) {
  if (degrees > 180) degrees -= 360;
  return degrees <= -180 ? degrees + 360 : degrees;
}

}  // namespace Zanter
