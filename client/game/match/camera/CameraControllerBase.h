#pragma once
#include "client/game/match/camera/CameraDrag.h"
#include "client/game/match/camera/CameraParams.h"
#include "engine/math/Pose.h"
#include "shared/netcode/ticks/ControlInputClass.h"

namespace Engine {
class Camera;
class Input;
}  // namespace Engine

namespace Zanter {

class CameraSystem;
class PawnProto;

/// One way to look at the player's pawn. It moves two things in each frame: the target, which is a point with the
/// direction of the view, and then the camera. When it takes over, it begins softly.
class CameraControllerBase {
public:
  /// Of the target above the pawn, and of the camera behind the target.
  struct Offset {
    float m_vertical, m_horizontal;
  };

  CameraControllerBase(CameraSystem& system, const BaseCameraParams& params)
      : m_cameraSystem(system),
        m_DefaultFov(params.m_fovRange.x),
        m_baseCameraParams(&params),
        m_FovZoomInSpeed(params.m_FovZoomInSpeed),
        m_FovZoomOutSpeed(params.m_FovZoomOutSpeed) {}
  CameraControllerBase(const CameraControllerBase&) = delete;
  virtual ~CameraControllerBase() = default;

  /// Whenever the camera system is bound to a pawn.
  virtual void Initialize() {}
  virtual void OnDestroying() {}
  /// A negative duration stands for that of the parameters.
  virtual void Activate(float duration, bool resetRotation);
  /// Another camera takes over.
  virtual void Deactivate() {}
  void LateUpdate(float deltaTime);
  /// The view over the shoulder.
  Pose QuickPeek() const;

  /// The player turns the camera with a finger.
  bool HasCamMovement() const { return m_drag.HasMoved(); }
  /// How fast the player and aim assist turn the view in this frame, in degrees per second to the right and down. It
  /// uses up the finger's way, so call it once in each.
  Vec2 ComputeNewCamSpeed(float deltaTime);

  Camera& CameraObject() const;
  const BaseCameraParams& Params() const { return *m_baseCameraParams; }

  // How strongly aim assist pulls: at all, while the player turns, and while he moves. Each activation takes them from
  // the skater's settings.
  float m_AdhesionSpeedLevel = 1, m_AdhesionOnCamera = 1, m_AdhesionOnMovement = 1;

protected:
  virtual void UpdateTargetPosition() = 0;
  /// As the player wants it, or by itself.
  virtual void UpdateTargetRotation(float deltaTime);
  /// Whether the player turns the view at present.
  virtual bool IsFreeCamEnabled() const;
  virtual void UpdateTargetRotationInFreeCam(float deltaTime);
  /// A part of the way in each frame.
  virtual void UpdateTargetRotationInFollowAligned();
  virtual float GetDesiredFollowAlignedPitchAngle() const { return 0; }
  virtual void UpdateCameraPosition(float deltaTime) = 0;
  /// Looks at the target.
  virtual void UpdateCameraRotation(float deltaTime);
  virtual void HardLookAt();
  virtual void SmoothedLookAt(float deltaTime);
  virtual void UpdateCameraFov(float deltaTime);
  virtual float GetTargetFov() const { return m_DefaultFov; }
  /// How far behind the target the camera belongs.
  virtual float GetDistance() const { return 0; }

  /// A view that is turned by what the player does in this frame. Call it once in each.
  Quat TurnFreely(Quat view, float deltaTime);
  const ControlInputClass& Input() const;
  /// For what commands don't carry.
  Engine::Input& Devices() const;
  /// 1 while the first is pressed, else -1 while the second is.
  float Direction(ClientButtonType more, ClientButtonType less) const;
  /// The frame's time in the game, where the updates are given real time.
  float ScaledDeltaTime() const;
  /// Goes along with the pawn, and on the way catches up with where the camera belongs.
  Vec3 Glide(Vec3 to, float deltaTime);
  /// Glides there while it takes over; after that it is there at once.
  void MoveTo(Vec3 place, float deltaTime);
  /// By so many degrees while a zoom button is pressed.
  void ZoomManually(float step, Vec2 fovRange);
  /// None when the player isn't a skater.
  PawnProto* Skater() const;
  Vec3 PlaceBehindTarget(Quat view) const;
  /// The place, or where a wall is in the way to it.
  Vec3 StopAtWalls(Vec3 from, Vec3 to) const;
  void SetBaseParams(const BaseCameraParams& params) { m_baseCameraParams = &params; }

  CameraSystem& m_cameraSystem;
  const float m_DefaultFov;  // like the zoom speeds, that of the first parameters
  bool m_isActivating = false;
  float m_curSmoothLookAt = 0, m_curSmoothCamPos = 0;
  Vec3 m_curDirectionToFollowAligned;  // where a view turns by itself; 0: north

private:
  void UpdateSmoothing(float deltaTime);
  Quat LookAtTarget() const;
  Vec2 ComputeInputSpeed(float deltaTime);
  Vec2 ComputeNewCamSpeedFromAdhesion(Vec2 speed) const;

  const BaseCameraParams* m_baseCameraParams;
  const float m_FovZoomInSpeed, m_FovZoomOutSpeed;
  float m_activationDuration = 0, m_smoothingRemainingTime = 0;
  float m_curSmoothFollowTargetYawRot = 0, m_curSmoothFollowTargetPitchRot = 0;
  Vec3 m_localPlayerPositionLastFrame;
  CameraDrag m_drag;
};

/// Wraps an angle of a full circle into -180 to 180.
constexpr float ComputeCorrectedAngle(float degrees) {
  if (degrees > 180) degrees -= 360;
  return degrees <= -180 ? degrees + 360 : degrees;
}

}  // namespace Zanter
