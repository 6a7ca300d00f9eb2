// Tests how the server handles the attacks of a real client, and how that client shows projectiles.
#include "client/game/startup/boot/DataManager.h"
#include "engine/content/Content.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/match/data/GameModeOptions.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/TestClient.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

/// A player with a sword who looks along the negative z axis, with a round trip of 80 ms, and a runner whom the test
/// moves on the server.
struct SwingTest : testing::Test {
  struct Result {
    // Smallest distance in metres from the player's eyes to the visible runner while the sword could hit.
    float m_nearest = 100;
    bool m_hasHit = false;
  };

  void SetUp() override {
    m_match.m_memory.SetQuality({.m_latency = 0.04});
    m_match.Serve({.m_Arena = "Map_Yard",
                   .m_Players = {{}, {}},
                   .m_Bots = BotSpawnMode::Disabled,
                   .m_Pace = Server::Pace::Rush,
                   .m_GameDuration = 1000});
    m_match.Manager().Start();
    ASSERT_TRUE(m_match.RunUntil([&] { return m_match.Manager().CurrentStateName() == "Connected"; }));
    m_other.emplace(m_match.m_memory, m_match.m_transport->Local().m_port);
    m_other->m_reader.m_Context.m_Tables = m_match.Manager().Tables().Sizes();
    ASSERT_TRUE(RunUntil([&] { return m_other->m_transport->IsConnected(); }));
    m_other->SendVersion();
    ASSERT_TRUE(RunUntil([&] { return m_other->HasHeard("S2C_ARENA_LOADED"); }));
    m_other->SendLoaded();
    ASSERT_TRUE(RunUntil([&] { return m_match.LocalPawn() != nullptr; }));
    RunUntil([] { return false; }, 12);  // the time until a normal match reaches its fight
    ASSERT_EQ(m_match.LocalPawn()->NetworkID(), 1u);
  }
  template <class F> bool RunUntil(F condition, double seconds = 60) {
    return m_match.RunUntil([&] { return m_other->m_transport->Deliver(), condition(); }, seconds);
  }

  /// The runner keeps this velocity in m/s. The player attacks `after` seconds after the runner has started.
  Result Swing(Vec3 player, Vec3 start, Vec3 velocity, float after) {
    Server::Simulation& server = *m_match.m_server->GetMatch().GetSimulation();
    Server::Skater& runner = *server.FindSkater(2);
    server.FindSkater(1)->m_isRooted = runner.m_isRooted = true;  // so that they don't push each other apart
    server.FindSkater(1)->Teleport(player);
    runner.Teleport(start);
    runner.Abilities().InitializeAttributes();
    RunUntil([] { return false; }, 1);

    const std::string script = Format("{0:F2} E down\n{1:F2} E up", after, after + 0.05f);
    m_match.m_client.GetWorld().Get<Input>()->AddSource(m_scripts.emplace_back(script));
    const Node& drawn = *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(2)->ProtoBB().CurrentProtoVisual();
    Result result;
    const auto step = [&] {
      runner.Push(velocity / 60);
      const BaseAbility* swing = m_match.LocalPawn()->AbilitySystem().AnimatingAbility();
      const float distance = Distance(m_match.LocalPawn()->GetNode().Position(), drawn.Position()) - 0.35f;
      if (swing && swing->IsCollisionPhaseOverriden(WeaponAnchors::RightAnchor))
        result.m_nearest = Min(result.m_nearest, distance);
      return false;
    };
    RunUntil(step, after + 0.9);
    result.m_hasHit = runner.HealthRatio() < 1;
    return result;
  }

  std::deque<InputScript> m_scripts;
  LocalMatch m_match;
  std::optional<TestClient> m_other;
};

