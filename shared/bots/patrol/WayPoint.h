#pragma once
#include "shared/match/arena/BaseMapIngredient.h"

#include <vector>

namespace Zanter {

/// A place in the arena that bots and scripts know.
class WayPoint : public BaseMapIngredient {
public:
  float m_WayPointRadius = 1;  // metres: so near counts as there

  GameModeItemType TargetType() const override { return GameModeItemType::Waypoint; }

  static void Describe(Schema<WayPoint>& schema);
};

/// What tasks of behaviour trees need to know of one scene.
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
