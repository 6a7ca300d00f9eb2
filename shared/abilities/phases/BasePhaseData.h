#pragma once
#include "engine/math/Vec2.h"
#include "engine/object/Object.h"

namespace Zanter {
using namespace Engine;

/// Base of all phases. A phase is a piece of data that applies during a part of an ability. Its times are in seconds
/// since the ability entered the PhaseDataContainer that lists the phase.
struct BasePhaseData {
  bool m_FullDuration = true;  // the phase lasts as long as its container
  Vec2 m_TimeRange;            // otherwise, its start and end in seconds; an end of -1 means no end

  // Duration, GetRemainingTime and GetRatio use the time range, even if m_FullDuration is true.
  float Duration() const { return m_TimeRange.y - m_TimeRange.x; }
  bool IsInTimeRange(float time) const {
    if (m_FullDuration) return true;
    if (NearlyEqual(m_TimeRange.y, -1)) return m_TimeRange.x < time;
    return m_TimeRange.x <= time && time < m_TimeRange.y;
  }
  float GetRemainingTime(float time) const { return Duration() - (time - m_TimeRange.x); }
  /// The part of the phase that has passed, from 0 to 1.
  float GetRatio(float time) const {
    return NearlyEqual(Duration(), 0) ? 0 : Clamp01((time - m_TimeRange.x) / Duration());
  }
  static void Describe(Schema<BasePhaseData>& schema);
};

}  // namespace Zanter
