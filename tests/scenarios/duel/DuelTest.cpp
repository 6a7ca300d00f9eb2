#include "tests/scenarios/duel/Duel.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::Contains;
using testing::ElementsAre;

namespace {

/// The start of a lane without obstacles along the x axis.
constexpr Vec3 Lane{-16, 0, -8.4f};
constexpr float AlongLane = 90;

/// A whole fight that is controlled only through an input device. The test places the skaters and lets the rival
/// attack.
class DuelTest : public testing::TestWithParam<std::tuple<Controls, int>> {
protected:
  void TurnAndLockOn() {
    m_duel.Place(Lane, AlongLane - 60, Lane + Vec3{1.5f, 0, 0});
    m_duel.Play(m_controls.m_turn(45));
    m_duel.Wait(0.6);
    EXPECT_NEAR(DegreesOffFoe(), 15, 15);
    m_duel.Tap(m_controls.m_lock, 0.8);
    EXPECT_TRUE(m_duel.IsLockedOn());
    EXPECT_LT(DegreesOffFoe(), 3);
  }

  void StrikeThreeTimes() {
    Forget();
    for (const double pause : {0.37, 0.37, 1.0}) m_duel.Tap(m_controls.m_attack, pause);
    EXPECT_THAT(m_duel.TakeAbilities(), ElementsAre("sword1", "sword2", "sword3"));
    EXPECT_THAT(m_duel.TakeActions(), ElementsAre(NameId("Attack1"), NameId("Attack2"), NameId("Attack3")));
    EXPECT_LT(Duel::Health(m_duel.Foe()), 50);
    m_duel.Tap(m_controls.m_lock);
    EXPECT_FALSE(m_duel.IsLockedOn());
  }

  void Block() {
    StandClose();
    m_duel.Begin(m_controls.m_block);
    m_duel.Wait(0.3);
    FoeStrikes(0.1);
    m_duel.Wait(0.7);
    m_duel.End(m_controls.m_block);
    m_duel.Wait(0.3);
    EXPECT_THAT(m_duel.TakeAbilities(), ElementsAre("shieldblock", "blockedlight"));
    EXPECT_THAT(m_duel.TakeActions(), ElementsAre(NameId("Block1")));
    EXPECT_GT(Duel::Health(m_duel.Player()), 95);
  }

  void DodgeOnceForEachPress() {
    m_duel.Place(Lane + Vec3{10, 0, 0}, AlongLane, Lane + Vec3{11.5f, 0, 0});
    m_duel.Hold(m_controls.m_dodge, 1);
    m_duel.Tap(m_controls.m_dodge, 0.7);
    EXPECT_THAT(m_duel.TakeAbilities(), ElementsAre("dodge", "dodge"));
    EXPECT_THAT(m_duel.TakeActions(), ElementsAre(NameId("Dodge1"), NameId("Dodge1")));
  }

  void SprintForThreeSeconds() {
    Rest();
    m_duel.Place(Lane, AlongLane, {0, 0, 10});
    m_duel.Begin(m_controls.m_forward);
    m_duel.Wait(0.1);
    m_duel.Begin(m_controls.m_sprint);
    m_duel.Wait(0.2);
    const auto hasStopped = [] { return Duel::LocalPawn()->DoesNotHaveTags(AbilityTags::Sprint); };
    EXPECT_FALSE(m_duel.WaitFor(hasStopped, 3));
    EXPECT_GT(m_duel.Player().Position().x - Lane.x, 23) << "plain skating makes 20 m";
    m_duel.End(m_controls.m_sprint);
    if (m_controls.m_isSprintToggled) {
      m_duel.Wait(0.1);
      m_duel.Tap(m_controls.m_sprint);
    }
    EXPECT_TRUE(m_duel.WaitFor(hasStopped, 1));

    m_duel.Tap(m_controls.m_sprint, 0.5);
    m_duel.End(m_controls.m_forward);
    m_duel.Wait(0.1);
    m_duel.Begin(m_controls.m_forward);
    m_duel.Wait(0.3);
    EXPECT_FALSE(hasStopped()) << "after a short press, it lasts, even if the player changes direction";
    m_duel.End(m_controls.m_forward);
    EXPECT_TRUE(m_duel.WaitFor(hasStopped, 1)) << "stamina would not return while the skater stands";
  }

