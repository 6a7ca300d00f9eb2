#include "base/events/GameplayEvents.h"
#include "client/game/audio/core/SoundCookiePool.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "client/game/vfx/feedback/FeedbackRequestHandler.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "engine/animation/Animator.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/sound/Sounds.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "tests/common/LogCapture.h"
#include "tests/scenarios/duel/Duel.h"
#include "tests/scenarios/hud/BotMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;
using Gameplay = EventsContainer::Gameplay;

namespace {

constexpr Vec3 Lane{-16, 0, -8.4f};

/// A duel at close range, with functions that check what the player sees and hears.
class FeedbackTest : public testing::Test, public HubSubscriber {
protected:
  explicit FeedbackTest(WeaponClass weapons = WeaponClass::SwordAndShield) : m_duel({}, 1, 200, weapons) {
    m_duel.TameFoe();
    m_duel.Place(Lane, 90, Lane + Vec3{1.5f, 0, 0});
    Gameplay::HitPlayer.Subscribe<&FeedbackTest::OnHit>(this);
    Gameplay::StatusTextChanged.Subscribe<&FeedbackTest::OnStatus>(this);
    SoundsPlayed("");
  }
  ~FeedbackTest() override {
    Gameplay::HitPlayer.Unsubscribe<&FeedbackTest::OnHit>(this);
    Gameplay::StatusTextChanged.Unsubscribe<&FeedbackTest::OnStatus>(this);
  }
  void OnHit(uint32_t attacker, bool) { m_attackers.push_back(attacker); }
  void OnStatus(uint32_t, const std::string& text) { m_statusLines.push_back(text); }

  /// Returns the number of sounds that have started so far and whose names begin with this text.
  int SoundsPlayed(const std::string& name) {
    m_record += Sounds::Of(m_duel.m_client.GetWorld()).TakeCallLog();
    int count = 0;
    for (size_t at = 0; (at = m_record.find("Post " + name, at)) != std::string::npos; ++at) ++count;
    return count;
  }
  static int Effects() { return Main::Instance->GameManager()->GameFXPooler().LentCount(); }
  PawnProto& Foe() { return *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id()); }

  Duel m_duel;
  const Controls m_keys = Controls::KeysAndMouse();
  std::string m_record;
  std::vector<uint32_t> m_attackers;
  std::vector<std::string> m_statusLines;
};

TEST_F(FeedbackTest, AHitGivesOneSparkOneSoundAndOneMarker) {
  m_duel.m_memory.SetQuality({.m_latency = 0.04, .m_loss = 0.05});
  m_duel.Tap(m_keys.m_attack, 0);
  ASSERT_TRUE(m_duel.WaitFor([] { return Effects() > 0; }, 1));
  EXPECT_EQ(Effects(), 2) << "the spark, and what the skates throw up";
  EXPECT_TRUE(HudDataManager::Get().HitPlayer());
  for (const PlayingRequest& playing : FeedbackRequestHandler::Of(Foe())->PlayingFeedBacks()) {
    if (!playing.FXBase) continue;
    const auto isNear = [&](const Ref<Node>& bone) {
      return Distance(bone->Position(), playing.FXBase->GetNode().Position()) < 0.2f;
    };
    EXPECT_TRUE(std::ranges::any_of(Foe().ProtoBB().CurrentVisual().m_ColliderPartTransforms, isNear));
    for (int i = 0; i < 256; ++i) {
      EXPECT_NE(FeedbackRequestHandler::Of(Foe())->GetNewRequestUniqueID(), playing.UniqueID)
          << "an ability's feedback would hide the hit's";
    }
  }
  m_duel.Wait(1.5);
  EXPECT_EQ(SoundsPlayed("Hit_"), 1);
  EXPECT_THAT(m_attackers, testing::ElementsAre(m_duel.Player().Id()));
  EXPECT_EQ(Effects(), 0);
}

TEST_F(FeedbackTest, ABlockRingsAndIsNoHit) {
  m_duel.Begin(m_keys.m_block);
  m_duel.Wait(0.3);
  m_duel.m_foeHolds = ButtonType::Attack;
  m_duel.Wait(0.1);
  m_duel.m_foeHolds.reset();
  m_duel.Wait(1);
  EXPECT_EQ(SoundsPlayed("Shield_Block"), 1) << m_record;
  EXPECT_EQ(SoundsPlayed("Hit_"), 0);
  EXPECT_THAT(m_attackers, testing::IsEmpty());
}

TEST_F(FeedbackTest, ADeathIsHeardOnce) {
  m_duel.m_foeHolds = ButtonType::Attack;
  for (int blow = 0; blow < 40 && !Duel::LocalPawn()->IsDead(); ++blow) {
    m_duel.Place(Lane, 90, Lane + Vec3{1.5f, 0, 0});
    m_duel.m_foeHolds = blow % 2 ? std::optional(ButtonType::Attack) : std::nullopt;
  }
  ASSERT_TRUE(Duel::LocalPawn()->IsDead());
  m_duel.Wait(1.5);
  EXPECT_EQ(SoundsPlayed("Skater_Death"), 1);
}

