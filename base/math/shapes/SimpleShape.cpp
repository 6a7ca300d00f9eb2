#include "base/math/shapes/SimpleShape.h"

#include "base/math/shapes/SimpleShapeHelper.h"
#include "engine/math/Bounds.h"
#include "engine/type/Schema.h"

namespace Tessaryn::SimpleShape {

void SimpleShapeBox::Describe(Schema<SimpleShapeBox>& schema) {
  schema.Fields<&SimpleShapeBox::m_min, &SimpleShapeBox::m_max>();
}
void SimpleShapeSphere::Describe(Schema<SimpleShapeSphere>& schema) { schema.Fields<&SimpleShapeSphere::m_radius>(); }
void SimpleShapePath::Describe(Schema<SimpleShapePath>& schema) { schema.Fields<&SimpleShapePath::m_points>(); }

SimpleShape::Projection SimpleShapeBox::ProjectPointOnZone(Vec3 point) const {
  const Bounds box{m_min, m_max};
  const Vec3 local = ToLocal(point);
  if (box.Contains(local)) return {point, true};
  return {ToWorld(box.Nearest(local))};
}

SimpleShape::Projection SimpleShapeSphere::ProjectPointOnZone(Vec3 point) const {
  const Vec3 local = ToLocal(point);
  if (local.SquaredLength() < m_radius * m_radius) return {point, true};
  return {ToWorld(local.Normalized() * m_radius)};
}

SimpleShape::Projection SimpleShapePath::ProjectPointOnZone(Vec3 point) const {
  if (m_points.size() < 2) return {};
  const Vec3 local = ToLocal(point);
  Vec3 nearest;
  float nearestDistance = std::numeric_limits<float>::infinity();
  for (size_t i = 1; i < m_points.size(); ++i) {
    const Vec3 candidate = SimpleShapeHelper::ClosestPointToLineSegment(m_points[i - 1], m_points[i], local);
    const float distance = (candidate - local).SquaredLength();
    if (distance >= nearestDistance) continue;
    nearest = candidate;
    nearestDistance = distance;
  }
  return {ToWorld(nearest)};
}

}  // namespace Tessaryn::SimpleShape
