#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {

/// A path of cubic Bézier segments through points in its node's space, with a rotation at each point.
///
///     { "type": "Spline", "points": [ { "position": [0, 4, 6], "rotation": [25, 180, 0] }, { "position": [0, 2, 0] } ]
///     }
class Spline : public Component {
public:
  struct Point {
    Vec3 m_position;
    Quat m_rotation;
    /// From the point to the control point after it, mirrored for the one before. Without it the neighbours decide.
    std::optional<Vec3> m_handle;
    static void Describe(Schema<Point>&);
  };

  void SetPoints(std::vector<Point> points, bool loops = false);
  /// In the world, at a ratio of the length, so that an even ratio is an even speed. A ratio outside of 0 to 1 gives
  /// the nearer end, or wraps around a loop. Without points it is the node's pose.
  Pose At(float ratio) const;

  static void Describe(Schema<Spline>&);

private:
  static constexpr size_t SamplesPerSegment = 16;

  void WhenWoken() override { Measure(); }
  void Measure();
  const Point& PointAt(ptrdiff_t index) const;
  Vec3 Handle(ptrdiff_t index) const;
  /// `parameter` counts segments.
  Pose Evaluate(float parameter) const;

  std::vector<Point> m_points;
  bool m_loops = false;
  std::vector<float> m_lengths;  // from the first point to each sample
};

}  // namespace Engine
