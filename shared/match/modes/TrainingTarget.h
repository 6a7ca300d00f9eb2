#pragma once
#include "base/core/ZanterBehaviour.h"

#include <vector>

namespace Zanter {

/// What is aimed at in training. Its parent is what moves.
class BasicTarget : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// A target and the places where it can stand.
struct TrainingTarget {
  Ref<BasicTarget> m_Target;
  std::vector<Ref<Node>> m_TrackPositions;

  int32_t CurrentTrackPosition() const { return m_currentTrackPosition; }
  /// Nothing happens for the present place, and for one that it doesn't have.
  void MoveTo(int32_t trackPosition);

  static void Describe(Schema<TrainingTarget>& schema);

private:
  int32_t m_currentTrackPosition = 0;
};

}  // namespace Zanter
