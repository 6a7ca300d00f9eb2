#include "engine/navigation/NavigationMesh.h"
#include "engine/physics/Mover.h"
#include "shared/bots/navigation/AINavigationQuery.h"
#include "shared/bots/navigation/NavMeshAgentWrapper.h"
#include "shared/bots/navigation/NavigationEstimationMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

const std::string Line = R"({
  "Nodes": ["{\"x\":0,\"y\":0,\"z\":0}", "{\"x\":10,\"y\":0,\"z\":0}", "{\"x\":20,\"y\":0,\"z\":0}"],
  "DistanceEstimationMap": [[12, 25], [11]]
})";

TEST(NavigationEstimationMapTest, UsesTheNodesNearestToBothEnds) {
  const auto map = NavigationEstimationMap::FromJson(Line);
  const struct {
    float m_start, m_end, m_between, m_withEnds;
  } table[] = {{1, 19, 25, 27}, {19, 1, 25, 27}, {12, 19, 11, 14}, {1, 2, 1, 1}};
  for (const auto& [start, end, between, withEnds] : table) {
    EXPECT_FLOAT_EQ(map->GetEvaluationDistance({start, 0, 0}, {end, 0, 0}, false), between);
    EXPECT_FLOAT_EQ(map->GetEvaluationDistance({start, 0, 0}, {end, 0, 0}, true), withEnds);
  }
  EXPECT_FLOAT_EQ(NavigationEstimationMap().GetEvaluationDistance({}, {0, 3, 4}, true), 5);
  EXPECT_GT(map->GetEvaluationDistance({}, AINavigationQuery::InvalidPos, false), 1e30f);
}

TEST(NavigationEstimationMapTest, BakesAndStoresTheDistances) {
  CollisionWorld world;
  world.Add({.m_shape = Shape::OfBox({40, 1, 40}), .m_position = {0, -0.5f, 0}});
  world.Add({.m_shape = Shape::OfBox({30, 4, 1}), .m_position = {-5, 1, 0}});
  const NavigationMesh mesh(world, {{-25, -2, -25}, {25, 8, 25}}, CharacterCapsule());
  const Vec3 south{0, 0, -5}, north{0, 0, 5};
  const NavigationEstimationMap measured({south, north, {0, 0, 500}}, mesh);
  EXPECT_GT(measured.GetEvaluationDistance(south, north, false), 22);
  EXPECT_GT(measured.GetEvaluationDistance(south, {0, 0, 500}, false), 1e30f);

  const auto stored = NavigationEstimationMap::FromJson(measured.ToJson());
  ASSERT_TRUE(stored);
  EXPECT_FLOAT_EQ(stored->GetEvaluationDistance(south, north, true),
                  measured.GetEvaluationDistance(south, north, true));
}

TEST(NavigationEstimationMapTest, RejectsAnIncompleteTable) {
  std::string broken = Line;
  broken.replace(broken.find("25"), 2, "");
  EXPECT_FALSE(NavigationEstimationMap::FromJson(broken));
}

TEST(NavMeshAgentWrapperTest, MeasuresTheVelocityOfItsPawn) {
  NavMeshAgentWrapper agent;
  agent.SnapToPosition({5, 0, 0});
  EXPECT_EQ(agent.Velocity(), NavMeshAgentWrapper::SmallNonZeroVector);
  agent.UpdatePosition({5, 0, 2}, 0.5f);
  EXPECT_EQ(agent.Velocity(), (Vec3{0, 0, 4}));
  agent.UpdatePosition({5, 0, 2}, 0);
  EXPECT_EQ(agent.Velocity(), (Vec3{0, 0, 4}));
  agent.SetForceStop(true);
  EXPECT_EQ(agent.NavAgent().m_velocity, NavMeshAgentWrapper::SmallNonZeroVector);
}

TEST(AINavigationQueryTest, PassesThroughAllStates) {
  using Status = AINavigationQuery::Status;
  AINavigationQuery query;
  EXPECT_FALSE(query.IsValid());
  query.Initialize(7, {1, 2, 3}, AINavigationQuery::Speed::Run, 0.5f, 90);
  EXPECT_EQ(query.CurrentStatus(), Status::PathPending);
  query.OnStarted({}, {1, 0, 3});
  EXPECT_EQ(query.CurrentStatus(), Status::Executing);
  query.OnComplete();
  EXPECT_TRUE(query.IsValid());
  query.Reset();
  EXPECT_FALSE(query.IsValid());
  EXPECT_EQ(query.RequestID(), -1);
  EXPECT_EQ(query.CreationTime(), -1);
  EXPECT_EQ(query.NavDestination(), (Vec3{1, 0, 3}));
}

}  // namespace
