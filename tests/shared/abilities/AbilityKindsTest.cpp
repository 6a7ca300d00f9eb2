#include "base/utils/LayerInfo.h"
#include "engine/navigation/NavigationMesh.h"
#include "shared/abilities/kinds/GeneralAbilities.h"
#include "shared/abilities/kinds/MovementAbilities.h"
#include "shared/abilities/kinds/RangedAttackAbility.h"
#include "shared/abilities/kinds/SimpleAttackAbility.h"
#include "shared/abilities/system/AbilityRequest.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct AbilityKindsTest : testing::Test, AbilityFixture, IAbilityVisuals {
  AbilityKindsTest() : AbilityFixture(Role::Server) {}

  /// Runs an ability with one input in the tick `inputTick`. Returns the ticks in which it entered its states: "0
  /// Startup 4 Loop … 30 end".
  template <class T> std::string Trace(const BaseAbilityData& data, int inputTick = -1) {
    std::string trace;
    std::string_view last;
    Start(data);
    for (int tick = 0; tick < 200; ++tick) {
      if (tick == inputTick) Input(data);
      Tick();
      if (!Runs(data)) return trace + Format("{0} end", tick);
      const std::string_view state = NameOf(Running<T>(data).AbilityState().m_CurrentState);
      if (std::exchange(last, state) != state) trace += Format("{0} {1} ", tick, state);
    }
    return trace + "...";
  }
  RangedAttackAbilityData& MakeShot(RangedAttackType type) {
    auto& data = MakeAbility<RangedAttackAbilityData>();
    data.m_RangedAttackType = type;
    data.m_StartupPhaseDataContainer.m_Duration = Ticks(3);
    data.m_ShootPhaseDataContainer.m_Duration = Ticks(10);
    data.m_LoopingShootPhaseDataContainer.m_Duration = Ticks(5);
    data.m_RecoveryPhaseDataContainer.m_Duration = Ticks(2);
    m_shots = 0;
    return data;
  }

  IAbilityVisuals* Visuals() override { return this; }
  Handle RequestVisual(NetworkedTemplatePoolID pool, Ref<Node>& visual) override {
    visual = m_visual = m_world.Create("Visual");
    visual->SetActive(false);
    return Handle(pool, 0);
  }
  void PlayVisual(Handle, ProjectileEventType event, PawnProto&) override { m_played.push_back(event); }
  void ReturnVisual(Handle) override { m_visual = nullptr; }

  Ref<Node> m_visual;
  std::vector<ProjectileEventType> m_played;
};

TEST_F(AbilityKindsTest, ASwingCanBeHeldBeforeItHits) {
  auto& data = MakeAbility<SimpleAttackAbilityData>();
  data.m_StartupPhaseDataContainer.m_Duration = Ticks(4);
  data.m_PhaseDataContainer.m_Duration = Ticks(10);
  data.m_PhaseDataContainer.m_CollisionPhaseData.push_back({{false, {Ticks(3), Ticks(6)}}});
  EXPECT_EQ(Trace<SimpleAttackAbility>(data), "0 Detect 10 end");
  EXPECT_EQ(m_swingTicks, 4);  // includes the tick after the phase
  data.m_UseLoopContainer = true;
  EXPECT_EQ(Trace<SimpleAttackAbility>(data, 20), "0 Startup 4 Loop 20 Detect 30 end");
  EXPECT_EQ(Trace<SimpleAttackAbility>(data, 1), "0 Startup 4 Loop 5 Detect 15 end");
}

TEST_F(AbilityKindsTest, EachTypeOfRangedAttackPassesThroughItsStates) {
  using enum RangedAttackType;
  EXPECT_EQ(Trace<RangedAttackAbility>(MakeShot(Tap)), "0 Startup 3 Shoot 13 Recovery 15 end");
  EXPECT_EQ(m_shots, 1);
  EXPECT_EQ(Trace<RangedAttackAbility>(MakeShot(HoldAndRelease), 9), "0 Startup 3 Aiming 9 Shoot 19 Recovery 21 end");
  EXPECT_EQ(m_shots, 1);
  EXPECT_EQ(Trace<RangedAttackAbility>(MakeShot(AutoFire), 20), "0 Startup 3 Shoot 13 LoopingShoot 23 Recovery 25 end");
  EXPECT_EQ(m_shots, 3);

  auto& costly = MakeShot(AutoFire);
  costly.m_CostOnFire = {&MakeEffect(GameplayAttributeType::Mana, -30)};
  EXPECT_EQ(Trace<RangedAttackAbility>(costly), "0 Startup 3 Shoot 13 LoopingShoot 20 Recovery 22 end");
  EXPECT_EQ(m_shots, 3);

  auto& trail = MakeShot(ShootTrail);
  trail.m_DistanceBetweenSpawn = 0.35f;
  m_pawn->m_ControlInput.m_RawInput = {0, 1};  // 0.1 m per tick
  EXPECT_EQ(Trace<RangedAttackAbility>(trail), "0 Startup 3 ShootTrail 13 Recovery 15 end");
  EXPECT_EQ(m_shots, 3);
}

