#pragma once
#include "engine/math/Vec3.h"

#include <cstdint>
#include <limits>

namespace Zanter {
using namespace Engine;

/// A bot's request to move to a destination, and its current status.
class AINavigationQuery {
public:
  enum class Status : int32_t { Invalid, PathPending, Failed, Executing, Complete };
  enum class Speed : int32_t { Unset, Walk, Run, Sprint };

  static constexpr int32_t InvalidID = -1;
  static constexpr float Infinity = std::numeric_limits<float>::infinity();
  static constexpr Vec3 InvalidPos{Infinity, Infinity, Infinity};

  void Initialize(int32_t id, Vec3 destination, Speed speed, float reachDistance, float gameTime) {
    m_RequestID = id;
    m_Destination = destination;
    m_AgentSpeed = speed;
    m_ReachDistance = reachDistance;
    m_CreationTime = gameTime;
    m_CurrentStatus = Status::PathPending;
  }
  void OnStarted(Vec3 startPosition, Vec3 navDestination) {
    m_StartPosition = startPosition;
    m_NavDestination = navDestination;
    m_CurrentStatus = Status::Executing;
  }
  void OnFailed() { m_CurrentStatus = Status::Failed; }
  void OnComplete() { m_CurrentStatus = Status::Complete; }
  void Reset() { Copy({}); }
  /// Copies everything except the destination on the navigation mesh, which each query determines itself.
  void Copy(const AINavigationQuery& other) {
    const Vec3 navDestination = m_NavDestination;
    *this = other;
    m_NavDestination = navDestination;
  }

  bool IsValid() const { return m_CurrentStatus != Status::Invalid; }
  Status CurrentStatus() const { return m_CurrentStatus; }
  int32_t RequestID() const { return m_RequestID; }
  Speed AgentSpeed() const { return m_AgentSpeed; }
  float ReachDistance() const { return m_ReachDistance; }
  float CreationTime() const { return m_CreationTime; }
  Vec3 StartPosition() const { return m_StartPosition; }
  Vec3 Destination() const { return m_Destination; }
  Vec3 NavDestination() const { return m_NavDestination; }

private:
  Status m_CurrentStatus = Status::Invalid;
  int32_t m_RequestID = InvalidID;
  Speed m_AgentSpeed = Speed::Unset;
  float m_ReachDistance = -1;  // distance in metres at which the destination counts as reached
  float m_CreationTime = -1;
  Vec3 m_StartPosition = InvalidPos, m_Destination = InvalidPos;
  Vec3 m_NavDestination = InvalidPos;  // the walkable point nearest to the destination
};

}  // namespace Zanter
