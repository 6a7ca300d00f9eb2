#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

namespace Zanter {

/// Smooths the movement of a node that moves in fixed steps, such as a physics body, by showing it between its last two
/// poses.
class InterpolatedTransform : public Engine::Component {
public:
  static constexpr int Order = -100;  // runs before all components that move the node in a step

  /// Call this after the node has jumped to another place, so that the jump isn't smoothed.
  void ForgetPreviousTransforms();

private:
  void WhenEnabled() override { ForgetPreviousTransforms(); }
  void EachStep() override;
  void EachFrame() override;

  Engine::Pose m_older, m_newest;  // local poses after the last two steps
  bool m_hasStepped = false;       // true if a step has run in this frame
};

}  // namespace Zanter
