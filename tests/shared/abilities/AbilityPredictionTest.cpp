#include "shared/abilities/kinds/MovementAbilities.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The player's own pawn, with functions that create states as a server would send them.
struct AbilityPredictionTest : testing::Test, AbilityFixture {
  explicit AbilityPredictionTest(Role role = Role::Predicted) : AbilityFixture(role) { m_time.m_tick = 100; }

  BaseAbilityStateMessageData& List(AbilityMessageData& entry, const BaseAbilityData& data, int32_t startTick) {
    BaseAbilityStateMessageData& state = *entry.SetAbility(m_tables.ResolveAbilityID(&data), data.GetPoolID());
    state.m_StartTick = startTick;
    state.m_CurrentPhaseContainerIndex = 0;
    return state;
  }
  void Load(const ProtoStateLocalMessageData& state) {
    m_pawn->LoadProtoState(state, state.m_LastCommandTickUsedByServer, PawnPredictionContext());
  }
  /// Goes back to the tick of the server's state, and simulates all ticks up to the current one again.
  void RollBack(const ProtoStateLocalMessageData& state) {
    Load(state);
    PawnPredictionContext rollback;
    rollback.ReportRollback();
    m_pawn->LoadProtoState(state, state.m_LastCommandTickUsedByServer, rollback);
    PlayAgain(state.m_LastCommandTickUsedByServer + 1, m_time.m_tick);
  }
};

TEST_F(AbilityPredictionTest, AnAbilityIsRejectedOnceTheServerHasPassedItsStart) {
  auto& data = MakeAbility(60);
  ProtoStateLocalMessageData server = Record();
  Start(data);
  Tick(10);
  server.m_LastCommandTickUsedByServer = 100;
  Load(server);
  Tick();
  EXPECT_TRUE(Runs(data));
  server.m_LastCommandTickUsedByServer = 101;
  Load(server);
  Tick();
  EXPECT_FALSE(Runs(data));
}

TEST_F(AbilityPredictionTest, AnApprovedAbilityRunsAsLongAsTheServerListsIt) {
  auto& data = MakeAbility(60);
  Start(data);
  Tick(3);
  ProtoStateLocalMessageData server = Record();
  Load(server);
  EXPECT_EQ(System().FindActiveAbility(&data)->ClientStatus(), ClientAbilityStatus::ClientApproved);
  server.m_ActiveAbilitiesCount = 0;
  for (int i = 0; i < 100; ++i) Load(server);  // more often than the pool has states
  Tick();
  EXPECT_FALSE(Runs(data));
}

TEST_F(AbilityPredictionTest, AnEndedAbilityIsntRestartedByOlderSnapshots) {
  auto& data = MakeAbility(10);
  const ProtoStateLocalMessageData without = Record();
  Start(data);
  Tick(3);
  ProtoStateLocalMessageData server = Record();
  Tick(10);
  Load(server);
  Tick();
  EXPECT_FALSE(Runs(data));
  EXPECT_EQ(System().EvaluateRollbackingAbility(server, without), -1);

  server.m_LastCommandTickUsedByServer = 110;
  Load(server);
  EXPECT_EQ(System().EvaluateRollbackingAbility(server, without), 0);
}

TEST_F(AbilityPredictionTest, AbilitiesStartedByTheServerSkipConditionsAndCosts) {
  auto& data = MakeAbility<HitReactionAbilityData>(30);
  data.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Mana, -60)};
  data.m_ActivationRequiredTags = AbilityTags::Block;
  Tick(5);
  ProtoStateLocalMessageData server = Record();
  server.m_CommonStateData.m_GameplayAttributes[size_t(GameplayAttributeType::Mana)].m_Value = 40;
  server.m_ActiveAbilitiesCount = 1;
  auto& state = static_cast<HitReactionAbilityStateMessageData&>(List(server.m_Abilities[0], data, 103));
  state.m_HitDirection = {2, 0, -3};
  Tick(10);

  RollBack(server);
  EXPECT_EQ(System().GetActiveAbilityStartTick(&data), 103);
  EXPECT_EQ(System().ActiveAbilityCount(), 1u);
  EXPECT_EQ(System().Attributes().m_Mana.Value(), 40);
  EXPECT_EQ(m_pawn->Context().m_HitDirection, state.m_HitDirection);
}

