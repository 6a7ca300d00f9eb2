#pragma once
#include "engine/math/Pose.h"
#include "engine/object/Component.h"

#include <optional>
#include <vector>

namespace Engine {

/// A path of cubic Bézier curves through points, which are relative to its node. Each point also has a rotation.
///
///     { "type": "Spline",
///       "points": [ { "position": [0, 4, 6], "rotation": [25, 180, 0] }, { "position": [0, 2, 0] } ] }
class Spline : public Component {
public:
  struct Point {
    Vec3 m_position;
    Quat m_rotation;
    /// Offset from the point to the following control point. The preceding control point is mirrored. Nullopt: computed
    /// from the neighbouring points.
    std::optional<Vec3> m_handle;
    static void Describe(Schema<Point>&);
  };

  void SetPoints(std::vector<Point> points, bool loops = false);
  /// Returns the pose in world space at a fraction of the path's length. An even change of the fraction results in an
  /// even speed. Values outside the range from 0 to 1 are clamped, or wrap around if the path is a loop. Without
  /// points, returns the node's pose.
  Pose At(float ratio) const;

  static void Describe(Schema<Spline>&);

private:
  static constexpr size_t SamplesPerSegment = 16;

  void WhenWoken() override { Measure(); }
  void Measure();
  const Point& PointAt(ptrdiff_t index) const;
  Vec3 Handle(ptrdiff_t index) const;
  /// The integer part of `parameter` is the index of the curve.
  Pose Evaluate(float parameter) const;

  std::vector<Point> m_points;
  bool m_loops = false;
  std::vector<float> m_lengths;  // distance along the path from the first point to each sample
};

}  // namespace Engine
