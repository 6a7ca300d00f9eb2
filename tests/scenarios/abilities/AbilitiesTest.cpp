// Tests the player's own abilities and those of another player. The round trip to the server takes 80 ms.
#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "client/game/abilities/view/Telegraph.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/render/Drawable.h"
#include "server/Simulation.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/BaseAbility.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/TestClient.h"

#include <gmock/gmock.h>

#include <random>
#include <set>

using namespace Zanter;

namespace {

using Names = std::set<std::string, std::less<>>;

Names LaunchedBy(const PawnProto& pawn) {
  Names names;
  for (const auto& entry : pawn.Settings().m_AbilityLaunchTable->m_LaunchEntries)
    names.emplace(entry.m_AbilityData->Name());
  return names;
}

/// Two players without bots, who start in their bases.
struct AbilitiesTest : testing::TestWithParam<WeaponClass> {
  void Begin(WeaponClass character) {
    const PawnUtils& tables = Main::Instance->PawnUtils();
    const uint8_t descriptor = tables.ResolvePawnDescriptorID(tables.ResolveWeaponClass(character));
    m_match.m_memory.SetQuality({.m_latency = 0.04});
    m_match.Serve({.m_Arena = "Map_Yard",
                   .m_Players = {{"", 0}, {"", 1}},
                   .m_Bots = BotSpawnMode::Disabled,
                   .m_Pace = Server::Pace::Rush,
                   .m_GameDuration = 300});
    m_other.emplace(m_match.m_memory, m_match.m_transport->Local().m_port);
    m_other->m_authentication.m_pawnDescriptorID = descriptor;
    m_other->m_reader.m_Context.m_Tables = m_match.Manager().Tables().Sizes();
    ASSERT_TRUE(RunUntil([&] { return m_other->m_transport->IsConnected(); }));
    m_other->SendVersion();
    ASSERT_TRUE(RunUntil([&] {
      // Overrides the selection in the menu.
      Main::Instance->DataManager().m_lastGameStartConfig.m_selectedPawnDescriptor = descriptor;
      return m_other->HasHeard("S2C_ARENA_LOADED");
    }));
    m_other->SendLoaded();
    ASSERT_TRUE(RunUntil([&] { return m_match.LocalPawn() != nullptr; }));
    m_other->m_reader.m_Context = m_match.Manager().Reader().m_Context;
    Play("", 4);
    m_log.emplace();
    m_rollbacks.clear();
    ASSERT_EQ(m_match.LocalPawn()->Descriptor().m_PawnWeaponClass, character);

    AbilitySystemHandler& system = m_match.LocalPawn()->AbilitySystem();
    system.Events().m_AbilityUsed.Add(
        Bind(this, [this](const BaseAbilityData& data) { m_used.emplace_back(data.Name()); }));
    std::set<const BaseAbilityData*> abilities;
    for (const auto& entry : m_match.LocalPawn()->Settings().m_AbilityLaunchTable->m_LaunchEntries)
      abilities.insert(entry.m_AbilityData.Get());
    for (const BaseAbilityData* data : abilities) {
      system.EventMap().RegisterAbilityEventCallback(
          data, Bind(this, [this, data](AbilityEventType event) {
            using enum AbilityEventType;
            if (event == ClientRejected || event == ServerStopped || event == ServerInitiated) {
              m_corrections += Format("{0} {1}; ", data->Name(), event);
            }
          }));
    }
  }
  template <class F> bool RunUntil(F condition, double seconds = 60) {
    return m_match.RunUntil([&] { return m_other->m_transport->Deliver(), condition(); }, seconds);
  }
  /// Plays an input script for this many seconds. Returns the number of rollbacks during that time.
  int Play(const std::string& script, double seconds) {
    m_match.m_client.GetWorld().Get<Input>()->AddSource(m_scripts.emplace_back(script));
    const ClientPrediction& prediction = Main::Instance->GameManager()->Prediction();
    const int before = prediction.TotalRollbacks();
    int known = before;
    RunUntil(
        [&] {
          if (std::exchange(known, prediction.TotalRollbacks()) != known) NoteRollback();
          return false;
        },
        seconds);
    return prediction.TotalRollbacks() - before;
  }
  void NoteRollback() {
    m_rollbacks += Format("\n  after the start of {0}, while these ran:", m_used.empty() ? "nothing" : m_used.back());
    m_match.LocalPawn()->AbilitySystem().ForEachActiveAbility(
        [&](const BaseAbility& ability) { m_rollbacks += Format(" {0}", ability.AbilityData()->Name()); });
  }
  void TearDown() override {
    if (HasFailure() && !m_rollbacks.empty()) ADD_FAILURE() << "There were rollbacks" << m_rollbacks;
    if (m_log) { EXPECT_THAT(m_log->Errors(), testing::IsEmpty()); }
  }