/// A rollback with a state that is equal to the prediction must change nothing, at any time during the ability.
TEST_F(AbilityPredictionTest, AResimulationRepeatsStartCostAndInput) {
  auto& sprint = MakeAbility<SprintAbilityData>();
  sprint.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -10)};
  sprint.m_SprintStartPhaseDataContainer.m_Duration = Ticks(4);
  sprint.m_SprintEndPhaseDataContainer.m_Duration = Ticks(60);
  MovementPhaseData& dash = sprint.m_SprintingPhaseDataContainer.m_MovementPhaseOverride.emplace_back();
  dash.m_DisplacementType = MovementPhaseData::DisplacementTypes::LocalSight;
  dash.m_MovementDefinition = MovementPhaseData::MovementDefinitions::MovementAsVelocity;
  dash.m_Front = 6;

  std::vector<ProtoStateLocalMessageData> records;
  for (int tick = 0; tick < 30; ++tick) {
    if (tick == 5) Start(sprint);
    if (tick == 19) Input(sprint);
    Tick();
    records.push_back(Record());
  }
  const SprintAbilityStateMessageData& state = Running<SprintAbility>(sprint).AbilityState();
  const float time = state.m_PhaseContainerTime;
  for (const ProtoStateLocalMessageData& record : records) {
    SCOPED_TRACE(record.m_LastCommandTickUsedByServer);
    RollBack(record);
    EXPECT_EQ(state.m_CurrentState, SprintState::SprintEnd);
    EXPECT_EQ(state.m_PhaseContainerTime, time);
    EXPECT_EQ(Stamina(), 90);
    EXPECT_NEAR(m_pawn->GetNode().Position().z, 1, 1e-4f);
  }
}

/// This also applies if the ability has ended in the meantime. Visual effects, sounds and statistics must not be
/// repeated.
TEST_F(AbilityPredictionTest, AResimulationRunsAnAbilityThatHasEndedSince) {
  auto& dash = MakeAbility(10);
  dash.m_StopEffectData = {&MakeEffect(GameplayAttributeType::Stamina, -10)};
  MovementPhaseData& movement = dash.m_PhaseDataContainer.m_MovementPhaseOverride.emplace_back();
  movement.m_DisplacementType = MovementPhaseData::DisplacementTypes::LocalSight;
  movement.m_MovementDefinition = MovementPhaseData::MovementDefinitions::MovementAsVelocity;
  movement.m_Front = 12;
  dash.m_PhaseDataContainer.m_FeedbackPhaseData.push_back({{false, {0, -1}}, FeedbackTableIdentifier::Dodge});
  std::string told;
  AbilitySystemEvents& events = System().Events();
  events.m_FeedbackRequested.Add(Bind(&told, [&](FeedbackTableIdentifier, const BaseAbility&) { told += "shown "; }));
  events.m_AbilityUsed.Add(Bind(&told, [&](const BaseAbilityData&) { told += "used "; }));
  events.m_AbilityEnded.Add(Bind(&told, [&](const BaseAbilityData&, float) { told += "ended "; }));

  std::vector<ProtoStateLocalMessageData> records;
  for (int tick = 0; tick < 15; ++tick) {
    if (tick == 2) Start(dash);
    Tick();
    records.push_back(Record());
  }
  const float position = m_pawn->GetNode().Position().z;
  EXPECT_GT(position, 1.7f);
  for (const ProtoStateLocalMessageData& record : records) {
    SCOPED_TRACE(record.m_LastCommandTickUsedByServer);
    RollBack(record);
    EXPECT_NEAR(m_pawn->GetNode().Position().z, position, 1e-4f);
    EXPECT_EQ(Stamina(), 90);
    EXPECT_FALSE(Runs(dash));
  }
  EXPECT_EQ(told, "used shown ended ");
}

/// Such a server only supports skating, or hasn't received any command from the player yet.
TEST_F(AbilityPredictionTest, AbilitiesContinueIfTheServerUsesNoCommands) {
  auto& data = MakeAbility(60);
  Start(data);
  Tick(3);
  const ProtoStateLocalMessageData predicted = Record();
  Tick(7);
  ProtoStateLocalMessageData server;
  predicted.m_CommonStateData.CopyTo(server.m_CommonStateData);
  server.CopyUnreplicatedFrom(predicted);
  PawnPredictionContext rollback;
  rollback.ReportRollback();
  m_pawn->LoadProtoState(server, 102, rollback);
  PlayAgain(103, 110);
  server.m_ActiveAbilitiesCount = 0;
  Load(server);
  Tick();
  ASSERT_TRUE(Runs(data));
  EXPECT_NEAR(System().FindActiveAbility(&data)->ContainerTime(), 11 / 60.0f, 1e-4f);
}

/// Snapshots round times to hundredths of a second. With these, a phase could end one tick too early or too late.
TEST_F(AbilityPredictionTest, ARollbackKeepsExactTimesThatWereCorrect) {
  auto& data = MakeAbility(60);
  Start(data);
  Tick(4);
  const ProtoStateLocalMessageData predicted = Record();
  const float exact = predicted.m_Abilities[0].AbilityStateData()->m_PhaseContainerTime;
  for (const float late : {0.0f, 0.03f}) {
    ProtoStateLocalMessageData server;
    server.m_LastCommandTickUsedByServer = 103;
    server.m_ActiveAbilitiesCount = 1;
    BaseAbilityStateMessageData& state = List(server.m_Abilities[0], data, 100);
    state.m_PhaseContainerTime = std::round(exact * 100) / 100 - late;
    EXPECT_NE(state.m_PhaseContainerTime, exact);
    server.CopyUnreplicatedFrom(predicted);
    EXPECT_EQ(state.m_PhaseContainerTime == exact, late == 0);
  }
}

