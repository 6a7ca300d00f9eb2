#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/DataManager.h"
#include "server/InProcessLauncher.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/session/ReceivedHonorRewardMessageData.h"
#include "shared/netcode/messages/session/VotedContinueAsGroupMessageData.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

TEST(CareerTest, ThePlayersChoicesApplyAndTheMatchIsSaved) {
  LocalMatch match;
  ClientFlow& flow = Main::Instance->ClientFlow();
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsIdle(); }));
  PlayerSlotModule& slots = *OnlineManager::Current()->PlayerSlotModule();
  slots.Preferences().m_Name = "Ann";
  slots.Preferences().m_SelectedWeaponSkin = "Night";
  slots.Preferences().m_SelectedWeaponClass = WeaponClass::Archer;
  EXPECT_TRUE(OnlineManager::Current()->PlayerModule()->UpdatePhysicalAspect({BodyType::SkinnyMale}).IsSuccess());
  Main::Instance->DataManager().m_lastGameStartConfig.m_playerTeam = 2;  // in the previous match

  ASSERT_TRUE(flow.LaunchStandardMatchmaking() &&
              match.RunUntil([&] { return flow.IsInMatch() && match.LocalPawn(); }));
  EXPECT_NE(match.m_client.m_servers->m_orders.at(0).find("learning"), std::string::npos);
  const auto players = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos;
  EXPECT_EQ(players.front()->m_name, "Ann");
  EXPECT_EQ(players.front()->m_team, 0);  // the server chooses the teams
  EXPECT_EQ(players.front()->m_pawnSkin, "Night");
  EXPECT_EQ(players.front()->m_custom.m_PhysicalAspect.m_BodyType, BodyType::SkinnyMale);
  EXPECT_EQ(match.LocalPawn()->Descriptor().m_PawnWeaponClass, WeaponClass::Archer);

  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->PostMatchManager(); }));
  EXPECT_TRUE(Main::Instance->PostMatchManager()->VoteContinueAsGroup(true).IsSuccess());
  EXPECT_TRUE(Main::Instance->PostMatchManager()->GiveHonorReward(*players.back(), HonorRewardType::Style).IsFailed());
  match.Run(0.1);

  int64_t earned = 0;
  for (const Progression::Reward* reward : Main::Instance->PlayerStatsTracker().LastWonRewards()) {
    earned = std::max<int64_t>(earned + reward->m_Points, 0);
  }
  const auto saved = [&](std::string_view file) {
    PlayerSlot slot;
    EXPECT_EQ(ReadJson(match.m_client.GetFiles().Read(file).m_bytes, slot), "");
    return slot;
  };
  EXPECT_GE(earned, 5);  // no other player has fewer deaths
  EXPECT_EQ(saved(PlayerSlotModule::ProgressionFile).m_Progression->m_CurrentTrophyPoints, earned);
  EXPECT_EQ(saved(PlayerSlotModule::StatsFile).m_Stats->m_MatchesPlayedPerWeaponClass[WeaponClass::Archer], 1);
}

TEST(CareerTest, HonorsAndVotesOfOthersArriveAfterTheMatch) {
  LocalMatch match;
  match.Manager().Start();
  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->PostMatchManager(); }));
  PostMatchManager& postMatch = *Main::Instance->PostMatchManager();
  std::string received;
  postMatch.PlayerReceivedHonorReward.Add(
      Bind(this, [&](const std::string& who, HonorRewardType type) { received += Format("{0} {1}, ", who, type); }));
  postMatch.PlayerVotedContinueAsGroup.Add(
      Bind(this, [&](const std::string& who, bool vote) { received += Format("{0} {1}, ", who, vote); }));
  const auto send = [&](ZanterMessageGroupIds id, ZanterMessageData& message) {
    Buffer bytes;
    ZanterPacketWriter writer(250, {});
    message.Write(bytes, writer);
    match.m_transport->Send(match.Manager().LocalNetworkId(), uint16_t(id), bytes, Delivery::Reliable);
  };
  ReceivedHonorRewardMessageData honor;
  honor.m_destinationProfileId = "ann";
  for (const HonorRewardType type : {HonorRewardType::Style, HonorRewardType(9)}) {
    honor.m_honorRewardType = type;
    send(ZanterMessageGroupIds::S2C_RECEIVED_HONOR_REWARD, honor);
  }
  VotedContinueAsGroupMessageData vote;
  vote.m_voterProfileId = "bob";
  vote.m_voteValue = true;
  send(ZanterMessageGroupIds::S2C_VOTED_CONTINUE_AS_GROUP, vote);
  match.Run(0.2);
  EXPECT_EQ(received, "ann Style, bob True, ");
}

TEST(CareerTest, ASteppedClientPlaysAgainstAServerOnItsOwnClock) {
  TestApp app({.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}});
  AddClientTypes(g_types);
  app.GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(
      app.GetClock(), app.GetFiles(), std::make_shared<Server::InProcessLauncher>(app.GetWorld())));
  app.Load("Boot");
  EXPECT_TRUE(app.RunUntil([] { return Main::Instance && LocalMatch::LocalPawn(); }, 10));
}

}  // namespace
