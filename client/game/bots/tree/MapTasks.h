#pragma once
#include "engine/behaviour/Shared.h"
#include "engine/math/Vec3.h"
#include "shared/match/data/GameModeItemType.h"

namespace Zanter {

using namespace Engine;

// Tasks that don't need a bot. They only write to output variables that have a name.

/// Selects a random way point of the arena.
class SelectWayPoint : public ActionTask {
public:
  Shared<Ref<Node>> m_SelectedWayPoint;
  Shared<Vec3> m_SelectedWayPointPosition;
  Shared<Ref<Node>> m_Owner;  // is set to the node that runs the tree

  static void Describe(Schema<SelectWayPoint>& schema);

private:
  void OnStart() override;
  TaskStatus OnUpdate() override;
};

/// Finds an object of the arena by its identifier.
class GetMapIngredientTask : public ActionTask {
public:
  GameModeItemType m_ItemType = GameModeItemType::ControlZone;
  Shared<std::string> m_Identifier;
  Shared<Ref<Node>> m_Output;

  static void Describe(Schema<GetMapIngredientTask>& schema);

private:
  TaskStatus OnUpdate() override;
};

class CompareDirectionCondition : public ConditionalTask {
public:
  Shared<Vec3> m_Direction, m_CompareTo;
  float m_ToleranceAngle = 0;  // degrees

  static void Describe(Schema<CompareDirectionCondition>& schema);

private:
  TaskStatus OnUpdate() override;
  void OnReset() override;
};

}  // namespace Zanter
