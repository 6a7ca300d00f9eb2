#include "client/game/input/brain/BrainDroneClient.h"

#include "base/events/GameplayEvents.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/pawn/drone/DroneVisual.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"

namespace Zanter {
namespace {

using namespace InputActionIds;

/// A spectator has no fight, so its buttons change the view.
constexpr std::pair<ClientButtonType, Action> ViewButtons[] = {
    {ClientButtonType::SpectateToggleCamera, TargetLock},
    {ClientButtonType::DroneNextPlayer, Attack},
    {ClientButtonType::DronePrevPlayer, Block},
};

void SwitchCamera(CameraSystem& cameras, CameraSystem::CameraType type) { cameras.SetCameraType(type, -1, true); }
/// Moves the camera behind the skater that it follows.
void LookWithSkater(CameraSystem& cameras) { cameras.m_CamTarget.m_rotation = cameras.Followed().Rotation(); }

}  // namespace

std::unique_ptr<BrainClient> MakePlayersBrain(PawnBase& pawn, const std::vector<Ref<ProtoNetworkComponent>>& skaters) {
  if (auto* skater = dynamic_cast<PawnProto*>(&pawn)) return std::make_unique<BrainProtoClient>(*skater, skaters);
  return std::make_unique<BrainDroneClient>(dynamic_cast<DroneBHV&>(pawn));
}

BrainDroneClient::BrainDroneClient(DroneBHV& drone)
    : BrainClient(drone, *drone.DroneBB().m_Character->GetWorld()), m_droneBHV(drone) {
  if (!CanSee()) return;
  const Ref<Node> body = drone.DroneBB().m_Character;
  m_cameraSystem->GetNode().SetWorldPose({body->Position(), body->Rotation()});
  m_cameraSystem->m_IsDrone = true;
  m_cameraSystem->InitializeCameraSystem(drone, body);
  SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::Regular);  // a drone has no first-person body
  if (auto* match = body->GetWorld()->Get<GameManager>()) match->m_IsLocalPlayerDrone = true;
}

void BrainDroneClient::PreUpdateInternal(float deltaTime) {
  using enum DroneCameraType;
  BrainClient::PreUpdateInternal(deltaTime);
  if (!CanSee()) return;
  ReadDroneButtons();
  if (m_droneCameraType == CockPitCam && !m_playerTarget) BackOutofDroneCamType();  // the player has left the match
  if (HasJustBeenPressed(ClientButtonType::SpectateToggleCamera)) EnterDifferentDroneCam();
  if (HasJustBeenPressed(ButtonType::Cancel))
    m_droneCameraType == BallCam ? ExitBallCamMode() : BackOutofDroneCamType();
  if (m_droneCameraType == PlayerCam || m_droneCameraType == CockPitCam) {
    if (HasJustBeenPressed(ClientButtonType::DroneNextPlayer)) {
      UpdateTarget(1);
    } else if (HasJustBeenPressed(ClientButtonType::DronePrevPlayer)) {
      UpdateTarget(-1);
    }
  }
  m_spectatorInput = m_newInput;
  if (m_droneCameraType == CockPitCam) {
    m_playerTarget->Pawn()->m_ControlInput.m_CamInput = m_newInput.m_CamInput;  // the player aims on their own
  } else {
    m_droneBHV.m_ControlInput = m_newInput;
  }
}

const Zanter::PawnProto* BrainDroneClient::FollowedPlayer() const {
  const bool follows =
      m_droneCameraType == DroneCameraType::PlayerCam || m_droneCameraType == DroneCameraType::CockPitCam;
  return follows && m_playerTarget ? m_playerTarget->PawnProto() : nullptr;
}

void BrainDroneClient::ReadDroneButtons() {
  const Engine::Input& input = InputPlayer();
  for (const auto& [button, action] : ViewButtons) m_newInput.SetButtonPressed(button, input.Held(action));
  // Power 3 is B on a gamepad, with which players also go back in the menus.
  m_newInput.SetButtonPressed(ButtonType::Cancel,
                              input.Held(Cancel) || input.Held(CancelPrimaryAbility) || input.Held(Power3));
  m_newInput.SetButtonPressed(ButtonType::Sprint, input.Held(Sprint));
  m_newInput.SetButtonPressed(DroneStateClass::RiseButton, input.Held(SpectateMoveUp));
  m_newInput.SetButtonPressed(DroneStateClass::SinkButton, input.Held(SpectateMoveDown));
}

