#pragma once
#include "engine/math/Curve.h"
#include "engine/render/Drawable.h"

#include <span>

namespace Engine {

/// A textured band along a row of points. It always faces the camera.
class Ribbon : public Drawable {
public:
  float m_width = 0.1f;  // in metres
  /// Factor of m_width, depending on the position on the band: 0 is its beginning, 1 its end. Without keys, the width
  /// is constant.
  Curve m_widths;
  std::vector<Colour> m_colours;  // distributed evenly along the band
  float m_tileLength = 0;         // metres after which the texture repeats; 0: stretches it over the whole band

  static void Describe(Schema<Ribbon>&);

protected:
  void DrawAlong(std::span<const Vec3> points, DrawQueue& queue) const;
  Bounds MeasureAlong(std::span<const Vec3> points) const;
};

/// A band through fixed points, which are set in the content file or by code.
class Line : public Ribbon {
public:
  const std::vector<Vec3>& Points() const { return m_points; }
  /// Sets the points, relative to the node, or in world space if m_isInWorld is set.
  void SetPoints(std::vector<Vec3> points);
  bool m_isInWorld = false;

  static void Describe(Schema<Line>&);

private:
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override { DrawAlong(m_worldPoints, queue); }

  std::vector<Vec3> m_points;
  mutable std::vector<Vec3> m_worldPoints;
};

/// A band along the path that its node has moved. It begins at the node, and each point disappears after m_lifetime.
class Trail : public Ribbon {
public:
  static constexpr int Order = 1000;  // runs after everything has moved

  float m_lifetime = 0.5f;
  float m_step = 0.1f;       // in metres, between two points
  bool m_isEmitting = true;  // false: adds no points, so the trail disappears

  void Clear();

  static void Describe(Schema<Trail>&);

private:
  void WhenEnabled() override;
  void EachLateFrame() override;
  Bounds Measure() const override { return MeasureAlong(m_points); }
  /// Draws a smooth curve through the points, as a fast movement leaves only a few.
  void Draw(DrawQueue& queue) const override;

  std::vector<Vec3> m_points;  // newest first
  mutable std::vector<Vec3> m_curve;
  std::vector<double> m_times;
};

}  // namespace Engine
