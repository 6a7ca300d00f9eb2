#include "shared/pawn/movement/LerpedMovementSystemHandler.h"
#include "shared/pawn/movement/NaiveReplicaMovementSystemHandler.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Zanter;

namespace {

ProtoStateRemoteMessageData StateAt(float x, float health = 100) {
  ProtoStateRemoteMessageData state;
  state.m_CommonStateData.m_Position = {x, 0, 0};
  state.m_CommonStateData.m_GameplayAttributes[0] = {health, 0, 100};
  return state;
}

TEST(ReplicaMovementTest, InterpolatesBetweenReceivedStates) {
  SimulationFixture match;
  GameTime shown(60);
  const auto pawn = match.MakePawn(std::make_unique<LerpedMovementSystemHandler>(shown));
  const auto positionAt = [&](int tick, float fraction) {
    shown.SetTime(tick, fraction * shown.TickInterval());
    pawn->OnUpdateInterface(0);
    return pawn->GetNode().Position().x;
  };
  pawn->GetNode().SetPosition({9, 0, 0});
  EXPECT_FLOAT_EQ(positionAt(100, 0), 9);  // the pawn stays where it was spawned

  pawn->LoadProtoState(StateAt(1), 100);
  pawn->LoadProtoState(StateAt(5), 102);
  pawn->LoadProtoState(StateAt(77), 102);  // a second state for the same tick is ignored
  pawn->LoadProtoState(StateAt(std::numeric_limits<float>::infinity()), 104);
  EXPECT_NEAR(positionAt(101, 0.5f), 4, 1e-4f);
  EXPECT_NEAR(positionAt(100, 0), 1, 1e-4f);
  EXPECT_NEAR(positionAt(103, 0.5f), 5, 1e-4f);  // the movement isn't extrapolated
  EXPECT_NEAR(positionAt(50, 0), 5, 1e-4f);
}

TEST(ReplicaMovementTest, DoesntInterpolateARespawn) {
  SimulationFixture match;
  GameTime shown(60);
  const auto pawn = match.MakePawn(std::make_unique<LerpedMovementSystemHandler>(shown));
  pawn->LoadProtoState(StateAt(1), 100);
  pawn->LoadProtoState(StateAt(2, 0), 102);
  shown.SetTime(101, 0);
  pawn->OnUpdateInterface(0);
  EXPECT_NEAR(pawn->GetNode().Position().x, 1.5f, 1e-4f);
  EXPECT_TRUE(pawn->IsDead());
  pawn->LoadProtoState(StateAt(30), 104);
  EXPECT_FLOAT_EQ(pawn->GetNode().Position().x, 30);
  pawn->OnUpdateInterface(0);
  EXPECT_FLOAT_EQ(pawn->GetNode().Position().x, 30);
}

TEST(ReplicaMovementTest, WithoutInterpolationPawnsMoveToTheReceivedPosition) {
  SimulationFixture match;
  const auto pawn = match.MakePawn(std::make_unique<NaiveReplicaMovementSystemHandler>());
  pawn->LoadProtoState(StateAt(4), 100);
  EXPECT_FLOAT_EQ(pawn->GetNode().Position().x, 4);
  EXPECT_FLOAT_EQ(pawn->MovementSystemHandler().GetCurrentPosition().x, 4);
}

}  // namespace
