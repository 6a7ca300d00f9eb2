#pragma once
#include "client/game/input/brain/BrainClient.h"
#include "engine/object/Node.h"

namespace Zanter {

class DroneBHV;

/// The brain of a spectator. It passes the input to the drone and switches between camera views.
class BrainDroneClient final : public BrainClient {
public:
  enum class DroneCameraType : int32_t {
    FreeCam,     // the camera is behind the drone
    BallCam,     // the drone looks at the ball
    PlayerCam,   // the drone looks at a player
    CockPitCam,  // the camera is behind a player
  };

  explicit BrainDroneClient(DroneBHV& drone);

  DroneCameraType CameraType() const { return m_droneCameraType; }
  /// Returns the player whom a view follows. Null while the spectator flies freely.
  const Zanter::PawnProto* FollowedPlayer() const;
  bool IsBallCamToggledOn() const { return m_ballCamToggledOn; }
  /// These switch to a view that is closer to a player, and back again.
  void EnterDifferentDroneCam();
  void BackOutofDroneCamType();
  void EnableBallCamMode();
  void ExitBallCamMode();
  /// Switches from following a player to flying freely, or from any other view to following the next player.
  void ChangeDroneCamType();
  /// Follows the next (1), the previous (-1) or the first (0) player. Without players, the target stays the same.
  void UpdateTarget(int32_t cycleSide);
  void OnCameraActivationCompleted();

private:
  void PreUpdateInternal(float deltaTime) override;
  void ReadDroneButtons();
  Ref<ProtoNetworkComponent> UpdateFollowPlayerMode(int32_t cycleSide) const;
  void FollowPlayer(int32_t cycleSide);
  void FlyFreely();
  void ShowDrone(bool show) const;
  template <class Button> bool HasJustBeenPressed(Button button) const {
    return m_newInput.IsButtonPressed(button) && !m_spectatorInput.IsButtonPressed(button);
  }

  DroneBHV& m_droneBHV;
  Ref<ProtoNetworkComponent> m_playerTarget;
  Ref<Node> m_currentTarget;           // the player's body, while a view follows it
  ControlInputClass m_spectatorInput;  // input of the previous frame
  DroneCameraType m_droneCameraType = DroneCameraType::FreeCam;
  bool m_ballCamToggledOn = false;
};

}  // namespace Zanter
