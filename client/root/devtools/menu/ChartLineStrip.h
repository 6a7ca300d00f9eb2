#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/geometry/Mesh.h"

#include <span>

namespace DebugMenu::Controls::Utils {

/// Mesh for the line of a chart: a strip with a given thickness through the values of a ring buffer.
class ChartLineStrip {
public:
  explicit ChartLineStrip(size_t maxValueCount) : m_capacity(maxValueCount) {}

  /// The line begins with the value at index `start`. The value `min` is drawn at the side of `rect` with the greatest
  /// y. Does nothing if there are fewer than two values or more than the capacity.
  void SetValues(const Engine::Rect& rect, std::span<const float> values, size_t start, float min, float max,
                 float thickness);

  Engine::Mesh Mesh;

private:
  const size_t m_capacity;
};

}  // namespace DebugMenu::Controls::Utils