  std::deque<InputScript> m_scripts;
  std::vector<std::string> m_used;
  std::string m_corrections, m_rollbacks;
  LocalMatch m_match{{.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}}};
  std::optional<TestClient> m_other;
  std::optional<LogCapture> m_log;  // of the match, without its start
};

/// Returns an input script that presses and releases random keys for a minute, several at a time.
std::string KeyMashing(std::vector<std::string_view> keys) {
  std::mt19937 random(5);
  std::set<std::string_view> down;
  std::string script;
  for (int step = 0; step < 600; ++step) {
    for (const std::string_view key : keys) {
      const bool isDown = down.contains(key);
      if (random() % 100 >= (isDown ? 18u : key == "E" ? 10u : 3u)) continue;
      script += Format("{0}.{1} {2} {3}\n", step / 10, step % 10, key, isDown ? "up" : "down");
      isDown ? void(down.erase(key)) : void(down.insert(key));
    }
  }
  return script;
}

TEST_P(AbilitiesTest, WhateverThePlayerStartsIsPredicted) {
  ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
  Names expected = LaunchedBy(*m_match.LocalPawn());
  std::vector<std::string_view> keys{"E", "Q", "Space", "LeftShift", "Digit1", "Digit3", "A", "D", "S", "W"};
  if (!expected.erase("teleport")) keys.push_back("Digit2");
  EXPECT_EQ(Play(KeyMashing(keys), 60), 0);
  EXPECT_EQ(m_corrections, "");
  EXPECT_EQ(Names(m_used.begin(), m_used.end()), expected);
  keys.push_back("X");
  EXPECT_EQ(Play(KeyMashing(keys), 60), 0);
  EXPECT_EQ(m_corrections, "");
}

TEST_P(AbilitiesTest, AHeldPowerStartsOnceForEachCooldown) {
  ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
  EXPECT_EQ(Play("0 Digit1 down", 30), 0);
  ASSERT_FALSE(m_used.empty());
  const auto& abilities = Main::Instance->PawnUtils().m_Abilities;
  const auto power = std::ranges::find(abilities, m_used[0], [](const auto& data) { return data->Name(); });
  EXPECT_EQ(m_used.size(), size_t(std::ceil(30 / (*power)->m_CoolDownDuration)));
  EXPECT_EQ(m_corrections, "");
}

TEST_P(AbilitiesTest, APowerOrADodgeBreaksOffAStrike) {
  ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
  for (const char* key : {"Digit1", "Digit3", "Space"}) {
    m_used.clear();
    EXPECT_EQ(Play(Format("0 E tap\n0.3 {0} tap", key), 2), 0);
    EXPECT_EQ(m_used.size(), 2u) << key;
  }
}