  void UseEachPower() {
    const std::pair<const char*, NameId> powers[] = {
        {"swordthrow", "Power1"}, {"rockwall", "Power2"}, {"shieldbash", "Power3"}};
    for (size_t i = 0; i < 3; ++i) {
      Rest();
      m_duel.Place({0, 0, -12}, 180, {0, 0, 10});
      Forget();
      m_duel.Hold(m_controls.m_powers[i], 0.2, 1);
      EXPECT_THAT(m_duel.TakeAbilities(), ElementsAre(powers[i].first));
      EXPECT_THAT(m_duel.TakeActions(), Contains(powers[i].second));
    }
  }

  void Kill() {
    StandClose();
    m_duel.Wait(0.6);  // waits until the player can lock on to the rival again
    m_duel.Tap(m_controls.m_lock);
    EXPECT_TRUE(m_duel.IsLockedOn());
    m_duel.Begin(m_controls.m_attack);
    EXPECT_TRUE(m_duel.WaitFor([&] { return m_duel.Foe().Pawn().IsDead(); }, 3));
    m_duel.End(m_controls.m_attack);
    m_duel.Wait(0.5);
    EXPECT_FALSE(m_duel.IsLockedOn());
    const PawnProto& seen = *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id());
    EXPECT_EQ(seen.ProtoBB().CurrentVisual().m_AnimController->Now(1).m_id, NameId("Dead1"));
    EXPECT_TRUE(m_duel.WaitFor([&] { return !m_duel.Foe().Pawn().IsDead(); }, 15));
    m_duel.Wait(2);
  }

  void Die() {
    for (int blows = 0; blows < 10 && !m_duel.Player().Pawn().IsDead(); ++blows) {
      StandClose();
      FoeStrikes(0.5);
    }
    m_duel.Wait(0.5);
    EXPECT_TRUE(Duel::LocalPawn()->IsDead());
    EXPECT_FALSE(Duel::LocalPawn()->ProtoBB().IsFirstPerson());
    EXPECT_THAT(m_duel.TakeActions(), Contains(NameId("Dead1")));
  }

  void FlyInAndSteerAgain() {
    const auto films = [](CameraSystem::CameraType type) {
      return [type] { return CameraSystem::InGame()->GetCurrentCameraType() == type; };
    };
    m_duel.Begin(m_controls.m_powers[0]);
    ASSERT_TRUE(m_duel.WaitFor(films(CameraSystem::CameraType::SplineCam), 15));
    m_duel.End(m_controls.m_powers[0]);
    const Vec3 firstView = Duel::View().Position();
    const auto head = [] { return Duel::LocalPawn()->ProtoBB().CurrentVisual().m_HeadTransform->Position(); };
    const Vec3 firstHead = head();
    m_duel.Wait(0.1);
    EXPECT_LT(Distance(firstHead, head()), 0.05f) << "the skater rises from the pose of their death";
    ASSERT_TRUE(m_duel.WaitFor(films(CameraSystem::CameraType::FPSCam), 2));
    EXPECT_GT(m_duel.m_nearestToHead, 0.3f) << "the camera flies through the player's own head";
    m_duel.Wait(0.8);
    EXPECT_THAT(m_duel.TakeActions(), ElementsAre(NameId("Respawn1"))) << "the arms rise once more";
    const Pose spawn = m_duel.Player().m_spawn;
    EXPECT_GT(firstView.y - spawn.m_position.y, 2);
    EXPECT_LT(Distance(Duel::View().Position(), spawn.TransformPoint({0, 1.6f, 0})), 0.3f);
    EXPECT_LT(Angle(Duel::View().Rotation(), spawn.m_rotation), 3);

    m_duel.Play(m_controls.m_turn(45));
    m_duel.Wait(0.6);
    m_duel.Hold(m_controls.m_forward, 0.4, 0.3);
    const Vec3 movement = m_duel.Player().Position() - spawn.m_position;
    EXPECT_GT(movement.Length(), 1.5f);
    EXPECT_NEAR(SignedAngle(spawn.m_rotation * Vec3::Forward, movement, Vec3::Up), 45, 12);
    m_duel.Tap(m_controls.m_powers[0], 0.3);
    EXPECT_THAT(m_duel.TakeAbilities(), Contains("swordthrow")) << "lost by pressing its button while dead";
  }

