#include "engine/physics/Collider.h"

#include "engine/geometry/Mesh.h"
#include "engine/object/Node.h"
#include "engine/physics/Physics.h"
#include "engine/type/Schema.h"

namespace Engine {

ColliderSettings Collider::MakeSettings() const {
  const Pose pose = GetNode().WorldPose();
  return {.m_shape = MakeShape(pose.m_scale),
          .m_position = pose.TransformPoint(m_centre),
          .m_rotation = pose.m_rotation,
          .m_layer = GetNode().Layer(),
          .m_isTrigger = m_isTrigger,
          .m_number = m_number,
          .m_owner = const_cast<Collider*>(this)};
}

Bounds Collider::GetBounds() const {
  const ColliderSettings settings = MakeSettings();
  return BoundsOf(settings.m_shape, settings.m_position, settings.m_rotation);
}

void Collider::WhenWoken() { m_number = Physics::Of(GetWorld()).TakeNumber(); }
void Collider::WhenEnabled() { m_handle = Physics::Of(GetWorld()).Add(MakeSettings()); }
void Collider::WhenMoved() {
  if (m_handle != ColliderId::None) Physics::Of(GetWorld()).Change(m_handle, MakeSettings());
}
void Collider::WhenDisabled() {
  Physics::Of(GetWorld()).Remove(m_handle);
  m_handle = ColliderId::None;
}

Shape SphereCollider::MakeShape(Vec3 scale) const {
  const Vec3 size = Abs(scale);
  return Shape::OfSphere(m_radius * Max(size.x, Max(size.y, size.z)));
}

Shape CapsuleCollider::MakeShape(Vec3 scale) const {
  const Vec3 size = Abs(scale);
  return Shape::OfCapsule(m_radius * Max(size.x, size.z), m_height * size.y);
}

Shape MeshCollider::MakeShape(Vec3 scale) const {
  return Shape::OfMesh(m_mesh ? m_mesh->GetCollisionMesh() : nullptr, scale);
}

void Collider::Describe(Schema<Collider>& s) { s.Fields<&Collider::m_centre, &Collider::m_isTrigger>(); }
void BoxCollider::Describe(Schema<BoxCollider>& s) { s.Fields<&BoxCollider::m_size>(); }
void SphereCollider::Describe(Schema<SphereCollider>& s) { s.Fields<&SphereCollider::m_radius>(); }
void CapsuleCollider::Describe(Schema<CapsuleCollider>& s) {
  s.Fields<&CapsuleCollider::m_radius, &CapsuleCollider::m_height>();
}
void MeshCollider::Describe(Schema<MeshCollider>& s) { s.Fields<&MeshCollider::m_mesh>(); }

}  // namespace Engine
