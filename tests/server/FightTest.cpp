#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/netcode/messages/projectiles/AoEZoneProjectileMessageData.h"
#include "shared/netcode/messages/projectiles/CosmeticProjectileMessageData.h"
#include "tests/common/LogCapture.h"
#include "tests/server/MatchFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;
using namespace Zanter::Server;

namespace {

constexpr auto Sword = WeaponClass::SwordAndShield, Archer = WeaponClass::Archer, LongSword = WeaponClass::LongSword,
               Alchemist = WeaponClass::Alchemist;

/// A position with free floor on all sides, and along the z axis from -9 to 9. The north-eastern cover is at z = 10.5
/// to 11.5.
constexpr Vec3 Open{11, 0, -4};
Vec3 Ahead(float metres) { return Open + Vec3::Forward * metres; }

float FullHealth(MatchFixture& match, size_t index) {
  return match[index].Pawn().GetAttributeValue(GameplayAttributeType::MaxHealth);
}
float Lost(MatchFixture& match, size_t index) { return FullHealth(match, index) - match.Health(index); }

/// Attacks once, and returns the health that the second skater loses.
float Swing(MatchFixture& match) {
  match.SetHealth(1, FullHealth(match, 1));
  match.Press(0, ButtonType::Attack);
  match.Run(1.2f);
  return Lost(match, 1);
}

TEST(FightTest, ASwingHitsSkatersInRangeAndInViewOnce) {
  const struct {
    const char* m_name;
    Vec3 m_attacker, m_target, m_aim;
    bool m_hits;
  } cases[] = {
      {"in front", Open, Ahead(2.2f), Ahead(5), true},
      {"too far", Open, Ahead(2.5f), Ahead(5), false},
      {"45 degrees aside", Open, Open + Vec3{1, 0, 1}, Ahead(50), true},
      {"beside", Open, Open + Vec3{1.5f, 0, 0}, Ahead(50), false},
      {"behind", Open, Ahead(-1), Ahead(50), false},
      {"at the same position", Open, Ahead(-0.1f), Ahead(50), true},
      {"behind a wall", {11, 0, 10}, {11, 0, 12}, {11, 1, 15}, false},
  };
  MatchFixture match({Sword, Archer});
  match[0].m_isRooted = match[1].m_isRooted = true;  // or those at the same position would push each other apart
  for (const auto& each : cases) {
    match.Place(0, each.m_attacker, each.m_aim + Vec3::Up);
    match.Place(1, each.m_target, {});
    EXPECT_EQ(Swing(match), each.m_hits ? 18 : 0) << each.m_name;
  }
  match.m_phase = GameModeState::Warmup;
  match.Face(Open, Ahead(1));
  EXPECT_EQ(Swing(match), 0);
}

TEST(FightTest, SwingsUseLagCompensationUpToALimit) {
  MatchFixture match({Sword, Archer});
  const auto swingSeeing = [&](int32_t ticksAgo, Vec3 forgedCamera = {}) {
    match.SetHealth(1, FullHealth(match, 1));
    match.Face(Open, Ahead(1.5f));
    match.Run(2);
    match.Place(1, Ahead(8), {});  // moved away 13 ticks before the strike begins, and 20 ticks before it ends
    for (int tick = 0; tick < 60; ++tick) {
      ControlInputClass command = match[0].Pawn().m_ControlInput;
      command.SetButtonPressed(ButtonType::Attack, tick == 0);
      command.m_AckknowledgedServerTick = match.m_tick + 1 - ticksAgo;
      command.m_CameraOffset = forgedCamera;
      match[0].Command(command);
      match.Tick();
    }
    return Lost(match, 1) > 0;
  };
  EXPECT_FALSE(swingSeeing(5));
  EXPECT_TRUE(swingSeeing(25));
  EXPECT_FALSE(swingSeeing(-1000));
  EXPECT_FALSE(swingSeeing(0, {0, 1.6f, 7}));

  match.Face(Open, Ahead(1.5f));
  match.Place(1, Ahead(8), {});
  const int32_t gone = match.m_tick;
  match.Run(0.4f);
  match[0].Pawn().m_ControlInput.m_AckknowledgedServerTick = gone - 1;
  EXPECT_EQ(Swing(match), 0);
}

/// The view of a player who is locked on points at where they see the opponent, who has moved on since.
TEST(FightTest, ALockedPlayerHitsAnOpponentWhoStrolls) {
  const struct {
    bool m_isLocked;
    float m_stick;
    bool m_hits;
  } cases[] = {{true, 0.5f, true}, {false, 0.5f, false}, {true, 1, false}};
  for (const auto& each : cases) {
    MatchFixture match({LongSword, Archer});
    match.Face(Open, Ahead(6));
    match[1].Pawn().m_ControlInput.m_RawInput = {each.m_stick, 0};
    match.Run(0.5f);
    for (int tick = 0; tick < 60; ++tick) {
      ControlInputClass command = match[0].Pawn().m_ControlInput;
      command.m_AckknowledgedServerTick = match.m_tick - 11;
      command.m_CameraForward = (match[1].PositionAt(match.m_tick - 13) - match[0].Position()).Normalized();
      command.m_CamTargetLocked = each.m_isLocked;
      command.m_BillboardLockTargetNetworkID = match[1].Id();
      command.SetButtonPressed(ButtonType::Power1, tick == 0);
      match[0].Command(command);
      match.Tick();
    }
    EXPECT_EQ(Lost(match, 1) > 0, each.m_hits) << each.m_isLocked << " " << each.m_stick;
  }
}

TEST(FightTest, AThrowAtALockedOpponentWhoDodgesCloserFliesForwards) {
  MatchFixture match({LongSword, Archer, Archer});
  match.Face(Open, Ahead(4));
  match.Place(2, Ahead(-4), {});
  ControlInputClass& command = match[0].Pawn().m_ControlInput;
  command.m_AckknowledgedServerTick = match.m_tick - 10;
  command.m_CamTargetLocked = true;
  command.m_BillboardLockTargetNetworkID = match[1].Id();
  match.Press(0, ButtonType::Power1);
  match[1].Pawn().m_ControlInput.m_RawInput = {0, 1};
  match.Press(1, ButtonType::Dodge);
  match.Run(1);
  EXPECT_EQ(Lost(match, 2), 0);
}

TEST(FightTest, ABlockOnlyProtectsTheFront) {
  for (const bool faces : {true, false}) {
    MatchFixture match({Sword, Sword});
    match.Face(Open, Ahead(1.5f));
    if (!faces) match.Place(1, Ahead(1.5f), Ahead(9));
    match.Hold(1, ButtonType::Block);
    match.Press(0, ButtonType::Attack);
    match.Run(0.25f);
    EXPECT_EQ(Lost(match, 1) == 0, faces);
    EXPECT_EQ(match.Runs(1, "blockedlight"), faces);
    EXPECT_EQ(match.Runs(1, "hitlight"), !faces);

    ProtoStateMessageData state;
    match[1].FillFeedback(state);
    ASSERT_EQ(state.m_ActiveFeedbackRequests, 1);
    using enum FeedbackTableIdentifier;
    EXPECT_EQ(state.m_FeedbackRequests[0].m_FeedbackTableIdentifier,
              faces ? BlockedSimpleAttackContact : NormalSimpleAttackContact);
    EXPECT_EQ(state.m_FeedbackRequests[0].m_UniqueID, 253);
    match.Run(0.5f);
    match[1].FillFeedback(state);
    EXPECT_EQ(state.m_ActiveFeedbackRequests, 0);
  }
}

TEST(FightTest, AHitDoesNotInterruptAPull) {
  MatchFixture match({LongSword, Archer, Sword});
  match[2].m_isRooted = true;
  match.Face(Open, Ahead(10));
  match.Place(2, Ahead(7) + Vec3::Right, Ahead(7.5f) + Vec3::Up);
  match.Press(0, ButtonType::Power1);
  match.Run(0.36f);
  match.Press(2, ButtonType::Attack);
  match.Run(0.3f);
  EXPECT_EQ(Lost(match, 1), 10 + 18);
  EXPECT_TRUE(match.Runs(1, "pulled"));
}

/// The skater in the middle is stunned, whoever hits first in the tick.
TEST(FightTest, AHitInTheSameTickDoesNotPreventAStun) {
  for (const size_t basher : {0u, 2u}) {
    MatchFixture match({Sword, Archer, Sword});
    match.Face(Open, Ahead(1.5f));
    match.Place(2, Ahead(3), Ahead(1.5f) + Vec3::Up);
    match.Hold(basher, ButtonType::Power3);
    match.Press(2 - basher, ButtonType::Attack);
    match.Run(0.4f);
    EXPECT_EQ(Lost(match, 1), 12 + 18);
    EXPECT_TRUE(match.Runs(1, "stun")) << basher;
  }
}

TEST(FightTest, AnArrowDoesNotTurnAKnockbackRound) {
  MatchFixture match({LongSword, Sword, Archer});
  match.Face(Open, Ahead(1.5f));
  match.Place(2, Ahead(7), Ahead(1.5f) + Vec3::Up);
  match.Press(0, ButtonType::Attack);
  match.Run(0.1f);
  match.Press(2, ButtonType::Attack);
  while (!match.Runs(1, "hitheavy")) match.Tick();
  const float health = match.Health(1);
  match.Run(0.5f);
  EXPECT_LT(match.Health(1), health);
  EXPECT_GT(match[1].Position().z, Ahead(2.5f).z);
}

TEST(FightTest, TheLastChainThatHitsPulls) {
  for (const float delay : {0.0f, 0.25f, 0.34f}) {  // the second hit is during the first pull, after it, or at its end
    MatchFixture match({LongSword, Archer, LongSword});
    match.Face(Open, Ahead(6));
    match.Place(2, Ahead(13), Ahead(6) + Vec3::Up);
    match.Press(0, ButtonType::Power1);
    match.Run(delay);
    match.Press(2, ButtonType::Power1);
    match.Run(1.5f);
    EXPECT_EQ(Lost(match, 1), 10 + 10);
    EXPECT_LT(Distance(match[1].Position(), match[2].Position()), 2) << delay;
  }
}

TEST(FightTest, TheLastStaminaIsEnoughForAParryOrABlock) {
  for (const WeaponClass defender : {LongSword, Sword}) {
    MatchFixture match({Sword, defender});
    match.Face(Open, Ahead(1.5f));
    match[1].Abilities().Attributes().m_Stamina.m_Value = 3;
    match.Press(0, ButtonType::Attack);
    match.Hold(1, ButtonType::Block);
    match.Run(0.5f);
    EXPECT_EQ(Lost(match, 1), 0) << int(defender);
  }
}

/// Otherwise, the view of a player who is locked on to the target would turn round.
TEST(FightTest, ABashEndsInFrontOfItsTarget) {
  for (const float metres : {0.9f, 2.0f, 3.0f}) {
    for (const bool hasMovedOn : {false, true}) {
      MatchFixture match({Sword, Archer});
      match.Face(Open, Ahead(metres));
      ControlInputClass& command = match[0].Pawn().m_ControlInput;
      command.m_BillboardTargetNetworkID = match[1].Id();
      if (hasMovedOn) {  // but the player's client doesn't know yet, and predicts the same end
        command.m_AckknowledgedServerTick = match.m_tick;
        match.Place(1, Ahead(8), {});
      }
      match.Press(0, ButtonType::Power3);
      match.Run(0.5f);
      EXPECT_EQ(match.Runs(1, "stun"), !hasMovedOn);
      EXPECT_LT(Distance(match[0].Position(), Open), std::max(metres - 1.2f, 0.1f)) << metres << hasMovedOn;
    }
  }
}

TEST(FightTest, ADodgeProtectsEvenDuringGuard) {
  MatchFixture match({Alchemist, Sword});
  match[0].m_isRooted = true;
  match.Face(Open, Ahead(1.5f));
  match.Press(0, ButtonType::Power3);
  match.Run(0.5f);
  match.Press(1, ButtonType::Attack, 0.15f);
  match.Press(0, ButtonType::Dodge);
  match.Run(0.5f);
  EXPECT_TRUE(match.Runs(0, "guard"));
  EXPECT_EQ(Lost(match, 0), 0);
}

TEST(FightTest, ATrapNeitherInterruptsNorHidesGuard) {
  MatchFixture match({Archer, Alchemist});
  match.Place(0, Open, Ahead(5));
  match.Place(1, Ahead(5), Open);
  match.Press(0, ButtonType::Power1);
  match.Press(1, ButtonType::Power3);
  match.Run(2);
  EXPECT_TRUE(match.Runs(1, "guard"));
  EXPECT_NEAR(Lost(match, 1), 6, 0.01f);  // instead of 15
  ProtoStateMessageData state;
  match[1].FillFeedback(state);
  ASSERT_EQ(state.m_ActiveFeedbackRequests, 1) << "others still see it";
  EXPECT_EQ(state.m_FeedbackRequests[0].m_FeedbackTableIdentifier, FeedbackTableIdentifier::Power3_Execute);
}

TEST(FightTest, OthersSeeAGuardThatIsRaisedDuringAThrow) {
  MatchFixture match({Alchemist, Sword});
  match.Hold(0, ButtonType::Attack);
  match.Run(0.5f);
  match.Press(0, ButtonType::Power3);
  ProtoStateMessageData state;
  match[0].FillFeedback(state);
  EXPECT_EQ(state.m_ActiveFeedbackRequests, 1);
}

TEST(FightTest, CountsDeathsAndRespawnsSkaters) {
  MatchFixture match({Sword, Archer});
  std::vector<KillNotification> kills;
  match.m_match.m_killed.Add(Bind(&kills, [&](const KillNotification& kill) { kills.push_back(kill); }));
  match.Face({14, 0, -1}, {14, 0, 0.5f});  // inside of control zone C
  match.SetHealth(1, 5);
  match.Hold(1, ButtonType::CancelPrimaryAbility);  // doesn't revive
  match.Press(0, ButtonType::Attack);
  match.Run(1);
  ASSERT_EQ(kills.size(), 1u);
  EXPECT_EQ(std::pair(kills[0].m_KillerId, kills[0].m_TargetId), std::pair(1u, 2u));
  EXPECT_EQ(match.m_match.Scores().ScoresAsText(), "1 : 0 : 0");
  EXPECT_TRUE(match.Runs(1, "death"));
  EXPECT_TRUE(match.m_match.Respawns().Find(2));
  EXPECT_EQ(match.m_match.Scores().Zones()[2].State().m_CurrentState, ZoneStates::Capturing);

  for (int ticks = 0; ticks < 400 && match[1].Pawn().IsDead(); ++ticks) match.Tick();
  EXPECT_FALSE(match.Runs(1, "death") || match.m_match.Respawns().Find(2));
  EXPECT_TRUE(match.Runs(1, "respawn"));
  EXPECT_EQ(Lost(match, 1), 0);
  EXPECT_LT(Distance(match[1].Position(), match[1].m_spawn.m_position), 0.1f);

  match.Place(0, {25, 0, 0}, {});  // outside of the floor
  match.Run(9);
  ASSERT_EQ(kills.size(), 2u);
  EXPECT_EQ(std::tuple(kills[1].m_KillerId, kills[1].m_TargetId, kills[1].m_Points), std::tuple(1u, 1u, 0));
  EXPECT_EQ(Lost(match, 0), 0);

  match.SetHealth(1, 0);
  match.m_phase = Server::GameModeState::GameOver;
  match.Run(9);
  EXPECT_TRUE(match[1].Pawn().IsDead()) << "a respawn would hide the result";
}

TEST(FightTest, ProjectilesHaveTheEffectsOfTheirKind) {
  using enum ButtonType;
  const struct {
    const char* m_name;
    WeaponClass m_character;
    ButtonType m_button;
    float m_hold, m_distance, m_aimHeight;
    float m_damage;
    const char* m_reaction;
  } cases[] = {
      {"quick arrow", Archer, Attack, 0.05f, 6, 1.2f, 11, "hitprojectile"},
      {"full arrow at the head", Archer, Attack, 2, 6, 1.7f, 36, "hitprojectile"},
      {"arrow over the head", Archer, Attack, 2, 6, 2.3f, 0, nullptr},
      {"trap", Archer, Power1, 0.05f, 5, 0, 15, "stun"},
      {"explosion", Archer, Power2, 0.5f, 6, 0, 26, "hitheavy"},
      {"thrown sword, out and back", Sword, Power1, 0.05f, 5, 1.2f, 30, "hitprojectile"},
      {"thrown sword falls short", Sword, Power1, 0.05f, 13, 1.2f, 0, nullptr},
      {"flask", Alchemist, Attack, 0.05f, 5, 1, 20, "hitprojectile"},
      {"pull", LongSword, Power1, 0.05f, 9, 1.2f, 10, "pulled"},
  };
  for (const auto& each : cases) {
    MatchFixture match({each.m_character, Archer});
    match.Place(0, Open, Ahead(each.m_distance) + Vec3::Up * each.m_aimHeight);
    match.Place(1, Ahead(each.m_distance), Open);
    match.Press(0, each.m_button, each.m_hold);
    bool hasReacted = false;
    for (int tick = 0; tick < 240; ++tick) {
      match.Tick();
      hasReacted |= each.m_reaction && match.Runs(1, each.m_reaction);
    }
    EXPECT_EQ(Lost(match, 1), each.m_damage) << each.m_name;
    EXPECT_EQ(hasReacted, each.m_reaction != nullptr) << each.m_name;
    EXPECT_EQ(Lost(match, 0), 0) << each.m_name;
    EXPECT_EQ(match.Fight().m_projectiles.ActiveCount(), 0u) << each.m_name;
    if (each.m_character == LongSword) { EXPECT_LT(Distance(match[0].Position(), match[1].Position()), 2); }
  }
}

TEST(FightTest, ArrowsLeaveMarksOnWallsOnly) {
  MatchFixture match({Archer, Sword});
  const auto shootAndFindMark = [&](Vec3 target) -> std::optional<Vec3> {
    match.Place(0, Open, target + Vec3::Up);
    match.Press(0, ButtonType::Attack);
    for (int tick = 0; tick < 60; ++tick, match.Tick()) {
      std::vector<INetworkedState*> states;
      match.Fight().m_projectiles.AddStatesTo(states);
      for (const INetworkedState* state : states) {
        const auto* mark = dynamic_cast<const CosmeticProjectileMessageData*>(state);
        if (mark && mark->m_IsActive) return mark->m_Rotation;
      }
    }
    return {};
  };
  match.Place(1, {-11, 0, -4}, {});
  EXPECT_EQ(shootAndFindMark({11, 0, 11}), -Vec3::Forward);  // the cover, which the mark looks away from
  match.Run(1);
  match.Place(1, Ahead(5), {});
  EXPECT_EQ(shootAndFindMark(Ahead(5)), std::nullopt);
  EXPECT_GT(Lost(match, 1), 0);
}

TEST(FightTest, APlacedWallBlocksShotsAndSkaters) {
  MatchFixture match({Sword, Archer});
  match.Place(0, Open, Ahead(3));
  match.Press(0, ButtonType::Power2, 0.3f);
  match.Run(0.3f);
  match.Face(Open, Ahead(6));
  match[0].Pawn().m_ControlInput.m_RawInput = {0, 1};
  match.Press(1, ButtonType::Attack, 0.3f);
  match.Run(1);
  match.Press(1, ButtonType::Power3, 1);
  EXPECT_EQ(Lost(match, 0), 0);
  EXPECT_LT(match[0].Position().z, Ahead(3).z);

  match[0].Pawn().m_ControlInput.m_RawInput = {};
  match.Run(3);
  match.Press(1, ButtonType::Attack, 0.3f);
  match.Run(1);
  EXPECT_GT(Lost(match, 0), 0);
}

TEST(FightTest, AreasHealAlliesAndDamageOpponents) {
  MatchFixture match({Alchemist, Archer});
  match.Place(0, Open, Ahead(1));
  match.Place(1, Ahead(-0.5f), {});
  match.SetHealth(0, 40);
  match.SetHealth(1, 40);
  match.Press(0, ButtonType::Power1);
  match.Run(6);
  EXPECT_EQ(match.Health(0), 80);
  EXPECT_EQ(match.Health(1), 40);
  match.Press(0, ButtonType::Power2);
  match.Run(6);
  EXPECT_EQ(match.Health(0), 80);
  EXPECT_TRUE(match.Health(1) > 0 && match.Health(1) < 25) << match.Health(1);
}

TEST(FightTest, TeleportsAndWallsStopAtDoorsAndAreSoonReadyAgainIfTheyHaveNoRoom) {
  MatchFixture match({Sword, LongSword, Alchemist});
  const std::pair<Vec3, Vec3> waysIn[] = {
      {{10.6f, 0, 15}, {0, 3, 16}},                  // over the side wall of the first team's base
      {{7.13f, 0, 11.24f}, {6.94f, 2.38f, 13.5f}}};  // between that wall and the door, which is at z = 12.5
  for (const auto& [from, to] : waysIn) {
    match.Place(1, from, to);
    match.Press(1, ButtonType::Power2, 0.3f);
    match.Run(12);
    const Vec3 at = match[1].Position();
    EXPECT_TRUE(at.x > 7.3f || at.z < 12.5f) << at.x << ' ' << at.z;
  }
  using enum FeedbackTableIdentifier;
  int explained = 0;
  for (const size_t skater : {0, 1, 2}) {
    match[skater].Pawn().AbilitySystem().Events().m_FeedbackRequested.Add(Bind(
        &explained, [&](FeedbackTableIdentifier id, const BaseAbility&) { explained += id == SimpleAttack_HitEnv; }));
  }
  for (const float z : {6.0f, -6.0f}) {
    const Vec3 from{5, 0, 11}, to = from + Vec3::Forward * z;
    match.Place(1, from, to);
    for (const bool isFirst : {true, false}) {
      match.Press(1, ButtonType::Power2, 0.3f);
      match.Run(0.1f);
      EXPECT_EQ(match[1].Pawn().HasAllTags(AbilityTags::Invulnerable), isFirst) << "repeated tapping protects nobody";
      match.Run(1);
    }
    EXPECT_LT(Distance(match[1].Position(), z < 0 ? to : from), 0.5f) << z;
    match.Place(0, {5, 0, 11}, {5, 0, 11 + z});
    match.Press(0, ButtonType::Power2, 0.3f);
    match.Run(1);
    EXPECT_EQ(match.Fight().m_projectiles.ActiveCount(), z < 0 ? 1u : 0u);
    EXPECT_EQ(std::exchange(explained, 0), z < 0 ? 0 : 2);
    match.Press(0, ButtonType::Power1);
    match.Run(2);
    EXPECT_EQ(std::exchange(explained, 0), z < 0 ? 0 : 1) << "a thrown sword bursts at the door";
  }
  match.Place(2, {5, 0, 11}, {5, 0, 17});
  match.Press(2, ButtonType::Power1);  // a flask that bounces off the door
  match.Run(2);
  match.Press(2, ButtonType::Power2);  // puddles under the skater
  match.Run(2);
  EXPECT_EQ(explained, 0);
  match.Run(12);
  match.Place(1, {15, 0, 0}, {20, 8, 0});  // over the wall of the yard, far from the bases
  match.Press(1, ButtonType::Power2, 0.3f);
  match.Run(2);
  EXPECT_EQ(explained, 0);
  match.Place(1, {5, 0, 9}, {5, 0, 15});
  match.Press(1, ButtonType::Power2, 0.3f);
  match.Place(0, {-5, 0, 10}, {-5, 0, 16});
  match.Press(0, ButtonType::Power2, 0.3f);
  match.Run(1);
  EXPECT_LT(Distance(match[1].Position(), {5, 0, 11.8f}), 0.1f);
  EXPECT_EQ(match.Fight().m_projectiles.ActiveCount(), 1u);
}

TEST(FightTest, AWallNextToADoorDoesNotStickThroughIt) {
  for (const float angle : {0, 20, 45, 90}) {
    MatchFixture match({Sword});
    const Vec3 from{0, 0, angle == 0 ? 8.9f : 10.7f};  // the first team's door is at z = 12.5
    match.Place(0, from, from + Quat::AngleAxis(angle, Vec3::Up) * Vec3{0, 1, 9});
    match.Press(0, ButtonType::Power2);
    match.Run(0.2f);
    EXPECT_EQ(match.Fight().m_projectiles.ActiveCount(), 1u) << angle;
    EXPECT_FALSE(match.Simulation().FindObstacle({-6, 1, 12.52f}, {6, 1, 12.52f})) << angle;
  }
  MatchFixture match({Sword});
  match.Place(0, {5.4f, 0, 15.2f}, {7.7f, 0, 13.2f});
  match.Press(0, ButtonType::Power2);
  match.Run(0.2f);
  EXPECT_FALSE(match.Simulation().FindObstacle({-6, 1, 12.48f}, {6, 1, 12.48f})) << "in the corner of the base";
}

/// The first team's door is at z = 12.5.
TEST(FightTest, ASkaterInTheirOwnDoorCanBeHit) {
  MatchFixture match({Sword, Sword});
  match.Face({5, 0, 12.6f}, {5, 0, 11.1f});
  match.Press(1, ButtonType::Attack);
  match.Run(1);
  EXPECT_EQ(Lost(match, 0), 18);
  match.Place(0, {5, 0, 12.6f}, {});  // the blow has pushed them back
  match.Press(1, ButtonType::Power1);
  match.Run(1);
  EXPECT_EQ(Lost(match, 0), 18 + 30) << "the thrown sword hits twice";
}

TEST(FightTest, AShotDoesNotReachASkaterWhoLeansAgainstTheOtherSideOfADoor) {
  for (const auto& [character, button] :
       {std::pair{Sword, ButtonType::Power1}, {Archer, ButtonType::Attack}, {Alchemist, ButtonType::Attack}}) {
    MatchFixture match({character, Sword});
    match.Face({5, 0, 14}, {5, 0, 12.14f});
    match.Press(0, button, 0.5f);
    match.Run(1);
    EXPECT_EQ(Lost(match, 1), 0) << NameOf(character);
  }
}

/// The skater is the only one who has such projectiles, so nobody else adds slots for them.
TEST(FightTest, ProjectilesOfOneSkaterDontEndEachOther) {
  using enum ButtonType;
  using Visual = NetworkedTemplatePoolID;
  const struct {
    const char* m_name;
    WeaponClass m_character;
    std::vector<std::pair<ButtonType, float>> m_uses;  // buttons and the time until the next one
    Visual m_visual;
    float m_seconds;  // how long there is one of these, all in all
  } cases[] = {
      {"a circle and a trail of acid", Alchemist, {{Power1, 1.5f}, {Power2, 5}}, Visual::HealingCircle, 4.3f},
      {"two traps and an explosion", Archer, {{Power1, 10.1f}, {Power1, 1}, {Power2, 14}}, Visual::ArcherTrap, 26.2f},
  };
  for (const auto& each : cases) {
    MatchFixture match({each.m_character, Sword});
    match.Place(0, Ahead(-4), Ahead(8));
    match[0].Pawn().m_ControlInput.m_RawInput = {0, 1};
    std::vector<INetworkedState*> states;
    match.Fight().m_projectiles.AddStatesTo(states);
    int ticks = 0;
    for (const auto& [button, seconds] : each.m_uses) {
      for (int tick = 0; tick < int(seconds * 60); ++tick) {
        match.Hold(0, button, tick < 3);
        match.Tick();
        for (const INetworkedState* state : states) {
          const auto* area = dynamic_cast<const AoEZoneProjectileMessageData*>(state);
          ticks += area && area->m_IsActive && area->m_PoolID == each.m_visual;
        }
      }
    }
    EXPECT_NEAR(float(ticks) / 60, each.m_seconds, 0.1f) << each.m_name;
  }
}

/// Presses random buttons for several minutes. Every ability that starts must be in the launch table, affordable, and
/// not on cooldown.
TEST(FightTest, ForgedCommandsDontStartBlockedAbilities) {
  const LogCapture log;
  MatchFixture match({Sword, Archer, LongSword, Alchemist});
  // The start of the last use that went beyond aiming. Uses that are cancelled while aiming cost nothing, and neither
  // do walls that a door stops.
  std::map<std::pair<size_t, const BaseAbilityData*>, int32_t> lastUses;
  Random random;
  for (int tick = 0; tick < 120 * 60; ++tick) {
    std::vector<GameplayAttributes> before;
    for (Skater& skater : match.Simulation().Skaters()) {
      ControlInputClass command = skater.Pawn().m_ControlInput;
      if (random.Int(0, tick % 1200 < 600 ? 2 : 20) == 0)
        command.m_ButtonStateArray = int32_t(random.Bits() & random.Bits());
      command.m_CameraForward = random.InSphere();
      command.m_CameraOffset = random.InSphere() * 500;
      command.m_AckknowledgedServerTick = int32_t(random.Bits());
      command.m_BillboardTargetNetworkID = uint32_t(random.Int(0, 6));
      command.m_RawInput = {random.Float(-3, 3), random.Float(-3, 3)};
      skater.Command(command);
      before.push_back(skater.Abilities().Attributes());
    }
    match.Tick();

    for (Skater& skater : match.Simulation().Skaters()) {
      skater.Abilities().ForEachActiveAbility([&](const BaseAbility& ability) {
        const BaseAbilityData& data = *ability.AbilityData();
        int32_t& lastUse = lastUses[{skater.Index(), &data}];
        const int32_t last = lastUse;
        const bool isAiming = HasAny(ability.GetCurrentTags(), AbilityTags::Aiming);
        float cooldown = 0;
        if (!isAiming && skater.Abilities().IsAbilityOnCooldown(&data, cooldown)) lastUse = ability.StartTick();
        if (ability.StartTick() != match.m_tick) return;
        const bool isInTable = std::ranges::count(skater.LaunchTable()->m_LaunchEntries, &data,
                                                  [](const auto& entry) { return entry.m_AbilityData.Get(); });
        const bool isServers = data.GetPoolID() == AbilityPoolID::HitReaction || data.Name() == "death" ||
                               data.Name() == "respawn" || data.Name() == "pickupheal";
        ASSERT_TRUE(isInTable || isServers) << data.Name();
        for (const auto& cost : data.m_CostAtStart) {
          const float had = before[skater.Index()][cost->m_AttributeType].Value();
          EXPECT_TRUE(cost->m_AttributeType == GameplayAttributeType::Mana ? had >= -cost->m_Value : had > 0)
              << data.Name();
        }
        if (last > 0 && data.m_HasCooldown) {
          // A teleport that has found no room is ready again after two seconds.
          const float pause = data.Name() == "teleport" ? 2 : data.m_CoolDownDuration;
          EXPECT_GE(match.m_tick - last, pause * 60) << data.Name();
        }
      });
    }
  }
  EXPECT_GT(lastUses.size(), 25u);
  EXPECT_EQ(log.Lines(), "");
}

}  // namespace