/// There is no prediction with exact times for such an ability, for example the reaction to a hit.
TEST_F(AbilityPredictionTest, AbilitiesStartedByTheServerContinueAtTheirExactTime) {
  auto& data = MakeAbility(60);
  ProtoStateLocalMessageData server = Record();
  server.m_ActiveAbilitiesCount = 1;
  float exact = 0;
  for (int ticks = 0; ticks < 50; ++ticks, exact += m_time.TickInterval()) {
    List(server.m_Abilities[0], data, 99 - ticks).m_PhaseContainerTime = std::round(exact * 100) / 100;
    RollBack(server);
    EXPECT_EQ(System().FindActiveAbility(&data)->ContainerTime(), exact);
  }
}

TEST_F(AbilityPredictionTest, TakesCooldownsFromTheServerOnly) {
  auto& data = MakeAbility(5);
  data.m_HasCooldown = true;
  Start(data);
  Tick();
  float remaining = 0;
  EXPECT_FALSE(System().IsAbilityOnCooldown(&data, remaining));

  ProtoStateLocalMessageData server = Record();
  server.m_ActiveCooldownsCount = 2;
  server.m_Cooldowns[0].m_AbilityID = 1;  // a message can contain ids that don't exist
  server.m_Cooldowns[1].m_AbilityID = 0;
  server.m_Cooldowns[1].m_EndTick = 131;
  Load(server);
  EXPECT_TRUE(System().IsAbilityOnCooldown(&data, remaining));
  EXPECT_FLOAT_EQ(remaining, 0.5f);
  Tick(30);
  EXPECT_FALSE(System().IsAbilityOnCooldown(&data, remaining));
  EXPECT_EQ(remaining, -1);
}

struct RemoteAbilityTest : AbilityPredictionTest {
  RemoteAbilityTest() : AbilityPredictionTest(Role::Remote) {}
};

TEST_F(RemoteAbilityTest, RunsTheAnimatingAbilityOfTheSnapshot) {
  auto &first = MakeAbility(2), &second = MakeAbility(2);
  first.m_CostAtStart = {&MakeEffect(GameplayAttributeType::Stamina, -100)};  // the server's state has no stamina left
  ProtoStateRemoteMessageData server;
  server.m_HasAnimatingAbility = true;
  BaseAbilityStateMessageData& state = List(server.m_AnimatingAbility, first, 88);
  System().LoadProtoState(server, 90);
  Tick(20);
  EXPECT_EQ(System().GetActiveAbilityStartTick(&first), 98);

  state.m_CurrentPhaseContainerIndex = -7;
  state.m_PhaseContainerTime = 5;
  System().LoadProtoState(server, 92);
  EXPECT_EQ(System().GetActiveAbilityStartTick(&first), 98);
  EXPECT_EQ(System().FindActiveAbility(&first)->ContainerTime(), 5);
  EXPECT_EQ(System().FindActiveAbility(&first)->ContainerDuration(), 0);

  List(server.m_AnimatingAbility, second, std::numeric_limits<int32_t>::max());
  System().LoadProtoState(server, 94);
  Tick();
  EXPECT_FALSE(Runs(first));
  EXPECT_EQ(System().GetActiveAbilityStartTick(&second), std::numeric_limits<int32_t>::max());
  server.m_HasAnimatingAbility = false;
  System().LoadProtoState(server, 96);
  Tick();
  EXPECT_EQ(System().ActiveAbilityCount(), 0u);
}

/// The server's feedback index is -1 while another ability of the skater shows feedback. Otherwise, it is already set
/// when the client receives the state.
TEST_F(RemoteAbilityTest, ShowsTheFeedbackOfEachContainerOnce) {
  auto& data = MakeAbility(60);
  data.m_PhaseDataContainer.m_FeedbackPhaseData.push_back({{false, {0, -1}}, FeedbackTableIdentifier::Dodge});
  int shown = 0;
  System().Events().m_FeedbackRequested.Add(Bind(this, [&](FeedbackTableIdentifier, const BaseAbility&) { ++shown; }));
  ProtoStateRemoteMessageData server;
  server.m_HasAnimatingAbility = true;
  BaseAbilityStateMessageData& state = List(server.m_AnimatingAbility, data, 88);
  for (const int32_t serversIndex : {-1, 0}) {
    shown = 0;
    ++state.m_CurrentPhaseContainerLoopTag;
    state.m_CurrentFeedbackPhaseIndex = serversIndex;
    for (int snapshot = 0; snapshot < 5; ++snapshot) {
      System().LoadProtoState(server, 90);
      Tick(2);
    }
    EXPECT_EQ(shown, 1) << serversIndex;
  }
  System().Events().m_FeedbackRequested.RemoveAllOf(this);
}

}  // namespace
