#pragma once
#include "engine/canvas/core/Area.h"
#include "engine/geometry/Mesh.h"

#include <span>

namespace DebugMenu::Controls::Utils {

/// A chart's line as a mesh: a strip of some thickness through a ring of values.
class ChartLineStrip {
public:
  explicit ChartLineStrip(size_t maxValueCount) : m_capacity(maxValueCount) {}

  /// The line begins with the value at `start`. `min` lies on the area's side of the greatest y. Nothing happens with
  /// fewer than two values, or with more than it was made for.
  void SetValues(const Engine::Area& area, std::span<const float> values, size_t start, float min, float max,
                 float thickness);

  Engine::Mesh Mesh;

private:
  const size_t m_capacity;
};

}  // namespace DebugMenu::Controls::Utils
