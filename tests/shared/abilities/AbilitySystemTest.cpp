#include "shared/abilities/combat/DecisionContext.h"
#include "shared/abilities/system/AbilityUtils.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::ElementsAre, testing::HasSubstr;

namespace {

struct AbilitySystemTest : testing::Test, AbilityFixture {
  AbilitySystemTest() : AbilityFixture(Role::Server) {}

  /// From now on, the events of these abilities are added to `m_events`.
  void Watch(std::initializer_list<BaseAbilityData*> abilities) {
    for (BaseAbilityData* data : abilities) m_table.m_LaunchEntries.emplace_back().m_AbilityData = data;
    System().EventMap().Initialize(&m_table);
    const auto note = Bind(this, [this](AbilityEventType event) { m_events.push_back(event); });
    for (BaseAbilityData* data : abilities) System().EventMap().RegisterAbilityEventCallback(data, note);
  }

  AbilityLaunchTable m_table;
  std::vector<AbilityEventType> m_events;
};

TEST_F(AbilitySystemTest, APrimaryAbilityStopsOnlyOtherPrimaryOnes) {
  auto &first = MakeAbility(30), &second = MakeAbility(30);
  auto& parallel = MakeAbility<ToggleAbilityData>(0);
  Start(first);
  Start(parallel);
  Tick();
  EXPECT_TRUE(Runs(first));
  Start(second);
  Tick();
  EXPECT_FALSE(Runs(first));
  EXPECT_TRUE(Runs(parallel) && Runs(second));

  m_pawn->m_ControlInput.SetButtonPressed(ButtonType::CancelPrimaryAbility, true);
  Tick();
  EXPECT_TRUE(Runs(parallel) && !Runs(second));
  second.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -10)};
  Start(second);
  Tick();
  EXPECT_EQ(Stamina(), 100) << "it was cancelled before it did anything";
  System().SetShouldCancellAll(true);
  Tick();
  EXPECT_EQ(System().ActiveAbilityCount(), 0u);
}

TEST_F(AbilitySystemTest, ARejectedStartCostsNothing) {
  auto& blocker = MakeAbility<ToggleAbilityData>(0, AbilityTags::Block);
  auto &tooDear = MakeAbility(9), &blocked = MakeAbility(9), &unready = MakeAbility(9);
  auto& locked = MakeAbility(9, AbilityTags::Dodge);
  auto& unpooled = MakeAbility<JumpAbilityData>(9);
  tooDear.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Mana, -101)};
  blocked.m_ActivationBlockedTags = AbilityTags::Block | AbilityTags::Stun;
  unready.m_ActivationRequiredTags = AbilityTags::Block | AbilityTags::Sprint;
  System().SetLockedAbilityTags(AbilityTags::Dodge);
  Start(blocker);
  Tick();

  const LogCapture log;
  for (BaseAbilityData* data :
       std::initializer_list<BaseAbilityData*>{&tooDear, &blocked, &unready, &locked, &unpooled}) {
    data->m_CostAtStart.push_back(&MakeEffect(GameplayAttributeType::Stamina, -10));
    m_events.clear();
    Watch({data});
    Start(*data);
    Tick();
    EXPECT_THAT(m_events, ElementsAre(AbilityEventType::ClientPending, AbilityEventType::Failed));
    EXPECT_EQ(Stamina(), 100);
  }
  EXPECT_THAT(log.Lines(), HasSubstr("Trying to request an Ability of PoolID 4294967295"));
}

TEST_F(AbilitySystemTest, StartsInOneTickDoNotSeeEachOthersTags) {
  auto &a = MakeAbility<ToggleAbilityData>(0, AbilityTags::Block), &b = MakeAbility<ToggleAbilityData>(0);
  b.m_ActivationBlockedTags = AbilityTags::Block;
  Start(a);
  Start(b);
  Tick();
  EXPECT_TRUE(Runs(a) && Runs(b));
  EXPECT_TRUE(m_pawn->HasAllTags(AbilityTags::Block));
}

TEST_F(AbilitySystemTest, TheFirstAbilityWithAPhaseFillsTheContext) {
  auto &first = MakeAbility<ToggleAbilityData>(0), &second = MakeAbility<ToggleAbilityData>(0);
  first.m_PhaseDataContainer.m_MovementPhaseOverride.emplace_back();
  second.m_PhaseDataContainer.m_MovementPhaseOverride.emplace_back();
  second.m_PhaseDataContainer.m_CameraPhaseOverride.emplace_back().m_DisableTargetLock = true;
  second.m_PhaseDataContainer.m_CancelPhaseTags.emplace_back().m_Tags = AbilityTags::Stun;
  Start(first);
  Start(second);
  Tick();
  const PawnContext& context = m_pawn->Context();
  EXPECT_EQ(context.m_MovementPhaseData, first.m_PhaseDataContainer.m_MovementPhaseOverride.data());
  EXPECT_TRUE(context.m_MovementPhaseDataChanged && context.m_NewCameraPhaseDataStarted && context.m_DisableLockTarget);
  Tick();
  EXPECT_FALSE(context.m_MovementPhaseDataChanged || context.m_NewCameraPhaseDataStarted);

  Start(MakeAbility(5, AbilityTags::Stun));
  Tick();
  EXPECT_TRUE(Runs(first) && !Runs(second));
  second.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -10)};
  Start(second);
  Tick();
  EXPECT_EQ(Stamina(), 100) << "it was cancelled before it did anything";
}