TEST_F(FeedbackTest, AStunShowsUntilItEndsAndGivesItsEffectsBack) {
  m_duel.m_client.GetDevice().SetScreen({1280, 540}, false);
  const auto stun = m_duel.m_client.GetContent().Load<HitReactionAbilityData>("Abilities/stun");
  m_duel.Player().Abilities().StartHitReaction(stun.Get(), m_duel.Foe().Pawn());
  m_duel.Foe().Abilities().StartHitReaction(stun.Get(), m_duel.Player().Pawn());
  m_duel.Wait(0.4);
  EXPECT_EQ(Effects(), 2) << "the stars around the rival and the player's vignette";
  const Node& vignette = Duel::View().Find<ZanterFXBase>(In::Children)->GetNode();
  EXPECT_LT(Duel::View().Find<Camera>()->GetView().ToViewport(vignette.Child("Left")->Position()).x, 0.1f)
      << "it is at the border, also in a wide picture";
  m_duel.Wait(3);
  EXPECT_THAT(m_statusLines, testing::ElementsAre("Stunned", ""));
  EXPECT_EQ(SoundsPlayed("Status_Stun"), 2);
  EXPECT_EQ(Effects(), 0);
}

TEST_F(FeedbackTest, PoisonShowsForAsLongAsItBurns) {
  const auto acid = m_duel.m_client.GetContent().Load<GameplayEffectData>("Gameplay/Effects/Projectiles/Acid");
  m_duel.Player().Abilities().ApplyGameplayEffect(*acid, acid->m_Value, &m_duel.Foe().Pawn());
  m_duel.Wait(0.4);
  EXPECT_EQ(Effects(), 1) << "the vignette";
  m_duel.Wait(2);
  EXPECT_THAT(m_statusLines, testing::ElementsAre("Poisoned", ""));
  EXPECT_EQ(SoundsPlayed("Status_Poison"), 1);
  EXPECT_EQ(Effects(), 0);
}

TEST_F(FeedbackTest, HealingIsSeenAndHeardOnBothSkatersAlsoDuringABlock) {
  const auto heal = m_duel.m_client.GetContent().Load<BaseAbilityData>("Abilities/pickupheal");
  m_duel.Begin(m_keys.m_block);
  m_duel.Wait(0.3);
  const int before = Effects();  // the glow of the shield
  for (Server::Skater* skater : {&m_duel.Player(), &m_duel.Foe()}) {
    skater->Abilities().StartAbility(heal.Get());
    m_duel.Wait(0.4);
    EXPECT_EQ(Effects(), before + 1);
    m_duel.Wait(1.5);
    EXPECT_EQ(Effects(), before);
  }
  EXPECT_EQ(SoundsPlayed("Status_Heal"), 2);
}

struct ClassFeedbackTest : testing::WithParamInterface<WeaponClass>, FeedbackTest {
  ClassFeedbackTest() : FeedbackTest(GetParam()) {}
};

TEST_P(ClassFeedbackTest, EachPowerIsSeenAndHeardAndGivesItsEffectsBack) {
  ASSERT_EQ(Duel::LocalPawn()->Descriptor().m_PawnWeaponClass, GetParam());
  const LogCapture log;
  for (const Controls::Gesture& gesture :
       {m_keys.m_powers[0], m_keys.m_powers[1], m_keys.m_powers[2], m_keys.m_dodge}) {
    SCOPED_TRACE(gesture.m_begin.front());
    m_duel.Place(Lane, 90, {8, 0, -14});
    SoundsPlayed("");
    m_record.clear();
    m_duel.Begin(gesture);
    EXPECT_TRUE(m_duel.WaitFor([] { return Effects() > 0; }, 0.6));
    m_duel.Wait(0.2);
    m_duel.End(gesture);
    m_duel.Wait(1);
    if (gesture.m_begin == m_keys.m_dodge.m_begin) {
      EXPECT_EQ(SoundsPlayed("Skate_Dodge"), 1);  // only one sound, although several clips are blended
    } else {
      EXPECT_GT(SoundsPlayed("") - SoundsPlayed("Skate_") - SoundsPlayed("Ui_") - SoundsPlayed("Announcer_") -
                    SoundsPlayed("Crowd_"),
                0);
    }
    EXPECT_TRUE(m_duel.WaitFor([] { return Effects() == 0; }, 30));
  }
  EXPECT_THAT(log.Lines(), testing::Not(testing::ContainsRegex("(VFX|FEEDBACK) +- ")));
}

