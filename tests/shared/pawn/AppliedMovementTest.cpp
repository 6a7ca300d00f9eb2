#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/input/InputSettings.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace Zanter;

namespace {

using Displacement = MovementPhaseData::DisplacementTypes;
using Definition = MovementPhaseData::MovementDefinitions;
using Rotation = MovementPhaseData::RotationTypes;

void ExpectNear(Vec3 a, Vec3 b, float tolerance = 0.001f) {
  EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z << " instead of " << b.x << " " << b.y << " "
                                       << b.z;
}

/// Replaces the default movement phase by others, as an ability does.
class PhasePlayer {
public:
  explicit PhasePlayer(const MovementPhaseData& phase) : m_phase(phase) {}
  void Play(PawnProto& pawn, SimulationFixture& match, int ticks) {
    AppliedMovementSystemHandler& movement = dynamic_cast<AppliedMovementSystemHandler&>(pawn.MovementSystemHandler());
    for (; ticks > 0; --ticks, ++m_tick) {
      PawnContext& context = pawn.Context();
      context.Setup(pawn.m_ControlInput);
      context.m_MovementPhaseData = &m_phase;
      context.m_MovementPhaseDataChanged = m_tick == 0;
      context.m_AbilityTime = float(m_tick) / 60;
      context.m_HitDirection = m_hitDirection;
      context.m_BillboardTargetTransform = m_target;
      movement.OnCommandTick(match.m_time, context);
    }
  }

  Vec3 m_hitDirection;
  Ref<Node> m_target;

private:
  const MovementPhaseData& m_phase;
  int m_tick = 0;
};

/// The expected values are calculated by hand from the maximum speeds of 6 m/s forwards, 5 m/s sideways and 4 m/s
/// backwards. Client and server both use this code, so comparing them would not find mistakes.
TEST(AppliedMovementTest, AStickMovesThePawnAsFastAsItsDirectionAllows) {
  const float slanted = std::sqrt(0.5f);
  const struct {
    Vec2 m_stick;
    float m_yaw;
    Vec3 m_afterASecond;
  } table[] = {
      {{0, 0}, 0, {0, 0, 0}},
      {{0, 1}, 0, {0, 0, 6}},
      {{1, 0}, 0, {5, 0, 0}},
      {{-1, 0}, 0, {-5, 0, 0}},
      {{0, -1}, 0, {0, 0, -4}},
      {{0, 0.5f}, 0, {0, 0, 3}},
      {{0, 3}, 0, {0, 0, 6}},
      {{slanted, slanted}, 0, {5.5f * slanted, 0, 5.5f * slanted}},
      {{-slanted, -slanted}, 0, {-4.5f * slanted, 0, -4.5f * slanted}},
      {{0, 1}, 90, {6, 0, 0}},
      {{1, 0}, 90, {0, 0, -5}},
  };
  for (const auto& [stick, yaw, afterASecond] : table) {
    SimulationFixture match;
    const auto pawn = match.MakePawn();
    pawn->GetNode().SetRotation(Quat::FromEuler(0, yaw, 0));
    pawn->m_ControlInput.m_RawInput = stick;
    match.Run(*pawn, 60);
    ExpectNear(pawn->GetNode().Position(), afterASecond, 0.01f);
  }
}

TEST(AppliedMovementTest, FallsFromTheSpeedThatHoldsItOnTheGround) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  match.Run(*pawn, 2);
  pawn->GetNode().SetPosition({0, 50, 0});
  match.Run(*pawn, 1);  // in this tick, the pawn still moves as if it were on the ground
  EXPECT_NEAR(pawn->GetNode().Position().y, 50 - 6 / 60.0f, 0.001f);
  match.Run(*pawn, 2);
  EXPECT_NEAR(pawn->GetNode().Position().y, 50 - (6 + 6 + 1 / 3.0f + 6 + 2 / 3.0f) / 60, 0.001f);
}

TEST(AppliedMovementTest, CoversADistanceWithinThePhase) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  MovementPhaseData dash;
  dash.m_FullDuration = false;
  dash.m_TimeRange = {0, 0.5f};
  dash.m_DisplacementType = Displacement::LocalSight;
  dash.m_Front = 3;
  PhasePlayer player(dash);
  player.Play(*pawn, match, 15);
  ExpectNear(pawn->GetNode().Position(), {0, 0, 1.5f}, 0.01f);
  player.Play(*pawn, match, 15);
  ExpectNear(pawn->GetNode().Position(), {0, 0, 3}, 0.01f);
  player.Play(*pawn, match, 60);
  ExpectNear(pawn->GetNode().Position(), {0, 0, 3}, 0.1f);
}

