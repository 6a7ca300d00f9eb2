#include "shared/match/spawning/SpawnPoint.h"

#include "engine/object/Node.h"
#include "engine/type/Json.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Zanter;
using namespace Zanter::SpawningUtilities;

namespace {

struct SpawnPointTest : testing::Test {
  Ref<SpawnPoint> Make(Vec3 position, std::string_view fields = "{}") {
    const Ref<SpawnPoint> point = m_world.Create("Point", {.m_pose = Pose{position}})->Add<SpawnPoint>();
    EXPECT_EQ(ReadJson(fields, *point), "");
    return point;
  }
  SteppedClock m_clock;
  World m_world{m_clock};
};

TEST_F(SpawnPointTest, SelectsTheBestPoint) {
  const SpawnPointList points = {Make({1, 0, 0}, R"({"Priority": 3})"), Make({5, 0, 0}, R"({"Priority": 5})"),
                                 Make({-1, 0, 0}, R"({"Priority": 5})")};
  EXPECT_EQ(GetBestSpawnPoint({}, SelectionType::HighestPriority, points), points[2]);
  EXPECT_EQ(GetBestSpawnPoint(Vec3::Zero, SelectionType::Closest, points), points[2]);
  EXPECT_EQ(GetBestSpawnPoint(Vec3::Zero, SelectionType::Furthest, points), points[1]);
  EXPECT_FALSE(GetBestSpawnPoint({}, SelectionType::Closest, points));
  EXPECT_TRUE(GetBestSpawnPoint({}, SelectionType::Random, points));
  EXPECT_FALSE(GetBestSpawnPoint({}, SelectionType::Random, {}));
}

TEST_F(SpawnPointTest, FiltersPointsByTeamAndType) {
  const struct {
    const char* m_fields;
    bool m_spawns, m_respawns;
  } cases[] = {{"{}", true, true},
               {R"({"SpawnPointType": "SpawnOnly"})", true, false},
               {R"({"SpawnPointType": "RespawnOnly"})", false, true},
               {R"({"EnableSpawnPoint": false})", false, false},
               {R"({"AllowedPawnFilter": "NPC"})", false, false},
               {R"({"TeamFilter": "SpecificTeam", "TeamID": 1})", true, true},
               {R"({"TeamFilter": "SpecificTeam", "TeamID": 2})", false, false}};
  for (const auto& test : cases) {
    const Ref<SpawnPoint> point = Make({}, test.m_fields);
    EXPECT_EQ(point->CanSpawnPlayer(1, TypeFilter::InitialSpawn), test.m_spawns) << test.m_fields;
    EXPECT_EQ(point->CanSpawnPlayer(1, TypeFilter::Respawn), test.m_respawns) << test.m_fields;
  }
}

TEST_F(SpawnPointTest, SpreadsTheMembersOfATeam) {
  const Ref<SpawnPoint> point = Make({0, 0, 10});
  const float expected[] = {10, 9, 11, 8, 12};
  for (int i = 0; i < 5; ++i) EXPECT_EQ(point->GetPositionAroundSpawnPoint(i).z, expected[i]);
}

}  // namespace
