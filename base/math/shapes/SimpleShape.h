#pragma once
#include "engine/object/Component.h"
#include "engine/object/Node.h"

#include <vector>

namespace Tessaryn::SimpleShape {
using namespace Engine;

/// A zone in a scene, for example where a sound is heard or an emitter may be. It uses the local space of its node,
/// including rotation and scale, so a sphere on a stretched node is an ellipsoid.
class SimpleShape : public Component {
public:
  struct Projection {
    Vec3 m_point;
    bool m_isInside = false;
  };
  /// Returns the point of the zone that is nearest to a world position: the position itself if it is inside.
  virtual Projection ProjectPointOnZone(Vec3 /*point*/) const { return {}; }
  virtual bool IsGlobalPositionInZone(Vec3 globalPosition) const {
    return ProjectPointOnZone(globalPosition).m_isInside;
  }

protected:
  Vec3 ToLocal(Vec3 point) const { return RelativePose(GetNode().WorldPose(), Pose{point}).m_position; }
  Vec3 ToWorld(Vec3 point) const { return GetNode().WorldPose().TransformPoint(point); }
};

/// A box. Points on its faces are inside.
class SimpleShapeBox : public SimpleShape {
public:
  Vec3 Min() const { return m_min; }
  Vec3 Max() const { return m_max; }
  void SetMin(Vec3 min) { m_min = min; }
  void SetMax(Vec3 max) { m_max = max; }

  Projection ProjectPointOnZone(Vec3 point) const override;
  static void Describe(Schema<SimpleShapeBox>& schema);

private:
  Vec3 m_min{-1, -1, -1}, m_max{1, 1, 1};
};

/// A sphere. Points on its surface are outside.
class SimpleShapeSphere : public SimpleShape {
public:
  float Radius() const { return m_radius; }

  Projection ProjectPointOnZone(Vec3 point) const override;
  static void Describe(Schema<SimpleShapeSphere>& schema);

private:
  float m_radius = 1;
};

/// A line through several points. No position is inside it. With fewer than two points, the nearest point is the
/// world's origin.
class SimpleShapePath : public SimpleShape {
public:
  std::vector<Vec3>& Points() { return m_points; }

  Projection ProjectPointOnZone(Vec3 point) const override;
  static void Describe(Schema<SimpleShapePath>& schema);

private:
  std::vector<Vec3> m_points;
};

}  // namespace Tessaryn::SimpleShape
