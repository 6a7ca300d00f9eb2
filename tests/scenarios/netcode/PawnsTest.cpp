#include "base/core/ZanterBehaviourManager.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/spawning/RespawnManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "shared/match/replay/ReplayFile.h"
#include "shared/match/spawning/SpawningUtilities.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/pawn/core/PawnInfo.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;
using testing::Not;

namespace {

class PawnsTest : public testing::Test {
protected:
  void Begin() {
    EXPECT_TRUE(m_match.Join());
    m_match.Run(1);
  }
  GameManager& Root() { return *Main::Instance->GameManager(); }
  static Vec3 BodyOf(const ProtoNetworkComponent& pawn) {
    return pawn.PawnProto()->ProtoBB().CurrentProtoVisual()->Position();
  }

  std::optional<InputScript> m_player;
  LocalMatch m_match;
};

TEST_F(PawnsTest, AllPawnsAreInTheArenaAndMoveWithTheServer) {
  const LogCapture log;
  Begin();
  EXPECT_EQ(Root().PlayerList().size(), 9u);
  EXPECT_EQ(Root().GetPawnsInTeam(2).size(), 3u);
  EXPECT_THAT(log.Lines(), Not(HasSubstr("coreboard")));

  std::vector<Vec3> before;
  for (const auto& pawn : Root().PlayerList()) before.push_back(BodyOf(*pawn));
  m_match.Run(1);
  for (size_t i = 0; i < before.size(); ++i) {
    const ProtoNetworkComponent& pawn = *Root().PlayerList()[i];
    const float distance = Distance(before[i], BodyOf(pawn));
    if (pawn.PawnProto() == Root().LocalPawnProto()) {
      EXPECT_LT(distance, 0.01f);
    } else {
      EXPECT_GT(distance, 0.5f) << pawn.GetNode().Name();
    }
  }
}

/// The server doesn't know that the pawn was moved, so its next state moves the pawn back, once.
TEST_F(PawnsTest, TheServerCorrectsThePlayersPawn) {
  Begin();
  PawnProto& local = *Root().LocalPawnProto();
  const Vec3 position = local.GetNode().Position();
  const int rollbacks = Root().Prediction().TotalRollbacks();
  local.GetNode().SetPosition(position + Vec3{2, 0, 0});
  m_match.Run(1);
  EXPECT_LT(Distance(local.GetNode().Position(), position), 0.01f);
  EXPECT_EQ(Root().Prediction().TotalRollbacks(), rollbacks + 1);
}

/// Without smoothing, other skaters are at the position that the server sent last.
TEST(PawnsWithoutInterpolationTest, RemotePawnsAreShownWithoutDelay) {
  LocalMatch match({.m_arguments = {"-naiveReplicaMovement"}});
  EXPECT_TRUE(match.Join());
  for (const auto& pawn : Main::Instance->GameManager()->PlayerList()) {
    const BaseMovementSystemHandler& movement = pawn->PawnProto()->MovementSystemHandler();
    EXPECT_EQ(dynamic_cast<const NaiveReplicaMovementSystemHandler*>(&movement) == nullptr,
              pawn->PawnProto() == match.LocalPawn());
  }
}

TEST_F(PawnsTest, SuspendedPawnsTakeNoPart) {
  Begin();
  const Ref<ProtoNetworkComponent> pawn = Root().PlayerList()[4];
  PawnProto& proto = *pawn->PawnProto();
  const uint8_t team = proto.GetTeamId();
  SpawningUtilities::SuspendPawn(Root(), proto.NetworkID());
  EXPECT_EQ(Root().PlayerList().size(), 8u);
  EXPECT_EQ(Root().GetPawnsInTeam(team).size(), 2u);
  EXPECT_FALSE(proto.ProtoBB().CurrentProtoVisual()->IsActive());
  for (int i = 0; i < 2; ++i) SpawningUtilities::UnsuspendPawn(Root(), proto.NetworkID());
  EXPECT_EQ(Root().PlayerList().back(), pawn);
  // A pawn that isn't suspended keeps its position in the list.
  SpawningUtilities::UnsuspendPawn(*Root().PlayerList()[0]->PawnProto());
  EXPECT_EQ(Root().PlayerList().back(), pawn);
  EXPECT_EQ(Root().PlayerList().size(), 9u);
  EXPECT_EQ(Root().GetPawnsInTeam(team).size(), 3u);
  EXPECT_TRUE(proto.ProtoBB().CurrentProtoVisual()->IsActive());

  // Changing the point of view must not show a hidden skater.
  PawnProto& local = *Root().LocalPawnProto();
  SpawningUtilities::SuspendPawn(local);
  local.ProtoBB().SwitchVisualForPOV(POV::ThirdPerson);
  EXPECT_FALSE(local.ProtoBB().CurrentProtoVisual()->IsActive());
  SpawningUtilities::UnsuspendPawn(local);
  EXPECT_TRUE(local.ProtoBB().CurrentProtoVisual()->IsActive());
}

/// A removed pawn must release its control, and must not be in any list or in the scores.
TEST_F(PawnsTest, ADestroyedPawnIsRemovedFromTheLists) {
  static int s_released;
  s_released = 0;
  const auto listener = +[] { ++s_released; };
  EventsContainer::Network::ControlReleased.Subscribe(listener);
  Begin();
  const auto isListed = [&](const PawnProto& pawn) {
    const std::vector<uint32_t> players = Root().GameMode()->Scoreboard().GetTeamPlayers(pawn.GetTeamId());
    return std::ranges::find(players, pawn.NetworkID()) != players.end();
  };
  for (const auto& pawn : Root().PlayerList()) EXPECT_TRUE(isListed(*pawn->PawnProto()));
  const uint8_t team = Root().LocalPawnProto()->GetTeamId();
  EXPECT_EQ(Root().GameMode()->Scoreboard().GetTeamPlayers(team).size(), 3u);
  Destroy(Root().LocalPawnProto()->GetNode());
  m_match.Run(0.5);
  EXPECT_EQ(s_released, 1);
  EXPECT_EQ(Root().LocalPawnProto(), nullptr);
  EXPECT_EQ(Root().GameMode()->Scoreboard().GetTeamPlayers(team).size(), 2u);
  EventsContainer::Network::ControlReleased.Unsubscribe(listener);
}

TEST_F(PawnsTest, ASecondControlledPawnTakesNoStateOfTheFirst) {
  Begin();
  const Ref<ProtoNetworkComponent> first = Root().PlayerList()[0], second = Root().PlayerList()[1];
  GivePlayerControlMessageData control;
  control.m_networkID = second->PawnProto()->NetworkID();
  control.m_EnableLocalPrediction = false;
  Root().GiveControlToPlayer(control);
  Destroy(first->GetNode());
  m_match.m_client.RunFrames(3);
  EXPECT_TRUE(CameraSystem::InGame()->IsInitialized());
  EXPECT_EQ(second->ControlInputHandler().m_Message.m_ControlInputs.back().m_ClientTick, -1);
}

TEST_F(PawnsTest, MainCanBeDestroyedDuringAMatch) {
  static bool s_wasThere;
  const auto listener = +[](GameManager* match) { s_wasThere = Main::Instance->GameManager() == match; };
  Begin();
  EventsContainer::Gameplay::GameManagerDestroyed.Subscribe(listener);
  DestroyNow(Main::Instance->GetNode());
  EventsContainer::Gameplay::GameManagerDestroyed.Unsubscribe(listener);
  EXPECT_TRUE(s_wasThere);
  m_match.m_client.RunFrames(3);
}

/// The server sends nothing in the meantime, because its next snapshot would say that no pawn is waiting.
TEST_F(PawnsTest, ReportsTheTimeUntilTheRespawn) {
  static std::vector<float> s_reported;
  Begin();
  m_match.m_client.RunFrames(5);
  const auto listener = +[](bool, bool, float left) { s_reported.push_back(left); };
  EventsContainer::Gameplay::LocalPlayerWaitingToRespawn.Subscribe(listener);
  const Ref<RespawnManager> respawns = Root().GetNode().Find<RespawnManager>();
  RespawnMessageData waiting;
  waiting.m_RespawnInfo = {{Root().LocalPawnProto()->NetworkID(), 2.5f}, {99, 1}};
  respawns->ApplyState(waiting);
  m_match.m_client.RunFrames(140);
  waiting.m_RespawnInfo[0].m_delay = 9;  // the client continues its own countdown
  respawns->ApplyState(waiting);
  respawns->ApplyState({});
  EventsContainer::Gameplay::LocalPlayerWaitingToRespawn.Unsubscribe(listener);
  EXPECT_THAT(s_reported, testing::ElementsAre(2.5f, 2, 1, 0));
}

/// Both run the same code with the same commands, so the server has nothing to correct.
TEST_F(PawnsTest, PredictsThePlayersMovement) {
  Server::MatchOrder order = LocalMatch::Order();
  order.m_SimulationLevel = Server::SimulationLevel::Movement;
  m_match.Serve(order);
  Begin();
  PawnProto& local = *Root().LocalPawnProto();
  m_match.Run(1);  // waits until the skaters can move
  const Vec3 position = local.GetNode().Position();
  m_match.m_client.GetWorld().Get<Input>()->AddSource(m_player.emplace("0 W down\n1.5 D down\n3 D up"));
  m_match.Run(1);
  const int rollbacks = Root().Prediction().TotalRollbacks();
  m_match.Run(3);
  EXPECT_GT(Distance(local.GetNode().Position(), position), 5);
  EXPECT_EQ(Root().Prediction().TotalRollbacks(), rollbacks);
}

TEST_F(PawnsTest, FindsPawnsByAllTheirIds) {
  Begin();
  PawnProto& third = *Root().PlayerList()[2]->PawnProto();
  EXPECT_EQ(Root().GetPawnProtoFromNetworkID(third.NetworkID()), &third);
  EXPECT_EQ(Root().GetPlayerPawnProto(third.PlayerID()), &third);
  EXPECT_EQ(Root().GetPawnProtoFromVisual(*third.ProtoBB().CurrentProtoVisual()), &third);
  EXPECT_EQ(Root().GetPlayerPawnProto(200), nullptr);
  EXPECT_EQ(Root().LocalPawnProtoTeamID(), Root().LocalPawnProto()->GetTeamId());
}

/// Loading the clothes of characters that aren't players can take longer than the match.
TEST_F(PawnsTest, SpawnsNpcs) {
  const auto count = [&] { return Root().GetNode().FindAll<ProtoNetworkComponent>().size(); };
  Begin();
  const auto npc = std::make_shared<SpawnInfoMessageData>();
  npc->m_name = "Trainer";
  npc->m_networkId = 77;
  npc->m_startSuspended = 1;
  Root().SpawnNpc(npc);
  const Ref<ProtoNetworkComponent> trainer = Root().GetNode().FindAll<ProtoNetworkComponent>().back();
  EXPECT_TRUE(trainer->Suspended());
  EXPECT_EQ(trainer->GetNode().Find<PawnInfo>()->PlayerSpawnInfo().m_name, "Trainer");
  EXPECT_EQ(count(), 10u);
  EXPECT_EQ(Root().AllPlayersList().size(), 9u);
  EXPECT_EQ(Root().GetPawnProtoFromNetworkID(77), nullptr);

  npc->m_OnPresetsAndPartsLoaded.Raise(*npc);  // calling it twice must not add a second pawn
  EXPECT_EQ(count(), 10u);
  Root().SpawnNpcFromClient(1, 2, "Dummy");  // the server refuses this
  m_match.Run(0.5);
  EXPECT_EQ(count(), 10u);
}

/// The notification contains the ids of pawns. The client finds them, and sends an event to the hub.
TEST_F(PawnsTest, KillsFireAnEventOfTheHub) {
  static std::string s_reported;
  s_reported.clear();
  Begin();
  const auto listener = +[](PawnProto* killer, PawnProto* target, EventsContainer::Gameplay::KillEventScoring) {
    s_reported += killer->GetName() + " " + target->GetName();
  };
  EventsContainer::Gameplay::EventPlayerKilled.Subscribe(listener);
  KillNotification kill;
  kill.m_KillerId = Root().PlayerList()[1]->PawnProto()->NetworkID();
  kill.m_TargetId = Root().PlayerList()[0]->PawnProto()->NetworkID();
  kill.FireNotificationReceived();
  EventsContainer::Gameplay::EventPlayerKilled.Unsubscribe(listener);
  EXPECT_EQ(s_reported, Root().PlayerList()[1]->PawnProto()->GetName() + " Player 1");
}

/// The pause applies to all players and to the server.
TEST_F(PawnsTest, APauseDoesntCountAsDelay) {
  Begin();
  ZanterBehaviourManager& behaviours = *ZanterBehaviourManager::s_RBMInstance;
  const int32_t tick = Root().Clocks().m_PredictedTime.m_tick;
  behaviours.Pause();
  m_match.m_client.RunFrames(600);
  EXPECT_EQ(Root().Clocks().m_PredictedTime.m_tick, tick);
  behaviours.Unpause();
  m_match.m_client.Frame();
  // The duration of this frame is 0. If the clock was at the lower end of its valid range, it is reset to the middle of
  // the range.
  EXPECT_LE(Root().Clocks().m_PredictedTime.m_tick, tick + 4) << "not the ten seconds";
  for (int frame = 0; frame < 30; ++frame) {
    m_match.Frame();
    ASSERT_LT(m_match.Manager().GetAverageTimeBetweenGameStateMessages(), 0.05f) << frame;
    ASSERT_LT(m_match.Manager().GetAverageNetworkPing(), 0.1f) << frame;
  }

  behaviours.Pause();
  m_match.Manager().Stop();
  EXPECT_TRUE(m_match.RunUntil([&] { return m_match.Manager().IsStopped(); }));
  EXPECT_FALSE(behaviours.IsPaused());
}

TEST_F(PawnsTest, PawnsAreDestroyedWithTheirMatch) {
  static int s_released;
  s_released = 0;
  const auto listener = +[] { ++s_released; };
  EXPECT_TRUE(m_match.PlayMatch());
  // In the second match, the player is signed in and dressed, and the clothes of the first one are still in memory.
  m_match.Serve();
  EventsContainer::Network::ControlReleased.Subscribe(listener);
  EXPECT_TRUE(m_match.PlayMatch());
  m_match.m_client.RunFrames(5);
  m_match.m_client.Mark();
  const size_t behaviours = ZanterBehaviourManager::s_RBMInstance->EntryCount();
  for (int i = 0; i < 9; ++i) {
    m_match.Serve();
    EXPECT_TRUE(m_match.PlayMatch());
    m_match.m_client.RunFrames(5);
    EXPECT_EQ(m_match.m_client.Growth(), "") << i;
    EXPECT_EQ(ZanterBehaviourManager::s_RBMInstance->EntryCount(), behaviours) << i;
  }
  EventsContainer::Network::ControlReleased.Unsubscribe(listener);
  EXPECT_EQ(s_released, 10);
}

/// The match is saved as a replay file. If the disk is full, the player can leave the match nevertheless.
TEST_F(PawnsTest, SavesTheMatchAsAReplayFile) {
  const Files& files = m_match.m_client.GetFiles();
  EXPECT_TRUE(m_match.PlayMatch());
  const std::string first = files.Read("replay.rpy").m_bytes;
  EXPECT_TRUE(first.starts_with(std::string_view("\x08Map_Yard\x0a\0\0\0\x09\0\0\0", 17)));
  ArenaStartConfig read;
  EXPECT_TRUE(ReadReplayFile(BytesOf(first), m_match.Manager().Tables().Sizes(), read));
  ASSERT_EQ(read.m_playerSpawnInfos.size(), 9u);
  EXPECT_EQ(read.m_playerSpawnInfos[8]->m_name,
            Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos[8]->m_name);

  EXPECT_TRUE(files.Remove("replay.rpy"));
  std::filesystem::create_directories(files.PathOf("replay.rpy") + "/taken");
  m_match.Serve();
  const LogCapture log;
  EXPECT_TRUE(m_match.PlayMatch());
  EXPECT_THAT(log.Lines(), HasSubstr("The replay file can't be written"));
}

TEST_F(PawnsTest, ABrokenSpawnRecordAffectsOnlyItsPawn) {
  const struct {
    const char *m_fault, *m_error;
  } cases[] = {{"bad-descriptor", "invalid PawnDescriptor ID"}, {"bad-team", "which doesn't exist"}};
  for (const auto& test : cases) {
    m_match.Serve();
    m_match.m_server->Trigger(test.m_fault);
    const LogCapture log;
    Begin();
    EXPECT_EQ(Root().AllPlayersList().size(), 8u);
    EXPECT_THAT(log.Lines(), HasSubstr(test.m_error));
    m_match.Manager().Stop();
    EXPECT_TRUE(m_match.RunUntil([&] { return m_match.Manager().IsStopped(); }));
  }
}

}  // namespace