TEST_F(AbilityKindsTest, ChargingStopsWhenTheCostCantBePaid) {
  auto& data = MakeShot(RangedAttackType::HoldAndRelease);
  data.m_HasStartup = false;
  data.m_UseChargeLevels = true;
  // The ability defines no charge levels.
  EXPECT_EQ(Trace<RangedAttackAbility>(data, 5), "0 Aiming 5 Shoot 15 Recovery 17 end");

  data.m_ChargeLevels.resize(4, {.m_ChargeTimeToNextLevel = Ticks(30)});
  for (auto& level : data.m_ChargeLevels) level.m_ChargeLevelCost = {&MakeEffect(GameplayAttributeType::Mana, -40)};
  data.m_ChargeLevels[2].m_OverridePhaseDataContainer = true;
  data.OnAfterDeserialize();
  Start(data);
  Tick(60);
  const auto& state = Running<RangedAttackAbility>(data).AbilityState();
  EXPECT_EQ(state.m_CurrentChargeLevel, 1);
  Tick(120);
  EXPECT_EQ(state.m_CurrentChargeLevel, 2);
  EXPECT_EQ(state.m_CurrentPhaseContainerIndex, 5);
  EXPECT_EQ(System().Attributes().m_Mana.Value(), 20);
}

TEST_F(AbilityKindsTest, ASprintEndsAtItsInputAndTheServerDrainsIt) {
  auto& data = MakeAbility<SprintAbilityData>();
  data.m_SprintStartPhaseDataContainer.m_Duration = Ticks(18);
  data.m_SprintEndPhaseDataContainer.m_Duration = Ticks(6);
  data.m_Resource = {&MakeEffect(GameplayAttributeType::Stamina, -2)};
  EXPECT_EQ(Trace<SprintAbility>(data, 3), "0 SprintStart 3 SprintEnd 9 end");
  EXPECT_EQ(Stamina(), 100);
  EXPECT_EQ(Trace<SprintAbility>(data, 72), "0 SprintStart 18 Sprinting 72 SprintEnd 78 end");
  EXPECT_EQ(Stamina(), 90);
}

TEST_F(AbilityKindsTest, ATeleportMarksAndReachesWalkableGroundOnly) {
  auto& data = MakeAbility<TeleportAbilityData>();
  data.m_ExecutePhaseDataContainer.m_Duration = data.m_RecoveryPhaseDataContainer.m_Duration = Ticks(3);
  data.m_AimableObjectID = NetworkedTemplatePoolID::Warp;
  data.m_HasCooldown = true;
  data.m_CoolDownDuration = 9;
  m_pawn->m_ControlInput.m_CameraOffset = {0, 1.5f, 0};
  float remaining = 0;
  EXPECT_EQ(Trace<TeleportAbility>(data, 5), "0 Aiming 5 Execute 8 Recovery 11 end");
  EXPECT_FALSE(m_teleport);
  EXPECT_TRUE(System().IsAbilityOnCooldown(&data, remaining) && remaining < 2);
  EXPECT_TRUE(m_played.empty());

  Collision().Add({.m_shape = Shape::OfBox({30, 2, 30}), .m_position = {0, -1, 0}, .m_layer = LayerInfo::WorldLayerID});
  const NavigationMesh mesh(Collision(), {{-15, -1, -15}, {15, 4, 15}}, CharacterCapsule());
  m_navigation = &mesh;
  Start(data);
  Tick(5);
  EXPECT_TRUE(m_visual->IsSwitchedOn());
  EXPECT_LT(Distance(m_visual->Position(), {0, 0, 10}), 0.3f);
  EXPECT_THAT(m_played, testing::ElementsAre(ProjectileEventType::OnPrevizStart));
  Input(data);
  Tick();
  EXPECT_FALSE(m_visual->IsSwitchedOn());
  EXPECT_LT(Distance(m_teleport.value(), {0, 0, 10}), 0.3f);
  Tick(6);
  EXPECT_FALSE(m_visual);
  EXPECT_TRUE(System().IsAbilityOnCooldown(&data, remaining) && remaining > 8) << remaining;

  RangedAttackAbilityData& wall = MakeShot(RangedAttackType::HoldAndRelease);
  wall.m_SpawningFrom = RangedAttackAbilityData::SpawningPositionFrom::PrevizObject;
  wall.m_PrevizObjectID = NetworkedTemplatePoolID::RockWall;
  m_pawn->m_ControlInput.m_CameraForward = Vec3{0, -1, 0.1f}.Normalized();
  Start(wall);
  Tick(5);
  EXPECT_LT(Distance(m_visual->Position(), {0, 0, 1}), 0.1f) << "the skater is in the way of a wall";
}

