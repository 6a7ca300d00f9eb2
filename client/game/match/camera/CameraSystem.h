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

/// The player's eyes in a match. It stands beside the in-game camera and lets one of its controllers move it, after
/// everything else has moved. The player's brain binds it to the pawn, and the pawn's CameraHandler chooses the camera.
class CameraSystem : public ZanterBehaviour {
public:
  enum class CameraType : int32_t { Regular, BallCam, AutoCam, FreeCam, FocusCam, FPSCam, SplineCam, Count };
  enum class AimType : int32_t { Precise, Flick };
  enum class SpeedPostProcessStateType : int32_t { Always, Pump, Never = 4 };

  CameraSystem();
  ~CameraSystem() override;
  /// That of the newest arena; none without one.
  static Ref<CameraSystem> InGame();

  /// Both must last until UnInitializeCamera; once the node is gone, the camera stays where it is.
  void InitializeCameraSystem(PawnBase& pawn, const Ref<Node>& follow);
  void UnInitializeCamera();
  bool IsInitialized() const { return m_Pawn != nullptr; }

  /// Does nothing when it is that already. A negative time stands for that of the camera's parameters.
  void SetCameraType(CameraType type, float activationTime = -1, bool resetRotation = false);
  CameraType GetCurrentCameraType() const { return m_currentCameraType; }
  bool IsBallCamEnabled() const { return m_currentCameraType == CameraType::BallCam; }
  bool IsFreeCamEnabled() const { return m_currentCameraType == CameraType::FreeCam; }
  CameraControllerBase& GetCurrentCamera() const { return *m_cameraControllerList[size_t(m_currentCameraType)]; }
  // It follows another pawn, or the skater shows another body.
  void UpdateLocalPlayer(PawnProto& pawn);
  void UpdateLocalPlayer(DroneBHV& drone);
  void UpdateLocalPlayer(PlayerBHV& player);
  /// The player looks from here, and his commands count from here, also while the picture shows what is behind him.
  const Pose& GameplayCam() const { return m_GameplayCam; }

  /// What the ball camera keeps in view; none: nothing.
  void SetBallCamTarget(const Ref<Node>& target);
  /// Called whenever a camera has taken over.
  void RegisterToActivationCompletedEvent(const Event<>::Listener& callback) {
    CameraActivationCompletedEvent.Add(callback);
  }

  /// Changes count at once, the smoothing from the next activation on.
  RegularCameraParams& RegularCamParams() { return m_regularCameraParams; }
  const FocusCameraParams& GetFocusCameraParams() const { return m_focusCameraParams; }
  const FPSCameraParams& GetFPSCameraParams() const { return m_FPSCameraParams; }

  void ApplyKnockBackShake(Vec3 amount, float duration) { m_CamShake.Start(amount, duration); }
  /// A race begins anew: the player looks where his skater looks.
  void OnTimeAttackReset();
  /// The player watches his team come in, from further away.
  void OnEntranceStartEvent();

  bool m_QuickPeekBehind = false;
  bool m_UnLockTargetOnCamInput = true;  // a finger that turns the view lets go of the target
  bool m_LockTargetReacquireAllowed = true;
  bool m_IsDrone = false;  // the player watches others
  Quat m_AimRotation;      // where the player aims, for the camera over his shoulder
  Quat m_AimAssistAimRotation;
  // Whether aim assist pulls the view. Each initialization sets them back to what the scene says.
  bool m_DoHorizontalCameraAdhesion = true, m_DoVerticalCameraAdhesion = true;

  // For effects that the picture gets with speed.
  SpeedPostProcessStateType m_SpeedPostProcessActiveStates = SpeedPostProcessStateType::Always;
  Curve m_SpeedPostProcessSpeedCurve;
  float m_SpeedPostProcessMinSpeed = 10, m_SpeedPostProcessMaxSpeed = 25, m_SpeedPostProcessLerpSpeed = 2;
  float m_SpeedPostProcessWeight = 0;

  // For the controllers -----------------------------------------------------------------------------------------------

  PawnBase* Pawn() const { return m_Pawn; }
  const Node& Followed() const { return *m_LocalPlayerTransform; }
  Camera& CameraObject() const { return *m_camera; }
  bool IsSteeredByGamepad() const;
  Vec3 Shake() const { return m_CamShake.Offset(); }

  Pose m_CamTarget;  // the point that is looked at, and the direction of the view
  Event<> CameraActivationCompletedEvent;

  static void Describe(Schema<CameraSystem>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override;
  void OnLateUpdate(float deltatime) override;
  void OnEntranceEndEvent();
  void WatchEntrance(const RegularCameraParams& params, float activationTime);

  // Menus may stay loaded, and their cameras have order 0.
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
