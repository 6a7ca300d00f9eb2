#pragma once
#include "engine/math/Curve.h"
#include "engine/render/Drawable.h"

#include <span>

namespace Engine {

/// A band through a row of points that always turns its face to the camera.
class Ribbon : public Drawable {
public:
  float m_width = 0.1f;           // metres
  Curve m_widths;                 // times this, from 0 at its beginning to 1 at its end; without keys it is even
  std::vector<Colour> m_colours;  // spread evenly along it
  float m_metres = 0;             // after which its texture repeats; 0: it has one

  static void Describe(Schema<Ribbon>&);

protected:
  void DrawAlong(std::span<const Vec3> points, DrawQueue& queue) const;
  Bounds MeasureAlong(std::span<const Vec3> points) const;
};

/// A ribbon through points that stand in the file or that code sets.
class Line : public Ribbon {
public:
  const std::vector<Vec3>& Points() const { return m_points; }
  /// Around its node, or in the world.
  void SetPoints(std::vector<Vec3> points);
  bool m_isInWorld = false;

  static void Describe(Schema<Line>&);

private:
  Bounds Measure() const override;
  void Draw(DrawQueue& queue) const override { DrawAlong(m_placed, queue); }

  std::vector<Vec3> m_points;
  mutable std::vector<Vec3> m_placed;
};

/// The way that its node has taken. It begins at the node, and each part of it lasts for a while.
class Trail : public Ribbon {
public:
  static constexpr int Order = 1000;  // once everything has moved

  float m_seconds = 0.5f;
  float m_step = 0.1f;      // metres between two points
  bool m_isGrowing = true;  // false: what is there fades away

  void Clear();
  size_t PointCount() const { return m_points.size(); }

  static void Describe(Schema<Trail>&);

private:
  void WhenEnabled() override;
  void EachLateFrame() override;
  Bounds Measure() const override { return MeasureAlong(m_points); }
  /// In a curve through all points: a fast blade leaves only a few.
  void Draw(DrawQueue& queue) const override;

  std::vector<Vec3> m_points;  // the newest first
  mutable std::vector<Vec3> m_curve;
  std::vector<double> m_times;
};

}  // namespace Engine
