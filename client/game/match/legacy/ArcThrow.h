#pragma once
#include "client/game/match/legacy/PlayerBHV.h"
#include "engine/object/Node.h"
#include "engine/render/Line.h"

namespace Zanter {

/// The line that shows the direction of a throw of the ball. It doesn't compute the ball's path: the line starts at the
/// hand and points in the direction of the player's view.
class ArcThrow {
public:
  /// `thrower` must outlive this object.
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