TEST(AppliedMovementTest, APhaseCanKeepTheStickOfItsFirstTick) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  MovementPhaseData dodge = match.m_settings.m_DefaultMovementData;
  dodge.m_SnapshotInput = true;
  dodge.m_DefaultInput = {0, -1};
  PhasePlayer player(dodge);
  player.Play(*pawn, match, 30);
  pawn->m_ControlInput.m_RawInput = {1, 0};
  player.Play(*pawn, match, 30);
  ExpectNear(pawn->GetNode().Position(), {0, 0, -4}, 0.01f);
}

TEST(AppliedMovementTest, ACurveRunsFromTheSpeedAtTheStart) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  pawn->m_ControlInput.m_RawInput = {0, 1};
  match.Run(*pawn, 1);
  pawn->GetNode().SetPosition({});
  MovementPhaseData sprint = match.m_settings.m_DefaultMovementData;
  sprint.m_FullDuration = false;
  sprint.m_TimeRange = {0, 1};
  sprint.m_Front = 12;
  sprint.m_DisplacementBlendType = MovementPhaseData::BlendType::EaseIn;
  sprint.m_DisplacementCurve = Curve::Line(0, 0, 1, 1);
  PhasePlayer(sprint).Play(*pawn, match, 60);
  // 60 ticks with speeds that increase from 6 to almost 12 m/s
  ExpectNear(pawn->GetNode().Position(), {0, 0, 6 + 6 * (59 / 2.0f) / 60}, 0.01f);
}

TEST(AppliedMovementTest, TurnsInTheShorterDirectionWithoutOvershooting) {
  const struct {
    Rotation m_type;
    float m_yaw;
    Vec3 m_camera;
    float m_afterATick;
  } table[] = {
      {Rotation::AlignToCameraDir, 0, Vec3::Right, 6},
      {Rotation::AlignToCameraDir, 87, Vec3::Right, 90},
      {Rotation::AlignToCameraDir, 170, Quat::FromEuler(0, -170, 0) * Vec3::Forward, 176},
      {Rotation::AlignToCameraDir, 0, Vec3::Right * 0.99f, 0},
      {Rotation::AlignToInput, 10, {}, 4},
      {Rotation::RotateLocal, 30, {}, 30},  // a phase without an end
      {Rotation::AlignToTarget, 0, {}, 0},
  };
  for (const auto& [type, yaw, camera, afterATick] : table) {
    SimulationFixture match;
    match.m_settings.m_DefaultMovementData.m_RotationType = type;
    match.m_settings.m_DefaultMovementData.m_TimeRange = {0, -1};
    match.m_settings.m_DefaultMovementData.m_RotationSpeed = 2 * Pi;
    const auto pawn = match.MakePawn();
    pawn->GetNode().SetRotation(Quat::FromEuler(0, yaw, 0));
    pawn->m_ControlInput.m_CameraForward = camera;
    match.Run(*pawn, 1);
    EXPECT_NEAR(pawn->GetNode().Rotation().ToEuler().y, afterATick, 0.01f) << int(type);
  }
}

TEST(AppliedMovementTest, SnapsToItsTargetAndNeverAwayFromIt) {
  MovementPhaseData attack;
  attack.m_UseSnap = true;
  attack.m_SnapTimeRange = {0, 0.5f};
  attack.m_SnapDistanceAcquired = 5;
  attack.m_SnapDistance = 1;
  const struct { float m_target, m_end; } table[] = {{4, 3}, {0.5f, 0}, {6, 0}};
  for (const auto& [target, end] : table) {
    SimulationFixture match;
    const auto pawn = match.MakePawn();
    PhasePlayer player(attack);
    player.m_target = match.m_world.Create("Target");
    player.m_target->SetPosition({0, 0, target});
    player.Play(*pawn, match, 60);
    ExpectNear(pawn->GetNode().Position(), {0, 0, end}, 0.05f);
  }
}

