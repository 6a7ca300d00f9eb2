#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <vector>

namespace Zanter {

/// A position in the arena that bots and scripts can refer to.
class WayPoint : public BaseMapIngredient {
public:
  float m_WayPointRadius = 1;  // distance in metres at which the point counts as reached

  GameModeItemType TargetType() const override { return GameModeItemType::Waypoint; }

  static void Describe(Schema<WayPoint>& schema);
};

/// Scene-specific data for tasks of behaviour trees.
class BaseTaskData : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

class PatrolTaskData : public BaseTaskData {
public:
  const std::vector<Ref<WayPoint>>& WayPoints() const { return m_WayPoints; }

  static void Describe(Schema<PatrolTaskData>& schema);

private:
  std::vector<Ref<WayPoint>> m_WayPoints;
};

}  // namespace Zanter