TEST_P(ClassFeedbackTest, ABlockedAttackRingsAndIsNoHit) {
  m_duel.m_foeHolds = ButtonType::Block;
  m_duel.Wait(0.4);
  m_duel.Hold(m_keys.m_attack, 0.5, 1.2);
  EXPECT_GT(SoundsPlayed("Shield_Block"), 0) << m_record;
  EXPECT_EQ(SoundsPlayed("Hit_"), 0);
  EXPECT_THAT(m_attackers, testing::IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(, ClassFeedbackTest,
                         testing::Values(WeaponClass::SwordAndShield, WeaponClass::Archer, WeaponClass::LongSword,
                                         WeaponClass::Alchemist));

TEST(ArrowFeedbackTest, AnArrowSoundsByTheWallThatItHits) {
  Duel duel({}, 1, 200, WeaponClass::Archer);
  duel.TameFoe();
  Sounds& sounds = Sounds::Of(duel.m_client.GetWorld());
  const std::tuple<Vec3, float, const char*> cases[] = {{{14, 0, 6}, 90, "Steel"}, {{0, 0, -15}, 180, "Concrete"}};
  for (const auto& [stand, yaw, surface] : cases) {
    duel.Place(stand, yaw, {-16, 0, 0});
    sounds.TakeCallLog();
    duel.Tap(Controls::KeysAndMouse().m_attack, 1);
    const std::string heard = sounds.TakeCallLog();
    EXPECT_THAT(heard, testing::HasSubstr("Post Arrow_Impact"));
    EXPECT_THAT(heard, testing::ContainsRegex(std::string("SetSwitch Surface ") + surface + " on .*Impact"));
  }
}

TEST(LateJoinerFeedbackTest, EarlierDeathsAreNeitherSeenNorHeard) {
  BotMatch match;
  ClientFlow& flow = Main::Instance->ClientFlow();
  match.Order(200);
  ASSERT_TRUE(match.Enter() && match.RunUntil(BotMatch::IsFight));
  flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
  ASSERT_TRUE(match.RunUntil([&] { return flow.IsIdle(); }));
  const auto acid = match.m_client.GetContent().Load<GameplayEffectData>("Gameplay/Effects/Projectiles/Acid");
  for (Server::Skater& skater : match.m_server->GetMatch().GetSimulation()->Skaters()) {
    skater.m_respawns = false;
    skater.Abilities().ApplyGameplayEffect(*acid, -1000, nullptr);
  }
  match.Run(1);
  Sounds& sounds = Sounds::Of(match.m_client.GetWorld());
  sounds.TakeCallLog();
  const auto isDead = [] { return LocalMatch::LocalPawn() && LocalMatch::LocalPawn()->IsDead(); };
  ASSERT_TRUE(flow.LaunchStandardMatchmaking() && match.RunUntil(isDead));
  match.Run(0.1);
  for (const auto& skater : Main::Instance->GameManager()->PlayerList()) {
    EXPECT_GE(skater->PawnProto()->ProtoBB().m_AnimController->Now(1).m_time, 1) << "they have fallen already";
  }
  match.Run(1);
  EXPECT_THAT(sounds.TakeCallLog(), testing::Not(testing::HasSubstr("Skater_Death")));
}

/// The player leaves in the middle of a fight, or after the bots have stopped fighting. In the menus, only their music
/// may play.
TEST(EffectPoolsTest, TenMatchesLeaveNoEffectNoLoopAndNoCookie) {
  BotMatch match;
  World& world = match.m_client.GetWorld();
  ClientFlow& flow = Main::Instance->ClientFlow();
  const auto sounding = [&] {
    EXPECT_TRUE(match.RunUntil([&] { return flow.IsIdle(); }));
    match.Run(8);
    return std::pair(Sounds::Of(world).CountPlaying(),
                     Tessaryn::Sound::SoundCookiePool::Of(world).GetUsedCookieCount());
  };
  const auto inMenus = sounding();
  for (uint64_t round = 1; round <= 10; ++round) {
    match.Order(200, round);
    ASSERT_TRUE(match.Enter() && match.RunUntil(BotMatch::IsFight));
    const GameFXPooler& pooler = *world.Get<GameFXPooler>();
    const std::vector<Ref<ZanterFXBase>> effects = pooler.Owner()->FindAll<ZanterFXBase>();
    ASSERT_TRUE(match.RunUntil([&] { return pooler.LentCount() >= 2; }, 44));
    if (round % 3 == 1) {
      Server::Match& simulated = match.m_server->GetMatch();
      for (const auto& pawn : simulated.Pawns().Pawns()) pawn->m_isReplacementBot = false;
      const auto isCalm = [&] {
        for (Server::Skater& skater : simulated.GetSimulation()->Skaters()) skater.Command({});
        return pooler.LentCount() == 0;
      };
      EXPECT_TRUE(match.RunUntil(isCalm, 40)) << round;
    }
    flow.LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit);
    EXPECT_EQ(sounding(), inMenus) << round;
    EXPECT_TRUE(std::ranges::none_of(effects, [](const Ref<ZanterFXBase>& effect) { return bool(effect); })) << round;
  }
}

}  // namespace