TEST(AppliedMovementTest, TakesTheServersPoseOnlyInARollback) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  ProtoStateLocalMessageData state;
  PawnPredictionContext prediction;
  state.m_CommonStateData.m_Position = {3, 0, 0};
  state.m_CommonStateData.m_Rotation = {0, 2, 0, 0};
  pawn->LoadProtoState(state, 1, prediction);
  ExpectNear(pawn->GetNode().Position(), {});

  prediction.ReportMovementError(1);
  pawn->LoadProtoState(state, 1, prediction);
  ExpectNear(pawn->GetNode().Position(), {3, 0, 0});
  EXPECT_NEAR(pawn->GetNode().Forward().z, -1, 1e-5f);

  state.m_CommonStateData.m_Position.x = std::numeric_limits<float>::quiet_NaN();
  state.m_IsMovementAllowed = false;
  pawn->LoadProtoState(state, 1, prediction);
  pawn->m_ControlInput.m_RawInput = {0, 1};
  match.Run(*pawn, 10);
  ExpectNear(pawn->GetNode().Position(), {3, 0, 0}, 0.01f);
}

TEST(AppliedMovementTest, AFilteredStickSnapsToANearbyAxis) {
  InputSettings deadZones;
  deadZones.m_UpLSDeadZone = 10;
  deadZones.m_RightLSDeadZone = 20;
  deadZones.m_DownLSDeadZone = 30;
  deadZones.m_LeftLSDeadZone = 5;
  GlobalConfigsAsset configs;
  configs.m_InputSettings = &deadZones;
  // The directions of the stick and of the pawn's movement, in degrees clockwise from straight ahead.
  const std::pair<float, float> table[] = {{9, 0},     {-9, 0},    {11, 11},    {69, 69},   {71, 90},   {109, 90},
                                           {149, 149}, {151, 180}, {-151, 180}, {-96, -96}, {-94, -90}, {-86, -90}};
  const auto towards = [](float degrees) { return Quat::FromEuler(0, degrees, 0) * Vec3::Forward; };
  for (const auto& [stick, direction] : table) {
    SimulationFixture match;
    match.m_tables.m_GlobalConfigs = &configs;
    match.m_settings.m_DefaultMovementData.m_UseUnfilteredInput = false;
    const auto pawn = match.MakePawn();
    pawn->m_ControlInput.m_RawInput = {towards(stick).x, towards(stick).z};
    match.Run(*pawn, 30);
    ExpectNear(pawn->GetNode().Position().Normalized(), towards(direction), 0.005f);
  }
}

TEST(AppliedMovementTest, AnOverlappingSkaterPushesThePawnAway) {
  const struct {
    const char* m_name;
    Vec3 m_position, m_toOther;
    CollisionLayer m_layer;
    int32_t m_delay;  // from the snapshot to the command, in ticks
    bool m_isPushed;
  } cases[] = {
      {"overlapping", {}, {0.3f, 0, 0}, CollisionLayer::Player, 20, true},
      {"not touching", {}, {0.8f, 0, 0}, CollisionLayer::Player, 20, false},
      {"on the head", {}, {0.3f, 2, 0}, CollisionLayer::Player, 20, false},
      {"a ghost", {}, {0.3f, 0, 0}, CollisionLayer::Ghost, 20, false},
      {"long ago", {}, {0.3f, 0, 0}, CollisionLayer::Player, SkaterHistory::MaxDelay + 1, false},
      {"at an edge", {-99.8f, 0, 0}, {0.3f, 0, 0}, CollisionLayer::Player, 20, false},
  };
  for (const auto& each : cases) {
    SimulationFixture match;
    match.m_settings.m_DefaultPhysicData.m_DesiredCollisionLayer = each.m_layer;
    const auto pawn = match.MakePawn();
    pawn->GetNode().SetPosition(each.m_position);
    match.m_time.m_tick = 100;
    match.Run(*pawn, 2);
    const int32_t seenTick = match.m_time.m_tick - each.m_delay;
    match.m_skaterHistory.Add(seenTick, {7, each.m_position + each.m_toOther});
    pawn->m_ControlInput.m_AckknowledgedServerTick = seenTick;
    match.Run(*pawn, 1);
    EXPECT_EQ(pawn->GetNode().Position().x < each.m_position.x - 0.01f, each.m_isPushed) << each.m_name;
  }
}

}  // namespace
