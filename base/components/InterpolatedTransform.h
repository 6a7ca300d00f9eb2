#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

namespace Zanter {

/// Shows what fixed steps move, such as a body, evenly at every frame rate: between its last two places.
class InterpolatedTransform : public Engine::Component {
public:
  static constexpr int Order = -100;  // before whatever moves the node in a step

  /// After a jump, which isn't to be smoothed.
  void ForgetPreviousTransforms();

private:
  void WhenEnabled() override { ForgetPreviousTransforms(); }
  void EachStep() override;
  void EachFrame() override;

  Engine::Pose m_older, m_newest;  // within the parent, after the last two steps
  bool m_hasStepped = false;       // in this frame
};

}  // namespace Zanter
