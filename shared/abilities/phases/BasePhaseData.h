#pragma once
#include "engine/math/Vec2.h"
#include "engine/object/Object.h"

namespace Zanter {
using namespace Engine;

/// A piece of data that holds for a stretch of an ability. Its times are those of the container that it belongs to.
struct BasePhaseData {
  bool m_FullDuration = true;  // as long as the container runs
  Vec2 m_TimeRange;            // else from the first time on and before the second; -1: without end

  float Duration() const { return m_TimeRange.y - m_TimeRange.x; }
  bool IsInTimeRange(float time) const {
    if (m_FullDuration) return true;
    if (Near(m_TimeRange.y, -1)) return m_TimeRange.x < time;
    return m_TimeRange.x <= time && time < m_TimeRange.y;
  }
  float GetRemainingTime(float time) const { return Duration() - (time - m_TimeRange.x); }
  /// How much of the phase has passed, from 0 to 1.
  float GetRatio(float time) const { return Near(Duration(), 0) ? 0 : Clamp01((time - m_TimeRange.x) / Duration()); }
  static void Describe(Schema<BasePhaseData>& schema);
};

}  // namespace Zanter
