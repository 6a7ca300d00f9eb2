#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/match/camera/CameraParams.h"
#include "client/game/match/camera/CameraShake.h"
#include "engine/event/Event.h"
#include "engine/object/Node.h"

#include <array>
#include <memory>

namespace Engine {
class Camera;
}

namespace Zanter {

class CameraControllerBase;
class DroneBHV;
class PawnBase;
class PawnProto;
class PlayerBHV;

/// Moves the player's camera in a match. It is a component of the in-game camera's node and lets one of its controllers
/// move the camera after everything else has moved. The player's brain binds it to the pawn, and the pawn's
/// CameraHandler chooses the type of camera.
class CameraSystem : public ZanterBehaviour {
public:
  enum class CameraType : int32_t { Regular, BallCam, AutoCam, FreeCam, FocusCam, FPSCam, SplineCam, Count };
  enum class AimType : int32_t { Precise, Flick };
  enum class SpeedPostProcessStateType : int32_t { Always, Pump, Never = 4 };

  CameraSystem();
  ~CameraSystem() override;
  /// Returns the camera system of the arena that was loaded last, or null without an arena.
  static Ref<CameraSystem> InGame();

  /// `pawn` must exist until UnInitializeCamera. If the node `follow` is destroyed, the camera stays where it is.
  void InitializeCameraSystem(PawnBase& pawn, const Ref<Node>& follow);
  void UnInitializeCamera();
  bool IsInitialized() const { return m_Pawn != nullptr; }

  /// Does nothing if the type is already active. A negative `activationTime` selects the time of the camera's
  /// parameters.
  void SetCameraType(CameraType type, float activationTime = -1, bool resetRotation = false);
  CameraType GetCurrentCameraType() const { return m_currentCameraType; }
  bool IsBallCamEnabled() const { return m_currentCameraType == CameraType::BallCam; }
  bool IsFreeCamEnabled() const { return m_currentCameraType == CameraType::FreeCam; }
  CameraControllerBase& GetCurrentCamera() const { return *m_cameraControllerList[size_t(m_currentCameraType)]; }
  // Called when the camera should follow another pawn, or when the skater's visible body has changed.
  void UpdateLocalPlayer(PawnProto& pawn);
  void UpdateLocalPlayer(DroneBHV& drone);
  void UpdateLocalPlayer(PlayerBHV& player);
  /// The camera's position and rotation, without the look behind the player (m_QuickPeekBehind). Commands are relative
  /// to it.
  const Pose& GameplayCam() const { return m_GameplayCam; }

  /// The target that the ball camera keeps in view; may be null.
  void SetBallCamTarget(const Ref<Node>& target);
  /// The callback is called whenever the transition to a camera has finished.
  void RegisterToActivationCompletedEvent(const Event<>::Listener& callback) {
    CameraActivationCompletedEvent.Add(callback);
  }

  /// Changes take effect immediately, except for the smoothing, which changes with the next activation.
  RegularCameraParams& RegularCamParams() { return m_regularCameraParams; }
  const FocusCameraParams& GetFocusCameraParams() const { return m_focusCameraParams; }
  const FPSCameraParams& GetFPSCameraParams() const { return m_FPSCameraParams; }

  void ApplyKnockBackShake(Vec3 amount, float duration) { m_CamShake.Start(amount, duration); }
  /// Turns the view to the skater's direction when a race restarts.
  void OnTimeAttackReset();
  /// Shows the player's team from further away while it enters the arena.
  void OnEntranceStartEvent();

  bool m_QuickPeekBehind = false;
  bool m_UnLockTargetOnCamInput = true;  // turning the view by touch releases the locked target
  bool m_LockTargetReacquireAllowed = true;
  bool m_IsDrone = false;  // the player is a spectator
  Quat m_AimRotation;      // where the player aims, for the camera over the shoulder
  Quat m_AimAssistAimRotation;
  // Whether aim assist turns the view. InitializeCameraSystem resets both to the values of the scene.
  bool m_DoHorizontalCameraAdhesion = true, m_DoVerticalCameraAdhesion = true;

  // Settings for post-processing effects that depend on speed. There are no such effects yet.
  SpeedPostProcessStateType m_SpeedPostProcessActiveStates = SpeedPostProcessStateType::Always;
  Curve m_SpeedPostProcessSpeedCurve;
  float m_SpeedPostProcessMinSpeed = 10, m_SpeedPostProcessMaxSpeed = 25, m_SpeedPostProcessLerpSpeed = 2;
  float m_SpeedPostProcessWeight = 0;

  // Used by the controllers

  PawnBase* Pawn() const { return m_Pawn; }
  const Node& Followed() const { return *m_LocalPlayerTransform; }
  Camera& CameraObject() const { return *m_camera; }
  bool IsControlledByGamepad() const;
  Vec3 Shake() const { return m_CamShake.Offset(); }

  Pose m_CamTarget;  // the point that is looked at and the direction of the view
  Event<> CameraActivationCompletedEvent;

  static void Describe(Schema<CameraSystem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnLateUpdate(float deltatime) override;
  void OnEntranceEndEvent();
  void WatchEntrance(const RegularCameraParams& params, float activationTime);

  // Order of drawing: menus may stay loaded, and their cameras have order 0.
  static constexpr int BehindMenus = -1, BeforeMenus = 1;

  CameraType m_DefaultCameraType = CameraType::Regular;
  RegularCameraParams m_regularCameraParams, m_autoCameraParams, m_arenaEntranceCameraParams;
  BallCameraParams m_ballCameraParams;
  FreeCameraParams m_freeCameraParams;
  FocusCameraParams m_focusCameraParams;
  FPSCameraParams m_FPSCameraParams;
  SplineCameraParams m_SplineCameraParams;
  float m_TimeAttackCameraActivationTimer = 0.5f;
  bool m_CamAdhesionHorizontalActive = true, m_CamAdhesionVerticalActive = true;

  Ref<Camera> m_camera;
  PawnBase* m_Pawn = nullptr;
  Ref<Node> m_LocalPlayerTransform;
  Pose m_GameplayCam;
  CameraShake m_CamShake;
  CameraType m_currentCameraType = CameraType::Regular;
  std::array<std::unique_ptr<CameraControllerBase>, size_t(CameraType::Count)> m_cameraControllerList;
};

}  // namespace Zanter