/// The other player holds each button for a while, first during a sprint, as a button that abilities share starts
/// another one then. Finally they dodge until they have no stamina left.
TEST_P(AbilitiesTest, AllThatAnotherPlayerDoesShowsWithinAFifthOfASecond) {
  ASSERT_NO_FATAL_FAILURE(Begin(GetParam()));
  const uint32_t id = 3 - m_match.LocalPawn()->NetworkID();
  const PawnProto& there = *m_match.m_server->GetMatch().GetSimulation()->FindPawn(id);
  const PawnProto& here = *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(id);
  // Abilities that the client doesn't show yet: name and first frame. The key is the id that the ability has while it
  // runs.
  std::map<int32_t, std::pair<std::string_view, int>> unseen;
  std::set<int32_t> seen;
  Names names;
  int frame = 0, slowest = 0;
  const auto playFrame = [&](ButtonType button, bool isHeld, bool sprints) {
    ControlInputMessageData message;
    ControlInputClass& command = message.m_ControlInputs.back();
    command.m_ClientTick = m_other->m_tick + 12 + ++frame % 2;
    command.m_CameraForward = Vec3::Forward;
    command.SetButtonPressed(ButtonType::Sprint, sprints);
    command.SetButtonPressed(button, isHeld);
    m_other->Send(ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
    m_match.Frame();
    m_other->m_transport->Deliver();

    const BaseAbility *done = there.AbilitySystem().AnimatingAbility(),
                      *shown = here.AbilitySystem().AnimatingAbility();
    if (done && !seen.contains(done->AbilityId()))
      unseen.try_emplace(done->AbilityId(), done->AbilityData()->Name(), frame);
    if (!shown || !seen.insert(shown->AbilityId()).second) return;
    names.emplace(shown->AbilityData()->Name());
    slowest = std::max(slowest, frame - unseen.extract(shown->AbilityId()).mapped().second);
  };
  using enum ButtonType;
  for (const bool sprints : {true, false}) {
    for (const ButtonType button : {Attack, Block, Sprint, Power1, Power2, Power3, Dodge, Dodge}) {
      for (int i = 0; i < 30; ++i) playFrame(Sprint, sprints, sprints);
      for (int i = 0; i < 120; ++i) playFrame(button, i < 70 || button == Dodge, sprints && i < 70);
    }
  }
  for (const auto& [run, ability] : unseen) slowest = std::max(slowest, frame - ability.second);
  EXPECT_LE(slowest, 12);
  EXPECT_LT(here.GetAttributeValue(GameplayAttributeType::Stamina), 30);
  EXPECT_EQ(names, LaunchedBy(there));
}

INSTANTIATE_TEST_SUITE_P(EachClass, AbilitiesTest,
                         testing::Values(WeaponClass::SwordAndShield, WeaponClass::Archer, WeaponClass::LongSword,
                                         WeaponClass::Alchemist),
                         [](const auto& test) { return std::string(NameOf(test.param)); });

TEST_F(AbilitiesTest, WhatAPressStartsDependsOnWhatRuns) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  const struct {
    const char* m_script;
    std::vector<std::string> m_used;
  } cases[] = {
      {"0 Digit1 tap\n0.4 Digit3 tap", {"swordthrow", "shieldbash"}},  // a power follows another one without delay
      {"0 E tap\n0.1 Digit3 tap\n0.12 Space tap", {"sword1", "shieldbash"}},  // nothing breaks off a power
      {"0 Space tap\n0.15 Space tap", {"dodge"}},
      {"0 E tap\n0.2 E tap\n0.45 E tap", {"sword1", "sword2"}},
  };
  for (const auto& [script, used] : cases) {
    m_used.clear();
    EXPECT_EQ(Play(script, 10), 0);
    EXPECT_EQ(m_used, used);
  }
}

/// Many ticks are computed from the input of one frame if there are few frames per second.
TEST_F(AbilitiesTest, APressCountsOnceAtAnyFrameRate) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  std::vector<std::string> onServer;
  Server::Simulation& simulation = *m_match.m_server->GetMatch().GetSimulation();
  simulation.FindSkater(m_match.LocalPawn()->NetworkID())
      ->Abilities()
      .Events()
      .m_AbilityUsed.Add(Bind(this, [&](const BaseAbilityData& data) { onServer.emplace_back(data.Name()); }));
  const std::pair<const char*, std::vector<std::string>> cases[] = {{"0.5 Space tap", {"dodge"}},
                                                                    {"0 PadLeftY 1\n0.5 PadLeftStick tap", {"sprint"}},
                                                                    {"0.5 PadLeftY 0\n0.5 W tap", {}}};
  for (const int ticksPerFrame : {3, 10, 20}) {
    for (const auto& [script, used] : cases) {
      m_used.clear();
      onServer.clear();
      Play(script, 0.01);
      for (int tick = 0; tick < 150; ++tick) {
        if (tick % ticksPerFrame == 0) {
          Play("", 0.01);
        } else {
          m_match.m_client.GetClock().Sleep(1.0 / 60);
          m_match.m_server->Step();
        }
      }
      EXPECT_EQ(m_used, used) << ticksPerFrame << ": " << script;
      EXPECT_EQ(onServer, used) << ticksPerFrame << ": " << script;
    }
  }
}

