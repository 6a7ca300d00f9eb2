#include "shared/bots/patrol/AIPatrolMapData.h"

#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Zanter {

void AIPatrolIndex::Describe(Schema<AIPatrolIndex>& schema) {
  schema.Fields<&AIPatrolIndex::m_Index, &AIPatrolIndex::m_Phase, &AIPatrolIndex::m_Position>();
}

void AIPatrolIndex::Set(int32_t index, PatrolPhase phase, Vec3 position) {
  m_Index = index;
  m_Phase = phase;
  m_Position = position;
}

bool AIPatrolIndex::ValueEquals(const AIPatrolIndex* other) const {
  constexpr float tolerance = 1e-5f;  // metres
  return other && m_Index == other->m_Index && m_Phase == other->m_Phase &&
         Distance(m_Position, other->m_Position) < tolerance;
}

void AIPatrolMapData::Describe(Schema<AIPatrolMapData>& schema) {
  schema.Fields<&AIPatrolMapData::m_WayPoints, &AIPatrolMapData::m_PathType, &AIPatrolMapData::m_IsLoop>();
}

std::string AIPatrolMapData::Name() const { return GetNode().Name(); }

bool AIPatrolMapData::Choose(int32_t index, PatrolPhase phase, AIPatrolIndex& result) const {
  const bool exists = index >= 0 && index <= Last();
  exists ? result.Set(index, phase, m_WayPoints[size_t(index)]->GetNode().Position()) : result.Reset();
  return exists;
}

void AIPatrolMapData::GetClosest(Vec3 position, AIPatrolIndex& result) const {
  const auto closest = std::ranges::min_element(m_WayPoints, {}, [&](const Ref<WayPoint>& point) {
    return (point->GetNode().Position() - position).SquaredLength();
  });
  const auto index = int32_t(closest - m_WayPoints.begin());
  const bool isBackward = m_PathType == PatrolPathType::Reverse ||
                          (m_PathType == PatrolPathType::BackAndForth && Last() + 1 - index < index);
  Choose(index, isBackward ? PatrolPhase::Backward : PatrolPhase::Forward, result);
}

void AIPatrolMapData::GetStart(AIPatrolIndex& result) const {
  m_PathType == PatrolPathType::Reverse ? Choose(Last(), PatrolPhase::Backward, result)
                                        : Choose(0, PatrolPhase::Forward, result);
}

void AIPatrolMapData::GetCycleDestination(const AIPatrolIndex& start, AIPatrolIndex& result) const {
  if (m_WayPoints.empty()) return result.Reset();
  if (m_IsLoop || m_PathType == PatrolPathType::BackAndForth) return result.Copy(start);
  m_PathType == PatrolPathType::Reverse ? Choose(0, PatrolPhase::Backward, result)
                                        : Choose(Last(), PatrolPhase::Forward, result);
}

void AIPatrolMapData::GetNext(const AIPatrolIndex& current, AIPatrolIndex& result) const {
  if (m_WayPoints.size() == 1) return result.Copy(current);
  if (!m_WayPoints.empty() && Step(current, result)) return;
  Logs::LogError(Logs::Cat::AI,
                 "Something went wrong when processing a patrol path, please contact a programmer to fix it");
  result.Reset();
}

bool AIPatrolMapData::Step(const AIPatrolIndex& current, AIPatrolIndex& result) const {
  const int32_t index = current.Index();
  const auto stay = [&] { return result.Copy(current), true; };
  const auto goTo = [&](int32_t next) { return Choose(next, PatrolPhase::Forward, result); };
  switch (m_PathType) {
    case PatrolPathType::Forward:
      if (m_IsLoop) return goTo((index + 1) % (Last() + 1));
      return index == Last() ? stay() : goTo(index + 1);
    case PatrolPathType::Reverse:
      if (index == 0) return m_IsLoop ? goTo(Last()) : stay();
      return goTo(index - 1);
    case PatrolPathType::BackAndForth: {
      const bool isBackward = index == Last() || (index != 0 && current.Phase() == PatrolPhase::Backward);
      return isBackward ? Choose(index - 1, PatrolPhase::Backward, result) : goTo(index + 1);
    }
  }
  return false;
}

}  // namespace Zanter