// Changing the view

void BrainDroneClient::EnterDifferentDroneCam() {
  if (m_droneCameraType == DroneCameraType::FreeCam) {
    FollowPlayer(0);
    if (!m_currentTarget) return;
    SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::BallCam);
    ShowDrone(false);
  } else if (m_droneCameraType == DroneCameraType::PlayerCam && m_playerTarget) {
    m_droneBHV.m_ControlInput.ResetAll();
    m_cameraSystem->UpdateLocalPlayer(*m_playerTarget->PawnProto());
    SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::Regular);
    LookWithSkater(*m_cameraSystem);
    m_droneCameraType = DroneCameraType::CockPitCam;
  }
}

void BrainDroneClient::BackOutofDroneCamType() {
  if (m_droneCameraType == DroneCameraType::PlayerCam) {
    ShowDrone(true);
    FlyFreely();
  } else if (m_droneCameraType == DroneCameraType::CockPitCam) {
    m_cameraSystem->UpdateLocalPlayer(m_droneBHV);
    SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::BallCam);
    m_droneCameraType = DroneCameraType::PlayerCam;
  }
}

void BrainDroneClient::EnableBallCamMode() {
  m_cameraSystem->UpdateLocalPlayer(m_droneBHV);
  ShowDrone(false);
  SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::BallCam);
  m_ballCamToggledOn = true;
  m_currentTarget = nullptr;
  m_droneCameraType = DroneCameraType::BallCam;
  EventsContainer::Gameplay::FireBallCamToggled(true);
}

void BrainDroneClient::ExitBallCamMode() {
  ShowDrone(true);
  FlyFreely();
  m_ballCamToggledOn = false;
  EventsContainer::Gameplay::FireBallCamToggled(false);
}

void BrainDroneClient::ChangeDroneCamType() {
  if (m_droneCameraType == DroneCameraType::PlayerCam) return FlyFreely();
  m_cameraSystem->UpdateLocalPlayer(m_droneBHV);
  SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::BallCam);
  FollowPlayer(1);
}

void BrainDroneClient::FollowPlayer(int32_t cycleSide) {
  m_droneCameraType = DroneCameraType::PlayerCam;
  UpdateTarget(cycleSide);
}

void BrainDroneClient::FlyFreely() {
  m_currentTarget = nullptr;
  m_cameraSystem->SetBallCamTarget(nullptr);
  m_cameraSystem->UpdateLocalPlayer(m_droneBHV);
  SwitchCamera(*m_cameraSystem, CameraSystem::CameraType::Regular);
  m_droneCameraType = DroneCameraType::FreeCam;
}

void BrainDroneClient::OnCameraActivationCompleted() { ShowDrone(!m_cameraSystem->IsBallCamEnabled()); }
void BrainDroneClient::ShowDrone(bool show) const { m_droneBHV.DroneBB().m_droneVisualScript->ShowDrone(show); }

// Selecting a player

void BrainDroneClient::UpdateTarget(int32_t cycleSide) {
  const Ref<ProtoNetworkComponent> player = UpdateFollowPlayerMode(cycleSide);
  if (!player) return;
  m_playerTarget = player;
  m_currentTarget = player->PawnProto()->ProtoBB().CurrentProtoVisual();
  m_cameraSystem->SetBallCamTarget(m_currentTarget);
  if (m_droneCameraType != DroneCameraType::CockPitCam) return;
  m_cameraSystem->UpdateLocalPlayer(*player->PawnProto());
  LookWithSkater(*m_cameraSystem);
}

Ref<ProtoNetworkComponent> BrainDroneClient::UpdateFollowPlayerMode(int32_t cycleSide) const {
  const auto* match = m_droneBHV.DroneBB().m_Character->GetWorld()->Get<GameManager>();
  if (!match || match->PlayerList().empty()) return {};
  const GameManager::PawnList& players = match->PlayerList();
  const auto current = std::ranges::find(players, m_playerTarget);
  if (cycleSide == 0 || current == players.end()) return players.front();
  const ptrdiff_t count = std::ssize(players);
  return players[size_t((current - players.begin() + count + (cycleSide > 0 ? 1 : -1)) % count)];
}

}  // namespace Zanter
