#include "shared/bots/patrol/AIPatrolMapData.h"

#include "engine/object/Node.h"
#include "tests/common/LogCapture.h"

#include <gtest/gtest.h>

namespace Zanter {
namespace {

/// A path as on a server, where it isn't woken. Its points are one metre apart on the x axis.
struct PatrolPath {
  PatrolPath(int count, PatrolPathType type, bool isLoop) {
    m_map->m_PathType = type;
    m_map->m_IsLoop = isLoop;
    for (int i = 0; i < count; ++i) {
      const Ref<Node> point = m_root.AddChild("point");
      point->SetPosition({float(i), 0, 0});
      m_map->m_WayPoints.push_back(point->Add<WayPoint>());
    }
  }

  Node m_root{"path"};
  Ref<AIPatrolMapData> m_map = m_root.Add<AIPatrolMapData>();
};

std::string ToText(const AIPatrolIndex& at) {
  if (at.IsValid()) { EXPECT_EQ(at.Position().x, float(at.Index())); }
  return std::to_string(at.Index()) + (at.Phase() == PatrolPhase::Forward ? "f" : "b");
}

TEST(Patrol, FollowsThePathByItsType) {
  using enum PatrolPathType;
  const struct {
    int m_count;
    PatrolPathType m_type;
    bool m_isLoop;
    std::string m_steps, m_cycleEnd;
  } cases[] = {
      {4, Forward, true, "0f1f2f3f0f1f", "0f"},       {4, Forward, false, "0f1f2f3f3f3f", "3f"},
      {4, Reverse, true, "3b2f1f0f3f2f", "3b"},       {4, Reverse, false, "3b2f1f0f0f0f", "0b"},
      {3, BackAndForth, false, "0f1f2f1b0b1f", "0f"}, {1, BackAndForth, true, "0f0f0f0f0f0f", "0f"},
  };
  for (const auto& each : cases) {
    const PatrolPath path(each.m_count, each.m_type, each.m_isLoop);
    AIPatrolIndex at, end;
    path.m_map->GetStart(at);
    path.m_map->GetCycleDestination(at, end);
    std::string steps;
    for (int i = 0; i < 6; ++i, path.m_map->GetNext(at, at)) steps += ToText(at);
    EXPECT_EQ(steps, each.m_steps);
    EXPECT_EQ(ToText(end), each.m_cycleEnd) << each.m_steps;
  }
}

TEST(Patrol, StartsBackwardsInTheSecondHalf) {
  const PatrolPath path(10, PatrolPathType::BackAndForth, false);
  AIPatrolIndex at;
  path.m_map->GetClosest({5.5f, 0, 1}, at);
  EXPECT_EQ(ToText(at), "5f");
  path.m_map->GetClosest({5.6f, 0, 1}, at);
  EXPECT_EQ(ToText(at), "6b");
}

TEST(Patrol, AnEmptyPathHasNoPoints) {
  const PatrolPath path(0, PatrolPathType::Forward, true);
  const LogCapture log;
  AIPatrolIndex somewhere, results[4];
  somewhere.Set(0, PatrolPhase::Forward, {});
  std::ranges::fill(results, somewhere);
  path.m_map->GetClosest({}, results[0]);
  path.m_map->GetStart(results[1]);
  path.m_map->GetCycleDestination(somewhere, results[2]);
  path.m_map->GetNext(somewhere, results[3]);
  EXPECT_TRUE(std::ranges::none_of(results, &AIPatrolIndex::IsValid));
}

}  // namespace
}  // namespace Zanter
