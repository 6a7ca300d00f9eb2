#pragma once
#include "client/game/match/legacy/PlayerBHV.h"
#include "engine/object/Node.h"
#include "engine/render/Line.h"

namespace Zanter {

/// The line that shows where a throw of the ball goes. It computes no arc: the line only starts at the hand and points
/// where the player looks.
class ArcThrow {
public:
  /// The blackboard is the thrower's, and outlives this.
  ArcThrow(const PlayerBlackboard& thrower, Ref<Line> line) : m_playerBB(thrower), m_lineRenderer(line) {}

  void DrawTrajectory(Vec3 /*velocity*/, Vec3 start, Colour /*colour*/) const { CalculateArcArray(start); }
  void HideTrajectory() const { m_lineRenderer->SetEnabled(false); }

private:
  void CalculateArcArray(Vec3 start) const {
    std::vector<Vec3> points = m_lineRenderer->Points();
    (points.empty() ? points.emplace_back() : points.front()) = start;
    m_lineRenderer->SetPoints(std::move(points));
    const ControlInputClass& command = *m_playerBB.m_ControlInput;
    m_lineRenderer->GetNode().SetRotation(Quat::LookRotation(command.m_CameraForward, command.m_CameraUp));
    m_lineRenderer->SetEnabled(true);
  }

  const PlayerBlackboard& m_playerBB;
  Ref<Line> m_lineRenderer;
};

}  // namespace Zanter
