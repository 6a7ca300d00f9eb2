#include "client/abilities/data/AbilityKindsData.h"
#include "client/foundation/events/GameplayEvents.h"
#include "client/vfx/effects/ZanterFXBase.h"
#include "client/vfx/feedback/FeedbackRequestHandler.h"
#include "engine/sound/Sounds.h"
#include "tests/scenarios/duel/Duel.h"

#include <gmock/gmock.h>

using namespace Zanter;
using Gameplay = EventsContainer::Gameplay;

namespace {

constexpr Vec3 Lane{-16, 0, -8.4f};

/// A duel at arm's length, and what the player gets to see and hear of it.
class FeedbackTest : public testing::Test, public HubSubscriber {
protected:
  FeedbackTest() {
    m_duel.TameFoe();
    m_duel.Place(Lane, 90, Lane + Vec3{1.5f, 0, 0});
    Gameplay::HitPlayer.Subscribe<&FeedbackTest::OnHit>(this);
    Gameplay::StatusTextChanged.Subscribe<&FeedbackTest::OnStatus>(this);
    Heard("");
  }
  ~FeedbackTest() override {
    Gameplay::HitPlayer.Unsubscribe<&FeedbackTest::OnHit>(this);
    Gameplay::StatusTextChanged.Unsubscribe<&FeedbackTest::OnStatus>(this);
  }
  void OnHit(uint32_t attacker, bool) { m_attackers.push_back(attacker); }
  void OnStatus(uint32_t, const std::string& text) { m_statusLines.push_back(text); }

  /// How many sounds have begun whose names begin like that.
  int Heard(const std::string& name) {
    m_record += Sounds::Of(m_duel.m_client.GetWorld()).TakeRecord();
    int count = 0;
    for (size_t at = 0; (at = m_record.find("Post " + name, at)) != std::string::npos; ++at) ++count;
    return count;
  }
  static int Effects() { return GameFXPooler::OfMatch()->LentCount(); }
  PawnProto& Foe() { return *Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id()); }

  Duel m_duel{{}};
  const Controls m_keys = Controls::KeysAndMouse();
  std::string m_record;
  std::vector<uint32_t> m_attackers;
  std::vector<std::string> m_statusLines;
};

TEST_F(FeedbackTest, AHitGivesOneSparkOneSoundAndOneMarker) {
  m_duel.m_memory.SetQuality({.m_latency = 0.04, .m_loss = 0.05});
  m_duel.Tap(m_keys.m_attack, 0);
  ASSERT_TRUE(m_duel.WaitFor([] { return Effects() > 0; }, 1));
  EXPECT_EQ(Effects(), 1);
  for (const PlayingRequest& playing : FeedbackRequestHandler::Of(Foe())->PlayingFeedBacks()) {
    if (!playing.FXBase) continue;
    const auto isNear = [&](const Ref<Node>& bone) {
      return Distance(bone->Position(), playing.FXBase->GetNode().Position()) < 0.2f;
    };
    EXPECT_TRUE(std::ranges::any_of(Foe().ProtoBB().CurrentVisual().m_ColliderPartTransforms, isNear));
  }
  m_duel.Wait(1.5);
  EXPECT_EQ(Heard("Hit_"), 1);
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
  EXPECT_EQ(Heard("Shield_Block"), 1) << m_record;
  EXPECT_EQ(Heard("Hit_"), 0);
  EXPECT_THAT(m_attackers, testing::IsEmpty());
}

TEST_F(FeedbackTest, ADeathIsHeardOnce) {
  m_duel.m_foeHolds = ButtonType::Attack;
  for (int blow = 0; blow < 40 && !Duel::Own()->IsDead(); ++blow) {
    m_duel.Place(Lane, 90, Lane + Vec3{1.5f, 0, 0});
    m_duel.m_foeHolds = blow % 2 ? std::optional(ButtonType::Attack) : std::nullopt;
  }
  ASSERT_TRUE(Duel::Own()->IsDead());
  m_duel.Wait(1.5);
  EXPECT_EQ(Heard("Skater_Death"), 1);
}

TEST_F(FeedbackTest, AStunShowsUntilItEndsAndGivesItsEffectsBack) {
  const auto stun = m_duel.m_client.GetContent().Load<HitReactionAbilityData>("Abilities/stun");
  m_duel.Player().Abilities().StartHitReaction(stun.Get(), m_duel.Foe().Pawn());
  m_duel.Foe().Abilities().StartHitReaction(stun.Get(), m_duel.Player().Pawn());
  m_duel.Wait(0.4);
  EXPECT_EQ(Effects(), 2) << "his stars and the player's vignette";
  m_duel.Wait(3);
  EXPECT_THAT(m_statusLines, testing::ElementsAre("Stunned", ""));
  EXPECT_EQ(Heard("Status_Stun"), 2);
  EXPECT_EQ(Effects(), 0);
}

TEST_F(FeedbackTest, AThrownSwordIsHeard) {
  m_duel.Tap(m_keys.m_powers[0], 2);
  EXPECT_GE(Heard("Sword_Spin"), 1);
}

}  // namespace
