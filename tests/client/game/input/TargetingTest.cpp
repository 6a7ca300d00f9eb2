#include "base/events/GameplayEvents.h"
#include "base/utils/LayerInfo.h"
#include "client/game/input/targeting/BrainServiceBillboardTargeting.h"
#include "client/game/input/targeting/BrainServiceLocalAwareness.h"
#include "shared/input/LocalAwarenessSettings.h"
#include "tests/client/game/input/PlayerFixture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;

namespace {

constexpr uint32_t Nobody = BrainServiceBillboardTargeting::NoTarget;

/// The player is in team 0 and looks along the z axis.
class TargetingTest : public PlayerFixture, public HubSubscriber {
protected:
  struct Other {
    Vec3 m_position;
    uint8_t m_team = 1;
  };

  TargetingTest() { EventsContainer::Gameplay::LockTargetAvailable.Subscribe<&TargetingTest::OnAvailable>(this); }
  ~TargetingTest() override {
    EventsContainer::Gameplay::LockTargetAvailable.Unsubscribe<&TargetingTest::OnAvailable>(this);
  }

  /// Adds other skaters. Their ids start at 1.
  void Meet(const std::vector<Other>& others) {
    const PawnDescriptor& descriptor = *m_skater->Descriptor();
    for (const auto& [position, team] : others) {
      SpawnInfoMessageData spawnInfo;
      spawnInfo.m_networkId = uint32_t(m_others.size() + 1);
      spawnInfo.m_team = team;
      const Ref<ProtoNetworkComponent> other =
          m_others.emplace_back(m_match.m_world.Instantiate(descriptor.m_PawnTemplate)->Add<ProtoNetworkComponent>());
      other->InitializePawn(m_match, spawnInfo, descriptor, std::make_unique<NaiveReplicaMovementSystemHandler>());
      m_match.m_pawns[spawnInfo.m_networkId] = other->PawnProto();
      Move(spawnInfo.m_networkId, position);
    }
    m_skater->SetBrain(nullptr);
    auto brain = std::make_unique<BrainProtoClient>(*m_skater->PawnProto(), m_others);
    m_awareness = static_cast<BrainServiceLocalAwareness*>(brain->GetService(BrainServiceID::LocalAwareness));
    m_skater->SetBrain(std::move(brain));
  }
  void Move(uint32_t id, Vec3 position) { m_match.m_pawns[id]->ProtoBB().PlaceBodies(position, {}); }
  std::vector<uint32_t> Enemies() const {
    std::vector<uint32_t> ids;
    for (const PawnProto* enemy : m_awareness->DetectedEnemyPawns()) ids.push_back(enemy->NetworkID());
    return ids;
  }
  /// Runs frames with command ticks, because the camera learns about the lock through these.
  void Tick(int frames) {
    for (; frames > 0; --frames) {
      Frame();
      m_match.Run(*m_skater->PawnProto(), 1);
    }
  }
  uint32_t PressLock() {
    Play("0 R tap");
    Tick(4);
    return Locked();
  }
  uint32_t Locked() const { return Command().m_CamTargetLocked ? Command().m_BillboardLockTargetNetworkID : Nobody; }
  ColliderId AddWall() {
    return m_match.Collision().Add(
        {.m_shape = Shape::OfBox({4, 6, 1}), .m_position = {0, 0, 4}, .m_layer = LayerInfo::WorldLayerID});
  }
  void OnAvailable(bool isAvailable) { m_availability.push_back(isAvailable); }

