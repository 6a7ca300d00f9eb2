#pragma once
#include "base/core/ZanterBehaviour.h"

#include <vector>

namespace Zanter {

/// A target for aiming practice. MoveTo moves its parent node.
class BasicTarget : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// A target and the positions that it can move to.
struct TrainingTarget {
  Ref<BasicTarget> m_Target;
  std::vector<Ref<Node>> m_TrackPositions;

  int32_t CurrentTrackPosition() const { return m_currentTrackPosition; }
  /// Does nothing if the target is already there, or if the index is out of range.
  void MoveTo(int32_t trackPosition);

  static void Describe(Schema<TrainingTarget>& schema);

private:
  int32_t m_currentTrackPosition = 0;
};

}  // namespace Zanter
