#pragma once
#include "generator/skaters/Surface.h"

namespace Generator {

/// Meshes for a match, where nine skaters are seen from afar; and for the wardrobe and the player's own arms. The value
/// is how often a body is subdivided.
enum class Detail { Match = 1, Close = 2 };

/// Adds rigid shapes to a surface, in metres within some space: that of a bone, mirrored for the left side.
class Pen {
public:
  Pen(Surface& surface, Detail detail) : m_surface(surface), m_detail(detail) {}
  Pen On(Bone bone, Side side = Right, float toParent = 0) const;
  /// Within this pen's space.
  Pen At(Vec3 position, Vec3 degrees = {}, Vec3 scale = Vec3::One) const;
  Pen Mirrored(Side side) const { return At({}, {}, Of(side, Vec3::One)); }

  /// An ellipsoid, which a squareness towards 1 makes a box with round edges.
  void Blob(Vec3 centre, Vec3 radii, Paint paint, float squareness = 0) const;
  /// Through points with a radius as their fourth number, closed at both ends. `width` stretches it along x.
  void Tube(std::initializer_list<Vec4> path, Paint paint, float width = 1) const;
  /// Turns an outline of radius and height about y. Without a count the radius decides how many sides it has.
  void Lathe(std::initializer_list<Vec2> outline, Paint paint, int sides = 0) const;
  /// About y.
  void Ring(float radius, float thickness, Paint paint) const;

  /// A piece of an ellipsoid's skin. Latitudes are degrees from the top, given for the front, the sides and the back.
  struct Cutout {
    Vec3 m_from, m_to;
    float m_around = 180;  // degrees from the front, to each side
  };
  /// Its edges are turned in, so that it looks thick.
  void Plate(Vec3 centre, Vec3 radii, const Cutout& cutout, Paint paint) const;

private:
  /// `pointAt` gets the column and the row.
  void Grid(int columns, int rows, bool isClosed, Paint paint, const std::function<Vec3(int, int)>& pointAt) const;
  int SidesFor(float radius) const;

  Surface& m_surface;
  Detail m_detail;
  Mat4 m_space = Pose().Matrix();
  Weights m_weights = Weights::On(Hips);
};

}  // namespace Generator
