#include "client/game/bots/tree/MapTasks.h"

#include "base/logging/Logs.h"
#include "client/game/bots/tree/AIBehaviorTree.h"
#include "client/game/startup/boot/Main.h"
#include "engine/world/World.h"
#include "shared/match/arena/GameModeItemManager.h"

namespace Zanter {

namespace {

Ref<Node> NodeThatRuns(const Task& task) {
  const auto* tree = dynamic_cast<BehaviorTree*>(task.Owner());
  return tree ? &tree->GetNode() : nullptr;
}

}  // namespace

void SelectWayPoint::OnStart() {
  const auto points =
      Main::Instance->GameModeItemManager().GetAllRegisteredItemsOfType<WayPoint>(GameModeItemType::Waypoint);
  if (!m_SelectedWayPoint.m_Name.empty() && !m_SelectedWayPointPosition.m_Name.empty() && !points.empty()) {
    Node& point = points[size_t(Main::Instance->GetWorld().GetRandom().Int(0, int(points.size())))]->GetNode();
    m_SelectedWayPoint.In(*this) = &point;
    m_SelectedWayPointPosition.In(*this) = point.Position();
  }
  if (!m_Owner.m_Name.empty()) m_Owner.In(*this) = NodeThatRuns(*this);
}

TaskStatus SelectWayPoint::OnUpdate() {
  return m_SelectedWayPoint.In(*this) ? TaskStatus::Success : TaskStatus::Failure;
}

TaskStatus GetMapIngredientTask::OnUpdate() {
  const Ref<Node> runner = NodeThatRuns(*this);
  const std::string tree = runner ? runner->Name() : "";
  const std::string& identifier = m_Identifier.In(*this);
  if (m_Output.m_Name.empty()) {
    Logs::LogError(Logs::Cat::AI, "No output variable provided for [GetMapIngredientTask] in behavior tree [{0}]",
                   tree);
  } else if (identifier.empty()) {
    Logs::LogError(Logs::Cat::AI, "Invalid identifier provided for [GetMapIngredientTask] in behavior tree [{0}]",
                   tree);
  } else if (const auto item =
                 Main::Instance->GameModeItemManager().GetIdentifiedItem<Component>(m_ItemType, identifier)) {
    m_Output.In(*this) = &item->GetNode();
    return TaskStatus::Success;
  } else {
    Logs::LogError(Logs::Cat::AI,
                   "Could not find map ingredient [{0}] for task [GetMapIngredientTask] in behavior tree [{1}]",
                   identifier, tree);
  }
  return TaskStatus::Failure;
}

TaskStatus CompareDirectionCondition::OnUpdate() {
  return Angle(m_Direction.In(*this), m_CompareTo.In(*this)) <= m_ToleranceAngle ? TaskStatus::Success
                                                                                 : TaskStatus::Failure;
}

void CompareDirectionCondition::OnReset() { RestoreDefaults(*this); }

void SelectWayPoint::Describe(Schema<SelectWayPoint>& schema) {
  using T = SelectWayPoint;
  schema.Fields<&T::m_SelectedWayPoint, &T::m_SelectedWayPointPosition, &T::m_Owner>();
}

void GetMapIngredientTask::Describe(Schema<GetMapIngredientTask>& schema) {
  using T = GetMapIngredientTask;
  schema.Fields<&T::m_ItemType, &T::m_Identifier, &T::m_Output>();
}

void CompareDirectionCondition::Describe(Schema<CompareDirectionCondition>& schema) {
  using T = CompareDirectionCondition;
  schema.Fields<&T::m_Direction, &T::m_CompareTo, &T::m_ToleranceAngle>();
}

}  // namespace Zanter
