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

/// Base of all cameras that film the player's pawn. In each frame it first moves the target (the point that is looked
/// at, and the direction of the view) and then the camera. After an activation it moves smoothly to its new position.
class CameraControllerBase {
public:
  /// Height of the target above the pawn, and distance of the camera behind the target.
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

  /// Called whenever the camera system is bound to a pawn.
  virtual void Initialize() {}
  virtual void OnDestroying() {}
  /// `duration` is that of the transition, in seconds. If it is negative, the one in the parameters is used. With
  /// `resetRotation`, a RegularCameraController starts with the pitch in its parameters.
  virtual void Activate(float duration, bool resetRotation);
  /// Called when another camera takes over.
  virtual void Deactivate() {}
  void LateUpdate(float deltaTime);
  /// The position and rotation of the camera when the player looks behind.
  Pose QuickPeek() const;

  /// Whether the player has turned the camera by touch.
  bool HasCamMovement() const { return m_drag.HasMoved(); }
  /// Makes HasCamMovement ignore how far a finger on the screen has moved so far.
  void ForgetCamMovement() { m_drag.Reset(); }
  /// Returns how fast the player and aim assist turn the view in this frame, in degrees per second to the right and
  /// down. Call it only once per frame, because it consumes the finger's movement.
  Vec2 ComputeNewCamSpeed(float deltaTime);

  Camera& CameraObject() const;
  const BaseCameraParams& Params() const { return *m_baseCameraParams; }

  // Strength of aim assist: in general, while the player turns, and while they move. Each activation resets the values
  // to the skater's settings.
  float m_AdhesionSpeedLevel = 1, m_AdhesionOnCamera = 1, m_AdhesionOnMovement = 1;

protected:
  virtual void UpdateTargetPosition() = 0;
  /// Turns the view by the player's input, or automatically.
  virtual void UpdateTargetRotation(float deltaTime);
  /// Whether the player is turning the view.
  virtual bool IsFreeCamEnabled() const;
  virtual void UpdateTargetRotationInFreeCam(float deltaTime);
  /// Turns the view by a share of the remaining angle in each frame.
  virtual void UpdateTargetRotationInFollowAligned();
  virtual float GetDesiredFollowAlignedPitchAngle() const { return 0; }
  virtual void UpdateCameraPosition(float deltaTime) = 0;
  /// Turns the camera to the target.
  virtual void UpdateCameraRotation(float deltaTime);
  virtual void HardLookAt();
  virtual void SmoothedLookAt(float deltaTime);
  virtual void UpdateCameraFov(float deltaTime);
  virtual float GetTargetFov() const { return m_DefaultFov; }
  /// Distance of the camera behind the target, in metres.
  virtual float GetDistance() const { return 0; }

  /// Returns the next frame's view while the view turns to `to`. `part` is the share of the remaining angle. The
  /// horizon stays level, and successive pictures overlap, so that players keep their orientation.
  static Quat TurnTowards(Quat from, Quat to, float part, float deltaTime);
  /// Returns `view` turned by the player's input of this frame. Call it only once per frame.
  Quat TurnFreely(Quat view, float deltaTime);
  const ControlInputClass& Input() const;
  /// For input that isn't part of the pawn's commands.
  Engine::Input& Devices() const;
  /// Returns 1 while `more` is pressed, -1 while `less` is pressed, otherwise 0.
  float Direction(ClientButtonType more, ClientButtonType less) const;
  /// Duration of the frame in game time. The `deltaTime` of the updates is real time.
  float ScaledDeltaTime() const;
  /// Returns a position that moves along with the pawn and gradually approaches `to`.
  Vec3 Glide(Vec3 to, float deltaTime);
  /// Moves the camera gradually to `position` during the transition from another camera, and immediately after it.
  void MoveTo(Vec3 position, float deltaTime);
  /// Changes the field of view by `step` degrees while a zoom button is pressed.
  void ZoomManually(float step, Vec2 fovRange);
  /// Null if the player isn't a skater.
  PawnProto* Skater() const;
  Vec3 PositionBehindTarget(Quat view) const;
  /// Returns `to`, or the position in front of the first wall on the way there.
  Vec3 StopAtWalls(Vec3 from, Vec3 to) const;
  void SetBaseParams(const BaseCameraParams& params) { m_baseCameraParams = &params; }

  CameraSystem& m_cameraSystem;
  const float m_DefaultFov;  // taken from the parameters of the constructor, like the zoom speeds
  bool m_isActivating = false;
  // Speeds at which the camera approaches its rotation and position. They grow from 0 during the transition.
  float m_curSmoothLookAt = 0, m_curSmoothCamPos = 0;
  Vec3 m_curDirectionToFollowAligned;  // direction of views that turn automatically; 0 means the world's z axis

private:
  void UpdateSmoothing(float deltaTime);
  Vec2 ComputeInputSpeed(float deltaTime);
  Vec2 ComputeNewCamSpeedFromAdhesion(Vec2 speed) const;

  const BaseCameraParams* m_baseCameraParams;
  const float m_FovZoomInSpeed, m_FovZoomOutSpeed;
  float m_activationDuration = 0, m_smoothingRemainingTime = 0;
  float m_curSmoothFollowTargetYawRot = 0, m_curSmoothFollowTargetPitchRot = 0;
  Vec3 m_localPlayerPositionLastFrame;
  CameraDrag m_drag;
};

/// Converts an angle from 0 to 360 degrees to the range -180 to 180.
constexpr float ComputeCorrectedAngle(float degrees) {
  if (degrees > 180) degrees -= 360;
  return degrees <= -180 ? degrees + 360 : degrees;
}

}  // namespace Zanter
