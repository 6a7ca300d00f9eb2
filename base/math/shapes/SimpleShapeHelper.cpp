#include "base/math/shapes/SimpleShapeHelper.h"
#include "engine/geometry/Mesh.h"
#include "engine/object/Node.h"
#include "engine/render/Model.h"

namespace Tessaryn::SimpleShape {

void SimpleShapeHelper::StealthSet(const Ref<Model>& model, const Ref<Mesh>& mesh) {
  if (model && model->GetMesh() != mesh) model->SetMesh(mesh);
}

void SimpleShapeHelper::SetPosition(const Ref<Node>& t, Vec3 v) {
  if (t) t->SetPosition(v);
}

void SimpleShapeHelper::SetRotation(const Ref<Node>& t, Quat q) {
  if (t) t->SetRotation(q);
}

bool SimpleShapeHelper::Enabled(const Ref<Component>& b) { return b && b->IsEnabled() && b->GetNode().IsActive(); }

Vec3 SimpleShapeHelper::ClosestPointToLineSegment(Vec3 a, Vec3 b, Vec3 point) {
  const Vec3 direction = (b - a).Normalized();
  return a + direction * Clamp(Dot(point - a, direction), 0, Distance(a, b));
}

Vec3 SimpleShapeHelper::ClosestPointToTriangle(Vec3 a, Vec3 b, Vec3 c, Vec3 p) {
  const Vec3 normal = Cross(b - a, c - a);
  for (const auto& [from, to] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
    if (Dot(Cross(to - from, p - from), normal) <= 0) return ClosestPointToLineSegment(from, to, p);
  }
  return p - Project(p - a, normal);
}

/// See Ericson, Real-Time Collision Detection, 3.4.
Vec3 SimpleShapeHelper::GetBarycentric(Vec2 a, Vec2 b, Vec2 c, Vec2 p) {
  const Vec2 ab = b - a, ac = c - a, ap = p - a;
  const float d00 = Dot(ab, ab), d01 = Dot(ab, ac), d11 = Dot(ac, ac), d20 = Dot(ap, ab), d21 = Dot(ap, ac);
  const float area = d00 * d11 - d01 * d01;
  if (NearlyEqual(area, 0)) return {1, 0, 0};
  const float v = (d11 * d20 - d01 * d21) / area, w = (d00 * d21 - d01 * d20) / area;
  return {1 - v - w, v, w};
}

}  // namespace Tessaryn::SimpleShape
