#pragma once
#include "client/netcode/ticks/ControlInputClass.h"
#include "engine/object/Node.h"
#include "engine/render/Line.h"

namespace Zanter {

/// The line that shows where a throw of the ball goes. It computes no arc: the line only starts at the hand and points
/// where the player looks.
class ArcThrow {
public:
  /// The command is that of the thrower, and outlives this.
  ArcThrow(const ControlInputClass& command, Ref<Line> line) : m_command(command), m_lineRenderer(line) {}

  void DrawTrajectory(Vec3 /*velocity*/, Vec3 start, Colour /*colour*/) const { CalculateArcArray(start); }
  void HideTrajectory() const { m_lineRenderer->SetEnabled(false); }

private:
  void CalculateArcArray(Vec3 start) const {
    std::vector<Vec3> points = m_lineRenderer->Points();
    (points.empty() ? points.emplace_back() : points.front()) = start;
    m_lineRenderer->SetPoints(std::move(points));
    m_lineRenderer->GetNode().SetRotation(Quat::LookRotation(m_command.m_CameraForward, m_command.m_CameraUp));
    m_lineRenderer->SetEnabled(true);
  }

  const ControlInputClass& m_command;
  Ref<Line> m_lineRenderer;
};

}  // namespace Zanter
