#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "tests/scenarios/LocalMatch.h"

#include <set>

using namespace Zanter;

namespace {

const auto& Spawned() { return Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos; }

/// The match waits until the players' clothes are loaded, but not for clothes that don't exist.
TEST(LooksTest, AllSkatersAreDressedWhenTheMatchBegins) {
  LocalMatch match;
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([] { return !Spawned().empty(); }));
  for (const auto& pawn : Spawned()) pawn->m_custom = {};  // removes the clothes of the bots
  Spawned()[0]->m_custom.m_Presets.m_Full.m_BundleId = "PS_Full_Night";
  Spawned()[1]->m_custom.m_Presets.Validate();
  Spawned()[2]->m_custom.m_Presets.m_Head.m_BundleId = "../Scenes/Boot";
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
  EXPECT_EQ(Spawned()[0]->m_presets.size(), 1u);
  EXPECT_EQ(Spawned()[1]->m_presets.size(), 4u);
  EXPECT_EQ(Spawned()[2]->m_presets.size(), 0u);
}

TEST(LooksTest, BotsDifferFromEachOther) {
  LocalMatch match;
  Server::MatchOrder order = LocalMatch::Order();
  order.m_SimulationLevel = Server::SimulationLevel::Movement;
  match.Serve(order);
  match.Manager().Start();
  EXPECT_TRUE(match.RunUntil([&] { return match.Manager().IsReady(); }));
  std::set<std::string> helmets;
  for (const auto& pawn : Main::Instance->GameManager()->AllPlayersList()) {
    const Ref<Node> head = pawn->PawnProto()->ProtoBB().CurrentProtoVisual()->Child("Head");
    helmets.insert(head->Find<SkinnedModel>()->GetMaterial(1)->Path());
  }
  EXPECT_GE(helmets.size(), 5u);
}

}  // namespace