TEST_F(AbilitiesTest, APressDuringTheFlightAfterARespawnStartsNothing) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  const PawnProto& pawn = *m_match.LocalPawn();
  Server::Simulation& simulation = *m_match.m_server->GetMatch().GetSimulation();
  simulation.FindSkater(pawn.NetworkID())->Abilities().Attributes().m_Health.m_Value = 0;
  ASSERT_TRUE(RunUntil([&] { return pawn.HasAllTags(AbilityTags::ExoticMovement); }));
  Play("1 Digit1 tap\n1.1 Space tap", 3);
  EXPECT_EQ(m_used, (std::vector<std::string>{"death", "respawn"}));
}

TEST_F(AbilitiesTest, AnArcherWhoTapsQuicklyShootsAllTheTime) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Archer));
  for (const double interval : {0.12, 0.15, 0.2}) {
    std::string taps;
    for (double time = 0; time < 6; time += interval) taps += Format("{0} E down\n{1} E up\n", time, time + 0.06);
    m_used.clear();
    EXPECT_EQ(Play(taps, 7), 0);
    EXPECT_GE(m_used.size(), 9u) << interval;
  }
}

TEST_F(AbilitiesTest, ALockedArcherHitsTheBodyAndNotTheHead) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Archer));
  Play("0 W down\n0.8 W up", 1.5);
  Server::Match& match = m_match.m_server->GetMatch();
  const Node& body = m_match.LocalPawn()->GetNode();
  match.GetSimulation()->Skaters()[0].Teleport(body.Position() + body.Forward() * 8);
  std::vector<ColliderPart> hits;
  match.GetFight()->m_contacts.m_resolved.Add(
      Bind(this, [&](const Server::Skater&, const CombatContact& contact) { hits.push_back(contact.m_ColliderPart); }));
  Play("0.5 PadRightStick tap\n1 PadRightTrigger down\n2 PadRightTrigger up", 3);
  EXPECT_THAT(hits, testing::ElementsAre(testing::Ne(ColliderPart::Head)));
}

TEST_F(AbilitiesTest, CallingOffCostsNothingAndWaitsForTheRelease) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Archer));
  int shots = 0;
  m_match.LocalPawn()->AbilitySystem().Events().m_ShootStateEntered.Add(Bind(this, [&] { ++shots; }));
  for (const char* key : {"E", "Digit2"}) {
    m_used.clear();
    EXPECT_EQ(Play(Format("0 {0} down\n0.5 X tap\n1 {0} up", key), 1.5), 0);
    EXPECT_EQ(m_used.size(), 1u);
    EXPECT_EQ(shots, 0);
    EXPECT_EQ(Play(Format("0 {0} down\n0.5 {0} up", key), 1), 0);
    EXPECT_EQ(m_used.size(), 2u);
    EXPECT_EQ(std::exchange(shots, 0), 1);
  }
}

TEST_F(AbilitiesTest, RapidFireIsWorthItsCooldownWithLittleStamina) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Archer));
  int shots = 0;
  Play("0 Space tap\n0.6 Space tap\n1.2 Space tap", 1.7);  // leaves about 10 stamina
  m_match.LocalPawn()->AbilitySystem().Events().m_FeedbackRequested.Add(Bind(
      this,
      [&](FeedbackTableIdentifier id, const BaseAbility&) { shots += id == FeedbackTableIdentifier::Power3_Execute; }));
  EXPECT_EQ(Play("0 Digit3 down\n2 Digit3 up", 2.5), 0);
  EXPECT_GE(shots, 3);
}

