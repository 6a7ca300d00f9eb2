#pragma once
#include "engine/math/Vec3.h"
#include "shared/bots/patrol/WayPoint.h"

namespace Zanter {

enum class PatrolPathType : int32_t { Forward, Reverse, BackAndForth };
enum class PatrolPhase : int32_t { Forward, Backward };

enum class AIObjectiveType : int32_t {
  None = 0,
  AccessPoint = 1,
  Destroy = 2,
  Defend = 4,
  Interact = 8,
  CaptureArea = 16,
  DenyArea = 32,
  Patrol = 64,
};
constexpr bool EnableBitOperators(AIObjectiveType) { return true; }

/// An objective that a bot can be assigned to.
class IAIObjectiveBase {
public:
  virtual AIObjectiveType ObjectiveType() const = 0;
  virtual std::string Name() const = 0;

protected:
  ~IAIObjectiveBase() = default;
};

/// A part of an arena that contains only data for bots, and isn't updated.
class AIMapData : public ZanterBehaviour, public IAIObjectiveBase {
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
};

/// Position of a bot on a patrol path.
class AIPatrolIndex {
public:
  static constexpr int32_t InvalidIndex = -1;

  int32_t Index() const { return m_Index; }
  PatrolPhase Phase() const { return m_Phase; }
  /// Position of the current way point.
  Vec3 Position() const { return m_Position; }
  bool IsValid() const { return m_Index != InvalidIndex; }

  void Set(int32_t index, PatrolPhase phase, Vec3 position);
  void Copy(const AIPatrolIndex& other) { *this = other; }
  void Reset() { m_Index = InvalidIndex; }
  bool ValueEquals(const AIPatrolIndex* other) const;

  static void Describe(Schema<AIPatrolIndex>& schema);

private:
  int32_t m_Index = InvalidIndex;
  PatrolPhase m_Phase = PatrolPhase::Forward;
  Vec3 m_Position;
};

/// A path of way points for patrols. The functions write to `result`, which may be the same object as their input, and
/// reset it if the path has no points.
class AIPatrolMapData : public AIMapData {
public:
  std::vector<Ref<WayPoint>> m_WayPoints;
  PatrolPathType m_PathType = PatrolPathType::Forward;
  bool m_IsLoop = true;

  AIObjectiveType ObjectiveType() const override { return AIObjectiveType::Patrol; }
  std::string Name() const override;

  void GetClosest(Vec3 position, AIPatrolIndex& result) const;
  void GetStart(AIPatrolIndex& result) const;
  /// Returns the point where a round that began at `start` ends.
  void GetCycleDestination(const AIPatrolIndex& start, AIPatrolIndex& result) const;
  /// Returns the last point again at the end of a path that isn't a loop.
  void GetNext(const AIPatrolIndex& current, AIPatrolIndex& result) const;

  static void Describe(Schema<AIPatrolMapData>& schema);

private:
  int32_t Last() const { return int32_t(m_WayPoints.size()) - 1; }
  /// Returns false and resets `result` if the index is out of range.
  bool Choose(int32_t index, PatrolPhase phase, AIPatrolIndex& result) const;
  bool Step(const AIPatrolIndex& current, AIPatrolIndex& result) const;
};

}  // namespace Zanter
