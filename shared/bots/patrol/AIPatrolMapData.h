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
constexpr bool IsFlags(AIObjectiveType) { return true; }

/// Something that a bot can be sent to do.
class IAIObjectiveBase {
public:
  virtual AIObjectiveType ObjectiveType() const = 0;
  virtual std::string Name() const = 0;

protected:
  ~IAIObjectiveBase() = default;
};

/// A part of an arena that bots only read. It takes no part in the update loop.
class AIMapData : public ZanterBehaviour, public IAIObjectiveBase {
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
};

/// Where a bot is on a patrol path.
class AIPatrolIndex {
public:
  static constexpr int32_t InvalidIndex = -1;

  int32_t Index() const { return m_Index; }
  PatrolPhase Phase() const { return m_Phase; }
  /// Of that way point.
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

/// A path of way points. Each question fills `result`, which may be the record that it is asked about, and leaves it
/// invalid on a path without points.
class AIPatrolMapData : public AIMapData {
public:
  std::vector<Ref<WayPoint>> m_WayPoints;
  PatrolPathType m_PathType = PatrolPathType::Forward;
  bool m_IsLoop = true;

  AIObjectiveType ObjectiveType() const override { return AIObjectiveType::Patrol; }
  std::string Name() const override;

  void GetClosest(Vec3 position, AIPatrolIndex& result) const;
  void GetStart(AIPatrolIndex& result) const;
  /// Where one round ends that began at `start`.
  void GetCycleDestination(const AIPatrolIndex& start, AIPatrolIndex& result) const;
  /// At the end of a one-way path that is the end again.
  void GetNext(const AIPatrolIndex& current, AIPatrolIndex& result) const;

  static void Describe(Schema<AIPatrolMapData>& schema);

private:
  int32_t Last() const { return int32_t(m_WayPoints.size()) - 1; }
  /// False, and an invalid result, when the path has no such point.
  bool Choose(int32_t index, PatrolPhase phase, AIPatrolIndex& result) const;
  bool Step(const AIPatrolIndex& current, AIPatrolIndex& result) const;
};

}  // namespace Zanter