TEST_F(AbilitiesTest, AHitInMidComboIsCalmAgainWithinHalfASecond) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  Play("0 E down\n0 A down", 0.1);
  for (int hit = 0; hit < 8; ++hit) {
    m_match.m_server->Trigger("hit");
    EXPECT_GE(Play("", 0.5), 1);
    EXPECT_EQ(Play(hit % 2 ? "0 D up\n0 A down" : "0 A up\n0 D down", 1 + 0.13 * hit), 0)
        << hit << " " << m_corrections;
  }
}

/// The client learns about the hit when the server has already stopped the skater and pushed them to the side.
TEST_F(AbilitiesTest, AHitAtFullSpeedDoesNotMakeTheViewJump) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  Play("0 W down", 0.3);
  m_match.m_server->Trigger("hit");
  const Node& seen = *m_match.LocalPawn()->ProtoBB().CurrentProtoVisual();
  int rollbacks = 0;
  for (int frame = 0; frame < 30; ++frame) {
    const Vec3 before = seen.Position();
    rollbacks += Play("", 0.01);
    EXPECT_LT(Distance(seen.Position(), before), 0.25f) << frame;
  }
  EXPECT_GE(rollbacks, 1);
}

/// The dodge may be over when the client learns about the push.
TEST_F(AbilitiesTest, APushDuringADodgeIsOneCorrection) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  for (const double latency : {0.04, 0.12}) {
    m_match.m_memory.SetQuality({.m_latency = latency});
    Play("", 5);
    EXPECT_EQ(Play("0 Space down\n0.05 Space up", 0.4), 0);
    m_match.m_server->Trigger("push 1");
    EXPECT_EQ(Play("", 2), 1) << latency;
  }
}

TEST_F(AbilitiesTest, ATeleportIsOneCorrection) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::LongSword));
  const Vec3 start = m_match.LocalPawn()->GetNode().Position();
  EXPECT_EQ(Play("0 Digit2 down\n0.5 Digit2 up", 3), 1);
  EXPECT_GT(Distance(m_match.LocalPawn()->GetNode().Position(), start), 8) << "the own team's door doesn't stop it";

  const Node& body = m_match.LocalPawn()->GetNode();
  Server::Skater& rival = m_match.m_server->GetMatch().GetSimulation()->Skaters()[0];
  Play("", 10);  // until the cooldown is over
  rival.Teleport(body.Position() + body.Forward() * 6);
  EXPECT_EQ(Play("0.5 PadRightStick tap\n1.5 PadY down\n1.6 PadRightY -1\n1.8 PadRightY 0\n2 PadY up", 4), 1);
  EXPECT_LT(Distance(body.Position(), rival.Position()), 4) << "the lock holds the view";
  EXPECT_TRUE(m_match.LocalPawn()->m_ControlInput.m_CamTargetLocked);
  EXPECT_EQ(m_corrections, "");
}

/// The player skates into their own wall until it is gone, and back again.
TEST_F(AbilitiesTest, APlacedWallCausesNoCorrection) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  Play("0 W down\n1.5 W up", 3);
  for (const double latency : {0.0, 0.04, 0.12}) {
    m_match.m_memory.SetQuality({.m_latency = latency});
    Play("", 8);  // until the clocks have adjusted, and the cooldown is over
    m_used.clear();
    EXPECT_EQ(Play("0 Digit2 down\n0.3 Digit2 up\n0.5 W down\n5.8 W up\n5.8 S down\n7 S up", 7.5), 0) << latency;
    EXPECT_EQ(m_used, std::vector<std::string>{"rockwall"});
  }
}

