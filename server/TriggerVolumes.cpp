#include "server/TriggerVolumes.h"

#include "engine/object/Node.h"
#include "engine/physics/Collider.h"

namespace Zanter::Server {

ColliderId TriggerVolumes::Add(const Node& node) {
  const Ref<Collider> collider = node.Find<Collider>();
  return collider ? m_world.Add(collider->MakeSettings()) : ColliderId::None;
}

const std::vector<ColliderId>& TriggerVolumes::Containing(Vec3 feet) {
  constexpr float knee = 0.5f;
  m_world.Overlap(Shape::OfSphere(0.01f), feet + Vec3::Up * knee, {}, m_found, {.m_triggers = true});
  return m_found;
}

}  // namespace Zanter::Server