TEST_F(AbilitySystemTest, OthersSeeTheFirstAbilityWithAnActiveAnimation) {
  auto& attack = MakeAbility(20);
  auto& guard = MakeAbility<ToggleAbilityData>(0);
  attack.m_PhaseDataContainer.m_AnimationPhaseData.emplace_back();
  guard.m_PhaseDataContainer.m_AnimationPhaseData.push_back({{false, {0, Ticks(10)}}, {}});
  Start(attack);
  Start(guard);
  Tick();
  EXPECT_EQ(System().AnimatingAbility()->AbilityData(), &attack);
  Tick(20);
  EXPECT_EQ(System().AnimatingAbility(), nullptr);

  auto& flinch = MakeAbility<HitReactionAbilityData>(10);
  flinch.m_HitReactionType = HitReactionType::Soft;
  flinch.m_PhaseDataContainer.m_AnimationPhaseData.emplace_back();
  Start(flinch);
  Tick();
  EXPECT_EQ(System().AnimatingAbility()->AbilityData(), &flinch);
  Start(attack);
  Tick();
  EXPECT_EQ(System().AnimatingAbility()->AbilityData(), &attack) << "opponents must see it coming";
}

TEST_F(AbilitySystemTest, EffectAndFeedbackPhasesFireOnceEach) {
  auto& data = MakeAbility(30);
  // This effect is added while requests are processed.
  data.m_StartEffectData = {&MakeEffect(GameplayAttributeType::Stamina, -1)};
  for (const Vec2 range : {Vec2{0.1f, 0.2f}, Vec2{0.3f, 0.4f}}) {
    const BasePhaseData time{false, range};
    data.m_PhaseDataContainer.m_GameplayEffectPhaseData.push_back(
        {time, {&MakeEffect(GameplayAttributeType::Stamina, -10)}});
    data.m_PhaseDataContainer.m_FeedbackPhaseData.push_back({time, FeedbackTableIdentifier::Dodge});
  }
  int shown = 0, withdrawn = 0;
  System().Events().m_FeedbackRequested.Add(Bind(this, [&](FeedbackTableIdentifier, const BaseAbility&) { ++shown; }));
  System().Events().m_FeedbackWithdrawn.Add(Bind(this, [&](const BaseAbility&) { ++withdrawn; }));
  Start(data);
  Tick(40);
  EXPECT_EQ(Stamina(), 79);
  EXPECT_EQ(shown, 2);
  EXPECT_EQ(withdrawn, 1);
}

TEST_F(AbilitySystemTest, DeathStopsTheAbilitiesThatRequireIt) {
  auto& toggle = MakeAbility<ToggleAbilityData>(0);
  auto& death = MakeAbility<DeathAbilityData>(0);
  Start(toggle);
  Tick();
  System().ApplyGameplayEffect(MakeEffect(GameplayAttributeType::Health, 0), -100, nullptr);
  System().StartAbility(&death);
  Tick(300);
  EXPECT_TRUE(!Runs(toggle) && Runs(death));
}

TEST_F(AbilitySystemTest, LockingRaisesEventsForAffectedAbilities) {
  Watch({&MakeAbility(1, AbilityTags::Dodge | AbilityTags::Power3), &MakeAbility(1, AbilityTags::Block)});
  for (const AbilityTags locked : {AbilityTags::Dodge, AbilityTags::Power3, AbilityTags::None}) {
    System().SetLockedAbilityTags(locked);
  }
  EXPECT_THAT(m_events, ElementsAre(AbilityEventType::AbilityLocked, AbilityEventType::AbilityUnlocked));
}

TEST_F(AbilitySystemTest, ALaunchEntryReportsAllReasonsForAFailure) {
  using Why = AbilityLaunchEntry::FailFlags;
  auto& data = MakeAbility(9, AbilityTags::Dodge);
  data.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Mana, -60)};
  data.m_HasCooldown = true;
  data.m_CoolDownDuration = 1;
  AbilityLaunchEntry entry{.m_Condition{ConditionType::Input}, .m_ActivationBlockedTags = AbilityTags::Dodge};
  const auto reasons = [&](AbilityRequestType type) {
    DecisionContext context;
    context.Setup(*m_pawn, m_pawn->m_ControlInput);
    Why why;
    entry.m_Type = type;
    const bool isMatch = entry.IsAMatch(context, GameplayCondition::NoConditionOverrideFlag, false, why);
    EXPECT_EQ(entry.IsAMatch(context), isMatch);
    return why;
  };
  EXPECT_EQ(reasons(AbilityRequestType::Start), Why::InvalidData);
  entry.m_AbilityData = &data;
  EXPECT_EQ(reasons(AbilityRequestType::Start), Why::FailedCondition);
  m_pawn->m_ControlInput.SetButtonPressed(ButtonType::Attack, true);
  EXPECT_EQ(reasons(AbilityRequestType::Start), Why::None);

  Start(data);
  Tick();
  EXPECT_EQ(reasons(AbilityRequestType::Start), Why::BlockedByTag | Why::MissingResource | Why::CoolDown);
  EXPECT_EQ(reasons(AbilityRequestType::Input), Why::BlockedByTag);
  Tick(59);
  EXPECT_EQ(reasons(AbilityRequestType::Start), Why::MissingResource);
}

