#pragma once
#include "generator/skaters/Surface.h"

namespace Generator {

/// How finely a mesh is modelled: for matches, where nine skaters are seen from a distance, or for the wardrobe and the
/// player's own arms. The value is the number of subdivisions of the body.
enum class Detail { Match = 1, Close = 2 };

/// Adds rigid shapes to a surface. Coordinates are metres in a space of its own, which can be that of a bone. For bones
/// of the left side, that space is mirrored.
class Pen {
public:
  Pen(Surface& surface, Detail detail) : m_surface(surface), m_detail(detail) {}
  Pen On(Bone bone, Side side = Right, float toParent = 0) const;
  /// Returns a pen for a space inside this pen's space.
  Pen At(Vec3 position, Vec3 degrees = {}, Vec3 scale = Vec3::One) const;
  Pen Mirrored(Side side) const { return At({}, {}, Of(side, Vec3::One)); }

  /// Adds an ellipsoid. The closer `squareness` is to 1, the more it looks like a box with rounded edges.
  void Blob(Vec3 centre, Vec3 radii, Paint paint, float squareness = 0) const;
  /// Adds a tube through these points, closed at both ends. Their fourth number is the radius. `width` stretches the
  /// tube along x.
  void Tube(std::initializer_list<Vec4> path, Paint paint, float width = 1) const;
  /// Adds a solid of revolution about the y axis. The points of the outline are radius and height. If `sides` is 0,
  /// their number depends on the radius.
  void Lathe(std::initializer_list<Vec2> outline, Paint paint, int sides = 0) const;
  /// Adds a ring about the y axis.
  void Ring(float radius, float thickness, Paint paint) const;

  /// A part of an ellipsoid's surface. `m_from` and `m_to` are degrees from the top, at the front, the sides and the
  /// back.
  struct Cutout {
    Vec3 m_from, m_to;
    float m_around = 180;  // degrees from the front, to each side
  };
  /// Adds a shell with edges that are turned inwards, so that it looks thick.
  void Plate(Vec3 centre, Vec3 radii, const Cutout& cutout, Paint paint) const;

private:
  /// `pointAt` is called with the column and the row.
  void Grid(int columns, int rows, bool isClosed, Paint paint, const std::function<Vec3(int, int)>& pointAt) const;
  int SidesFor(float radius) const;

  Surface& m_surface;
  Detail m_detail;
  Mat4 m_space = Pose().Matrix();
  Weights m_weights = Weights::On(Hips);
};

}  // namespace Generator
