#include "client/game/input/brain/BrainDroneClient.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/camera/controllers/BallCameraController.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/InputScript.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/pawn/DroneStateMessageData.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/spectators/Watching.h"

using namespace Zanter;

namespace {

class DroneTest : public Watching {
protected:
  static constexpr uint32_t DroneId = 77;

  void SetUp() override {
    Watching::SetUp();
    const auto spectator = std::make_shared<SpawnInfoMessageData>();
    spectator->m_networkId = DroneId;
    spectator->m_team = SpawnInfoMessageData::NoTeam;
    auto& records = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos;
    const auto players = std::exchange(records, {spectator});
    Root().SpawnPlayersAndBots();
    records = players;
    m_drone = Root().GetNode().Find<DroneNetworkComponent>(In::Children);
    ASSERT_TRUE(m_drone);
  }
  void Receive(ZanterMessageGroupIds id, ZanterMessageData& message) {
    Buffer frame;
    message.Write(frame, Main::Instance->SharedZanterPacketWriter());
    m_match.Manager().Messages().Dispatch(id, frame);
  }

  Ref<DroneNetworkComponent> m_drone;
};

TEST_F(DroneTest, FollowsItsStatesAndIgnoresInvalidOnes) {
  const Node& body = m_drone->GetNode();
  EXPECT_EQ(body.Name(), "DroneRep");
  EXPECT_EQ(Root().PlayerList().size(), 9u);
  DroneStateMessageData message;
  message.m_droneState = {.m_droneNetworkId = DroneId, .m_position = {1, 8, 3}, .m_eyeLookAt = Vec3::Right};
  Receive(ZanterMessageGroupIds::S2C_GAME_DRONE_STATE, message);
  message.m_droneState = {.m_droneNetworkId = DroneId + 1, .m_position = {9, 9, 9}};
  Receive(ZanterMessageGroupIds::S2C_GAME_DRONE_STATE, message);
  const LogCapture log;
  m_drone->OnDroneState({.m_position = {NAN, 0, 0}, .m_eyeLookAt = {0, INFINITY, 0}});
  m_match.Run(1);
  EXPECT_LT(Distance(body.Position(), {1, 8, 3}), 0.02f);
  EXPECT_LT(Angle(body.Child("Frame/Eye")->Forward(), Vec3::Right), 1);
  EXPECT_EQ(log.Lines().find("finite"), std::string::npos);
}

TEST_F(DroneTest, ItsSpectatorSwitchesThroughTheViewsAndBack) {
  GivePlayerControlMessageData control;
  control.m_networkID = DroneId;
  Receive(ZanterMessageGroupIds::S2C_GIVE_PLAYER_CONTROL, control);
  auto& brain = dynamic_cast<BrainDroneClient&>(*m_drone->Brain());
  const auto press = [&](std::string_view key) {
    InputScript tap(Format("0 {0} tap", key));
    m_match.m_client.GetInput().AddSource(tap);
    m_match.Run(0.2);
    m_match.m_client.GetInput().RemoveSource(tap);
  };
  const CameraSystem& eyes = *CameraSystem::InGame();
  const Node& hull = *m_drone->GetNode().Child("Body");
  EXPECT_EQ(m_drone->GetNode().Name(), "DroneLocal");
  EXPECT_TRUE(Root().m_IsLocalPlayerDrone);
  EXPECT_EQ(eyes.GetCurrentCameraType(), CameraSystem::CameraType::Regular);

  press("R");
  press("Q");
  const PawnProto& last = *Root().PlayerList().back()->PawnProto();
  ASSERT_TRUE(eyes.IsBallCamEnabled());
  EXPECT_EQ(static_cast<BallCameraController&>(eyes.GetCurrentCamera()).CurTarget(),
            last.ProtoBB().CurrentProtoVisual());
  EXPECT_FALSE(hull.IsActive());

  press("R");
  EXPECT_EQ(brain.CameraType(), BrainDroneClient::DroneCameraType::CockPitCam);
  EXPECT_EQ(eyes.Pawn(), &last);
  press("X");
  EXPECT_TRUE(eyes.IsBallCamEnabled());
  press("X");
  EXPECT_EQ(eyes.Pawn(), m_drone->Pawn());
  EXPECT_TRUE(hull.IsActive() && !eyes.IsBallCamEnabled());
}

}  // namespace