TEST_F(AbilitiesTest, AWallThatIsAimedBeyondADoorStandsInFrontOfItWhereItsMarkerWas) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  using Visual = BaseProjectileAudioVisualComponent;
  const auto visuals = m_match.m_client.GetWorld().Find<Visual>()->GetNode().Parent()->FindAll<Visual>();
  const auto distanceToWall = [&] {
    for (const Ref<Visual>& each : visuals) {
      const Node& wall = each->GetNode();
      if (wall.Name() != "RockWall" || !wall.IsActive()) continue;
      return Distance(wall.Position(), m_match.LocalPawn()->GetNode().Position());
    }
    return 0.0f;
  };
  for (const char* script : {"0 Digit2 down", "0 Digit2 up"}) {
    Play(script, 0.7);
    EXPECT_NEAR(distanceToWall(), 2.9f, 0.05f) << script;  // the door is at 3.5 m
  }
  Play("0 W down\n0.5 W up", 13);
  Play("0 Digit2 down", 0.7);
  EXPECT_EQ(distanceToWall(), 0) << "there is no room in front of the door";
  Play("0 W down\n1.5 W up", 2);
  EXPECT_GT(distanceToWall(), 3);
}

TEST_F(AbilitiesTest, AThrownSwordIsNotInTheHand) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  const Ref<Node> sword = m_match.LocalPawn()->ProtoBB().CurrentVisual().m_RightHandItem;
  Play("0 Digit1 down\n0.05 Digit1 up", 0.6);
  EXPECT_FALSE(sword->IsActive());
  Play("", 2);
  EXPECT_TRUE(sword->IsActive());
  Play("5 Digit1 tap\n5.5 E tap", 5.8);
  EXPECT_TRUE(sword->IsActive()) << "the player strikes with an empty hand";
}

/// The guard lasts for seconds, but its gesture is short.
TEST_F(AbilitiesTest, ThePlayersArmsThrowAFlaskBehindAGuard) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Alchemist));
  Play("0 E down\n0.3 Digit3 tap\n1.2 E up\n2 E down", 2.3);
  ASSERT_TRUE(m_match.LocalPawn()->HasAllTags(AbilityTags::AbilitySlot3));
  EXPECT_EQ(m_match.LocalPawn()->ProtoBB().m_AnimController->Now(1).m_id, NameId("Charge1"));
}

TEST_F(AbilitiesTest, ATrapIsAnnouncedFromItsFirstFrameUntilItIsGone) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::Archer));
  Play("0 Digit1 down\n0.3 Digit1 up", 0.1);
  const auto pooled = m_match.m_client.GetWorld().Find<TelegraphComponent>()->GetNode().Parent();
  Ref<TelegraphComponent> telegraph;
  const auto isAnnounced = [&] {
    for (const auto& each : pooled->FindAll<TelegraphComponent>()) {
      if (each->CurrentPhase() != TelegraphPhase::Finished) telegraph = each;
    }
    return bool(telegraph);
  };
  ASSERT_TRUE(RunUntil(isAnnounced, 10));
  EXPECT_EQ(telegraph->ComputeTelegraphPerspective(), TelegraphPerspective::Neutral);  // the player's own attack
  EXPECT_TRUE(telegraph->GetNode().Find<Drawable>(In::Children)->FindValue("colour")) << "all rings look the same";
  Play("", 12.3);
  EXPECT_EQ(telegraph->CurrentPhase(), TelegraphPhase::Loop);
  Play("", 1.5);
  EXPECT_EQ(telegraph->CurrentPhase(), TelegraphPhase::Finished);
}

TEST_F(AbilitiesTest, ARefusedAbilityStartsAtOnceAndStopsAfterARoundTrip) {
  ASSERT_NO_FATAL_FAILURE(Begin(WeaponClass::SwordAndShield));
  m_match.m_server->Trigger("refuse-ability");
  Play("0 Digit1 down\n0.05 Digit1 up", 0.05);
  EXPECT_TRUE(m_match.LocalPawn()->HasAllTags(AbilityTags::AbilitySlot1));
  Play("", 0.35);
  EXPECT_EQ(m_corrections, "swordthrow ClientRejected; ");
  EXPECT_FALSE(m_match.LocalPawn()->HasAllTags(AbilityTags::AbilitySlot1));
}

}  // namespace