TEST_F(AbilityKindsTest, AResourceRegeneratesAfterItsDelay) {
  auto& data = MakeAbility<ResourceAbilityData>();
  data.m_AttributeType = RuntimeGameplayAttributeType::Stamina;
  data.m_RegenBlockByTags = AbilityTags::Block;
  data.m_RegenDelay = Ticks(60);
  data.m_TickRate = Ticks(10);
  data.m_RegenResource = {&MakeEffect(GameplayAttributeType::Stamina, 25)};
  data.m_EmptyFeedbackIdentifierStart = FeedbackTableIdentifier::OutOfStaminaStart;
  data.m_EmptyFeedbackIdentifierStop = FeedbackTableIdentifier::OutOfStaminaStop;
  std::vector<FeedbackTableIdentifier> shown;
  System().Events().m_FeedbackRequested.Add(
      Bind(this, [&](FeedbackTableIdentifier feedback, const BaseAbility&) { shown.push_back(feedback); }));
  Start(data);
  Tick();

  auto& block = MakeAbility(100, AbilityTags::Block);
  block.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -100)};
  Start(block);
  Tick(160);
  EXPECT_EQ(Stamina(), 0);
  Tick(5);
  EXPECT_EQ(Stamina(), 25);
  Tick(30);
  EXPECT_EQ(Stamina(), 100);
  EXPECT_EQ(Running<ResourceAbility>(data).AbilityState().m_CurrentState, ResourceState::Standby);
  EXPECT_THAT(shown, testing::ElementsAre(data.m_EmptyFeedbackIdentifierStart, data.m_EmptyFeedbackIdentifierStop));
}

TEST_F(AbilityKindsTest, TogglesAndBasicAbilitiesEndAsTheirDataSays) {
  auto& toggle = MakeAbility<ToggleAbilityData>(0);
  toggle.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Mana, -10)};
  auto& basic = MakeAbility(0);
  basic.m_StopAbilityOnMoveInput = true;
  basic.m_StopEffectData = {&MakeEffect(GameplayAttributeType::Mana, -81)};
  Start(toggle);
  Start(basic);
  Tick(100);
  EXPECT_TRUE(Runs(toggle) && Runs(basic));
  m_pawn->m_ControlInput.m_RawInput = {0, 1};
  Tick();
  EXPECT_TRUE(Runs(toggle) && !Runs(basic));
  Tick(2);
  EXPECT_FALSE(Runs(toggle));
}

TEST_F(AbilityKindsTest, DataOfTheWrongKindIsReported) {
  const auto run = [&](BaseAbility&& ability) {
    ability.Initialize(MakeAbility<DeathAbilityData>(), *m_pawn, AbilityRequest(m_abilities));
    ability.Start();
    const AbilityStatus status = ability.Update(0.1f);
    ability.Stop();
    return status;
  };
  const LogCapture log;
  EXPECT_EQ(run(SimpleAttackAbility()), AbilityStatus::Done);
  EXPECT_EQ(run(ResourceAbility()), AbilityStatus::Done);
  EXPECT_EQ(run(ToggleAbility()), AbilityStatus::Done);
  EXPECT_EQ(run(JumpAbility()), AbilityStatus::Done);
  EXPECT_EQ(run(RangedAttackAbility()), AbilityStatus::Running);
  EXPECT_EQ(run(TeleportAbility()), AbilityStatus::Running);
  EXPECT_EQ(run(SprintAbility()), AbilityStatus::Running);
  EXPECT_THAT(log.Lines(), testing::HasSubstr("SprintAbility - Using invalid ability data to initialize ability"));
}

}  // namespace