  std::vector<Ref<ProtoNetworkComponent>> m_others;
  const BrainServiceLocalAwareness* m_awareness = nullptr;
  std::vector<bool> m_availability;
};

TEST_F(TargetingTest, TheNumberOfChecksPerFrameIsLimitedAndOnlyNearEnemiesCount) {
  LocalAwarenessSettings& settings = *m_content.Load<LocalAwarenessSettings>("Global/LocalAwarenessSettings");
  settings.m_LOS_CheckDelay = 0.5f;
  settings.m_MaxLOSPerTick = 2;
  Meet({{{0, 0, 5}, 0}, {{2, 0, 5}}, {{0, 0, 21}}, {{0, 0, -5}}});
  Frame();
  EXPECT_THAT(Enemies(), ElementsAre(2));
  Frame();
  EXPECT_THAT(Enemies(), ElementsAre(2, 4));
  EXPECT_EQ(m_awareness->DetectedPawns().size(), 3u);
  m_match.m_pawns[1]->ProtoBB().m_TeamId = 1;
  m_match.m_pawns[2]->ProtoBB().m_TeamId = 0;
  Frame();
  EXPECT_THAT(Enemies(), ElementsAre(4, 1)) << "after a change of teams";
}

TEST_F(TargetingTest, AnEnemyBehindAWallIsRememberedForASecondUnlessTheyLeave) {
  Meet({{{0, 0, 8}}, {{8, 0, 0}}});
  Frame();
  const ColliderId wall = AddWall();
  Run(0.9f);
  EXPECT_THAT(Enemies(), ElementsAre(1, 2));
  Run(0.2f);
  EXPECT_THAT(Enemies(), ElementsAre(2));
  DestroyNow(m_others[1]->GetNode());
  Frame();
  EXPECT_THAT(Enemies(), ElementsAre());
  EXPECT_THAT(m_availability, ElementsAre(true, false));
  m_match.Collision().Remove(wall);
  Frame();
  EXPECT_THAT(Enemies(), ElementsAre(1)) << "as soon as they are in view again";
}

TEST_F(TargetingTest, AnEnemyInFullViewIsNotForgotten) {
  Meet({{{0, 0, 8}}});
  Frame();
  const ColliderId wall = AddWall();
  for (int frame = 1; frame <= 12; ++frame) {
    if (frame == 6) m_match.Collision().Remove(wall);
    Frame(0.2f);
    ASSERT_THAT(Enemies(), ElementsAre(1)) << frame;
  }
}

TEST_F(TargetingTest, TheNearestEnemyUnderTheReticuleAttractsTheAim) {
  Meet({{{0, 0, 12}}, {{0.5f, 0, 5}}, {{-2, 0, 3}}});
  Run(0.1f);
  EXPECT_EQ(Command().m_BillboardTargetNetworkID, 2u);
  EXPECT_GT(Command().m_CamAdhesionDir.x, 0.02f);
  EXPECT_LT(Command().m_CamInAdhesionLevelMultiplier, 1);

  Move(1, {0, 0, -12});
  Move(2, {3, 0, 5});
  Frame();
  EXPECT_EQ(Command().m_BillboardTargetNetworkID, Nobody);
  EXPECT_EQ(Command().m_CamAdhesionDir, Vec2());
}

TEST_F(TargetingTest, TheButtonLocksOnToTheEnemyNearestToTheCentreAndTheViewFollows) {
  Meet({{{-2, 0, 3}}, {{3, 0, 9}}, {{0, 0, 18}}});
  Run(0.1f);
  EXPECT_EQ(PressLock(), 2u);
  Tick(20);  // players use a power right after the press
  EXPECT_NEAR(Yaw(), 18.4f, 2);
  EXPECT_EQ(PressLock(), Nobody);
}

TEST_F(TargetingTest, AfterALockHasEndedByItselfOnePressLocksAgain) {
  Meet({{{0, 0, 5}}, {{2, 0, 6}}});
  Run(0.1f);
  EXPECT_EQ(PressLock(), 1u);
  Move(1, {0, 0, 17});
  Tick(3);
  EXPECT_EQ(Locked(), Nobody);
  EXPECT_EQ(PressLock(), 2u);
}

TEST_F(TargetingTest, APressWithoutATargetDoesNotBlockTheNextOne) {
  Meet({{{9, 0, 11}}});  // 14 m away, but at a depth of 11 m in the view
  Run(0.1f);
  EXPECT_EQ(PressLock(), Nobody);
  EXPECT_THAT(m_availability, ElementsAre()) << "the lock button isn't lit";
  Move(1, {0, 0, 5});
  EXPECT_EQ(PressLock(), 1u);
  EXPECT_THAT(m_availability, ElementsAre(true));
}

TEST_F(TargetingTest, TheDeadAreNoTargets) {
  Meet({{{0, 0, 5}}, {{2, 0, 6}}});
  Run(0.1f);
  m_match.m_pawns[1]->AbilitySystem().Attributes().m_Health.ModifyValue(0, GameplayEffectType::Set, false);
  EXPECT_EQ(PressLock(), 2u);
}

TEST_F(TargetingTest, HoldingForwardStopsAtArmsLengthButADodgePassesThrough) {
  Meet({{{0, 0, 5}}});
  Run(0.1f);
  Play("0 W down");
  ASSERT_EQ(PressLock(), 1u);
  const auto stickAt = [&](float distance) {
    Move(1, m_skater->PawnProto()->GetNode().Position() + Vec3{0, 0, distance});
    Frame();
    return Command().m_RawInput.Length();
  };
  EXPECT_EQ(stickAt(1.5f), 1);
  EXPECT_NEAR(stickAt(1.2f), 0.5f, 0.05f);
  EXPECT_NEAR(stickAt(0.9f), 0, 0.05f);
  EXPECT_EQ(stickAt(-0.9f), 1);  // the stick moves the player away from the rival
  Play("0 Space tap");
  EXPECT_EQ(stickAt(0.9f), 1);
}

TEST_F(TargetingTest, ATapOnAnEnemyLocksOnAndATapBesideThemChangesNothing) {
  Meet({{{0, 0, 5}}, {{4, 0, 7}}});
  Run(0.1f);
  const auto tap = [&](Vec3 point) {
    const Vec3 pixel = Eyes().CameraObject().ToScreen(point);
    TargetLockTouchEvents::OnNewInputEvent.Fire(LockTargetInput::Tap, {pixel.x, pixel.y});
    Frame();
    return Locked();
  };
  EXPECT_EQ(tap({4, 1, 7}), 2u);
  EXPECT_EQ(tap({-4, 1, 7}), 2u);
  Tick(3);
  EXPECT_EQ(PressLock(), Nobody) << "the key lets go of what a tap has locked";
}

}  // namespace
