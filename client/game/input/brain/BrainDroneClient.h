#pragma once
#include "client/game/input/brain/BrainClient.h"
#include "engine/object/Node.h"

namespace Zanter {

class DroneBHV;

/// The brain of a spectator. It hands his input to the drone, and switches between his views.
class BrainDroneClient final : public BrainClient {
public:
  enum class DroneCameraType : int32_t {
    FreeCam,     // behind the drone
    BallCam,     // past the drone, at the ball
    PlayerCam,   // past the drone, at a player
    CockPitCam,  // behind that player
  };

  explicit BrainDroneClient(DroneBHV& drone);

  DroneCameraType CameraType() const { return m_droneCameraType; }
  bool IsBallCamToggledOn() const { return m_ballCamToggledOn; }
  /// One step closer to a player, and one step back.
  void EnterDifferentDroneCam();
  void BackOutofDroneCamType();
  void EnableBallCamMode();
  void ExitBallCamMode();
  /// From following a player to flying freely; from anything else to following the next player.
  void ChangeDroneCamType();
  /// Follows the next (1), the previous (-1) or the first (0) player. Without any, the target stays as it is.
  void UpdateTarget(int32_t cycleSide);
  void OnCameraActivationCompleted();

private:
  void PreUpdateInternal(float deltaTime) override;
  Ref<ProtoNetworkComponent> UpdateFollowPlayerMode(int32_t cycleSide) const;
  void FollowPlayer(int32_t cycleSide);
  void FlyFreely();
  void ShowDrone(bool show) const;
  template <class Button> bool HasJustBeenPressed(Button button) const {
    return m_newInput.IsButtonPressed(button) && !m_spectatorInput.IsButtonPressed(button);
  }

  DroneBHV& m_droneBHV;
  Ref<ProtoNetworkComponent> m_playerTarget;
  Ref<Node> m_currentTarget;           // his body, while a view follows it
  ControlInputClass m_spectatorInput;  // of the frame before
  DroneCameraType m_droneCameraType = DroneCameraType::FreeCam;
  bool m_ballCamToggledOn = false;
};

}  // namespace Zanter