TEST_F(AbilitySystemTest, AHitReactionStopsAbilitiesStartedInTheSameTick) {
  auto& reaction = MakeAbility<HitReactionAbilityData>(20);
  m_table.m_LaunchEntries = {{.m_Condition{ConditionType::Input}, .m_Type = AbilityRequestType::Start}};
  auto& attack = MakeAbility(20);
  attack.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -10)};
  m_table.m_LaunchEntries[0].m_AbilityData = &attack;
  const auto attacker = MakePawn();
  attacker->GetNode().SetPosition({-2, 0, 3});

  System().StartHitReaction(&reaction, *attacker);
  m_pawn->m_ControlInput.SetButtonPressed(ButtonType::Attack, true);
  System().LaunchAbilities(m_table, m_pawn->m_ControlInput);
  Tick();
  EXPECT_TRUE(Runs(reaction));
  EXPECT_EQ(System().ActiveAbilityCount(), 1u);
  EXPECT_EQ(Stamina(), 100) << "the attack was replaced before it cost anything";
  EXPECT_EQ(m_pawn->Context().m_HitDirection, (Vec3{2, 0, -3}));
}

TEST_F(AbilitySystemTest, MoreThanTenAbilitiesArentReplicated) {
  auto& data = MakeAbility<ToggleAbilityData>(0);
  for (int i = 0; i < 12; ++i) Start(data);
  Tick();
  const LogCapture log;
  EXPECT_EQ(Record().m_ActiveAbilitiesCount, 0);
  EXPECT_THAT(log.Lines(), HasSubstr("Active Abilities = 12 - Capacity = 10"));
  Push(AbilityRequestType::Stop, data);
  Tick();
  EXPECT_EQ(System().ActiveAbilityCount(), 0u);
}

TEST_F(AbilitySystemTest, ADestroyedPawnReturnsItsAbilitiesToThePool) {
  Start(MakeAbility(30));
  Tick();
  const AbilityHandle handle = System().ActiveAbilities()[0];
  m_pawn.reset();
  EXPECT_EQ(m_abilities.TryGetAbility(handle), nullptr);
}

TEST_F(AbilitySystemTest, TheRatioOfAnAttributeWithoutMaximumIsZero) {
  System().Attributes().m_Stamina.m_Value = 25;
  EXPECT_EQ(System().GetAttributeRatio(GameplayAttributeType::Stamina), 0.25f);
  EXPECT_EQ(System().GetAttributeRatio(GameplayAttributeType::CooldownReduction), 0);
}

TEST_F(AbilitySystemTest, ASwipeIsExtendedToTheBordersOfThePad) {
  const Ref<Node> body = m_world.Create("Body"), pivot = body->AddChild("Pivot");
  pivot->SetLocalPosition({0, 1.5f, 0});
  pivot->AddChild("SwipePadPlane")->SetLocalPose({{0, 0, 1}, {}, {0.1f, 1, 0.2f}});
  pivot->AddChild("SwipePadPlaneExtend")->SetLocalPose({{0, 0, 1}, {}, {0.2f, 1, 0.4f}});
  EXPECT_FALSE(AbilityUtils::ComputeSwipePointExtent(*m_pawn, 0, {0, 0}, {1, 0}));
  m_pawn->ProtoBB().SetVisual(POV::ThirdPerson, ProtoVisual(body));

  const SwipeExtent level = AbilityUtils::ComputeSwipePointExtent(*m_pawn, 0, {0, 0}, {1, 0}).value();
  EXPECT_LT(Distance(level.m_FirstPoint, {-1, 0, 0}) + Distance(level.m_LastPoint, {1, 0, 0}), 1e-4f);
  EXPECT_LT(Distance(level.m_FirstPointExtent, {-2, 1.5f, 1}), 1e-4f);
  const SwipeExtent down = AbilityUtils::ComputeSwipePointExtent(*m_pawn, 90, {0, 0}, {1, 0}).value();
  EXPECT_LT(Distance(down.m_LastPointExtent, {2, 0.5f, 0}), 1e-4f);
  EXPECT_FALSE(AbilityUtils::ComputeSwipePointExtent(*m_pawn, 0, {1, 0}, {1, 0}));
}

}  // namespace