  float DegreesOffFoe() {
    return Angle(ProjectOnPlane(Duel::View().Forward(), Vec3::Up),
                 m_duel.Foe().Position() - m_duel.Player().Position());
  }
  void StandClose() { m_duel.Place(Lane, AlongLane, Lane + Vec3{1.5f, 0, 0}); }
  void FoeStrikes(double seconds) {
    m_duel.m_foeHolds = ButtonType::Attack;
    m_duel.Wait(seconds);
    m_duel.m_foeHolds.reset();
  }
  void Rest() {
    const auto isRested = [&] {
      return m_duel.Player().Abilities().GetAttributeRatio(GameplayAttributeType::Stamina) >= 1;
    };
    EXPECT_TRUE(m_duel.WaitFor(isRested, 10));
  }
  void Forget() {
    m_duel.TakeAbilities();
    m_duel.TakeActions();
  }

  const Controls& m_controls = std::get<0>(GetParam());
  Duel m_duel{{.m_frameTime = 1.0 / std::get<1>(GetParam())}};
};

TEST_P(DuelTest, IsFoughtFromLockOnToRespawn) {
  m_duel.TameFoe();
  TurnAndLockOn();
  StrikeThreeTimes();
  Block();
  DodgeOnceForEachPress();
  SprintForThreeSeconds();
  UseEachPower();
  Kill();
  Die();
  FlyInAndSteerAgain();
}

INSTANTIATE_TEST_SUITE_P(, DuelTest,
                         testing::Combine(testing::Values(Controls::KeysAndMouse(), Controls::Pad(), Controls::Touch()),
                                          testing::Values(30, 60, 144)),
                         [](const auto& test) {
                           return std::get<0>(test.param).m_name + std::to_string(std::get<1>(test.param));
                         });

/// Fights using only the information that the client shows: locks on, approaches with a raised shield, keeps blocking
/// while the bot attacks, and attacks in between. Returns true if the player wins.
bool FightTheBot(Duel& duel) {
  const Controls keys = Controls::KeysAndMouse();
  const PawnProto& bot = *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(duel.Foe().Id());
  const Animator& shown = *bot.ProtoBB().CurrentVisual().m_AnimController;
  std::map<const Controls::Gesture*, bool> held;
  const auto hold = [&](const Controls::Gesture& gesture, bool isWanted) {
    if (std::exchange(held[&gesture], isWanted) != isWanted) isWanted ? duel.Begin(gesture) : duel.End(gesture);
  };
  for (int look = 0; look < 800 && !bot.IsDead() && !Duel::LocalPawn()->IsDead(); ++look) {
    const float distance = Distance(bot.GetNode().Position(), Duel::LocalPawn()->GetNode().Position());
    const bool isStriking = (shown.Get("Attack") > 0 || shown.Get("Power") > 0) && shown.Now(1).m_time < 0.5f;
    const bool guards = isStriking || distance > 2.2f;
    hold(keys.m_lock, !duel.IsLockedOn() && look % 12 == 0);
    hold(keys.m_forward, distance > 1.6f);
    hold(keys.m_block, guards);
    hold(keys.m_attack, !guards);
    duel.Wait(0.05);
  }
  return bot.IsDead() && !Duel::LocalPawn()->IsDead();
}

TEST(EasyBotTest, APlayerWhoLocksOnAttacksAndBlocksBeatsIt) {
  int wins = 0;
  for (uint64_t seed = 1; seed <= 5; ++seed) {
    Duel duel({}, seed);
    duel.Place(Lane, AlongLane, Lane + Vec3{7, 0, 0});
    wins += FightTheBot(duel);
  }
  EXPECT_GE(wins, 4);
}

TEST(EasyBotTest, AnIdlePlayerDies) {
  Duel duel({});
  duel.Place(Lane, AlongLane, Lane + Vec3{7, 0, 0});
  EXPECT_TRUE(duel.WaitFor([] { return Duel::LocalPawn()->IsDead(); }, 40));
}

}  // namespace