/// When the server receives the attack, a fleeing runner is already out of reach there, and an approaching one has
/// arrived.
TEST_F(SwingTest, ASwingHitsWhomThePlayerSeesWithinReach) {
  const Vec3 player{8, 0, 6};
  int within = 0, hits = 0, beyond = 0;
  for (int i = 0; i < 24; ++i) {
    const Result fleeing = Swing(player, {8, 0, 6}, {0, 0, -6}, 0.02f + 0.01f * float(i));
    within += fleeing.m_nearest <= 2;
    hits += fleeing.m_nearest <= 2 && fleeing.m_hasHit;
    const Result coming = Swing(player, {8, 0, -4}, {0, 0, 6}, 0.6f + 0.01f * float(i));
    beyond += coming.m_nearest >= 3 && coming.m_nearest < 4.5f;
    EXPECT_FALSE(coming.m_nearest >= 3 && coming.m_hasHit) << coming.m_nearest;
  }
  std::cout << hits << " of " << within << " within reach; " << beyond << " beyond it\n";
  EXPECT_GE(within, 20);
  EXPECT_GE(hits * 20, within * 19);
  EXPECT_GE(beyond, 10);

  const Result covered = Swing({11, 0, 12}, {10, 0, 10}, {2, 0, 0}, 0.6f);  // the cover is at z = 10.5 to 11.5
  EXPECT_LT(covered.m_nearest, 2);
  EXPECT_FALSE(covered.m_hasHit);
}

TEST(ProjectilesTest, NineArchersStayWithinTheirPoolsAndLeaveNothing) {
  LocalMatch match({.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}});
  const PawnUtils& tables = Main::Instance->PawnUtils();
  const PawnDescriptor* archer = tables.ResolveWeaponClass(WeaponClass::Archer);
  for (const Ref<PawnDescriptor>& character : tables.m_PawnDescriptors) {
    if (character.Get() != archer) character->m_Status = PawnDescriptor::ProductionStatus::Development;
  }
  const auto rules = match.m_client.GetWorld().Get<Content>()->Load<GameModeOptions>("Gameplay/DominationOptions");
  rules->m_GameOverDuration = 15;  // the last traps exist until then
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Difficulty = BotDifficulty::Master, .m_GameDuration = 60});
  ASSERT_TRUE(match.RunUntil([&] {
    Main::Instance->DataManager().m_lastGameStartConfig.m_selectedPawnDescriptor =
        tables.ResolvePawnDescriptorID(archer);
    return match.LocalPawn() != nullptr;
  }));
  Server::Match& simulated = match.m_server->GetMatch();
  int shots = 0;
  for (const Server::Skater& skater : simulated.GetSimulation()->Skaters()) {
    ASSERT_EQ(&skater.Pawn().Descriptor(), archer);
    skater.Abilities().Events().m_ShootStateEntered.Add(Bind(&shots, [&] { ++shots; }));
  }
  std::string keys;
  for (int second = 12; second < 70; ++second) keys += Format("{0} E down\n{0}.3 E up\n", second);
  InputScript script(keys);
  match.m_client.GetWorld().Get<Input>()->AddSource(script);

  NetworkedTemplatePoolManager& visuals = Main::Instance->GameManager()->NetworkedTemplatePoolManager();
  Ref<Component> any;
  visuals.ReturnToPool(visuals.RequestNetworkedTemplate(NetworkedTemplatePoolID::Arrow, any));
  const Node& container = *any->GetNode().Parent();
  const auto shown = [&] {
    return std::ranges::count_if(container.Children(), [](const auto& visual) { return visual->IsSwitchedOn(); });
  };
  const LogCapture log;
  ptrdiff_t mostShown = 0;
  ASSERT_TRUE(match.RunUntil(
      [&] {
        for (const Server::Skater& skater : simulated.GetSimulation()->Skaters()) {
          skater.Abilities().Attributes().m_Health.m_Value = 100;  // nobody dies, so all continue to shoot
        }
        mostShown = std::max(mostShown, shown());
        return simulated.Scores().m_token.m_GameModeState == Server::GameModeState::GameOver;
      },
      90));
  match.Run(14);  // waits until the last trap has disappeared
  std::cout << shots << " shots, " << mostShown << " visuals at once\n";
  EXPECT_GT(shots, 200);
  EXPECT_GT(mostShown, 4);
  EXPECT_EQ(shown(), 0);
  EXPECT_EQ(simulated.GetFight()->m_projectiles.ActiveCount(), 0u);
  EXPECT_THAT(log.Lines(), testing::Not(testing::ContainsRegex("[Pp]ool|snapshot|Clamping")));
}

}  // namespace
