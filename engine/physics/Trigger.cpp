#include "engine/physics/Trigger.h"

#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {

void Trigger::WhenEnabled() { Physics::Of(GetWorld()).m_triggers.push_back(this); }
void Trigger::WhenDisabled() {
  for (Ref<Trigger>& one : Physics::Of(GetWorld()).m_triggers) {
    if (one == this) one = {};  // not erased, as the list may be in use by a loop
  }
  m_inside.clear();
}

void Trigger::UpdateInside() {
  const Physics& physics = Physics::Of(GetWorld());
  m_before.swap(m_inside);
  m_inside.clear();
  for (const auto& component : GetNode().Components()) {
    const auto* own = dynamic_cast<const Collider*>(component.get());
    const ColliderSettings* settings = own ? physics.Find(own->Handle()) : nullptr;
    if (!settings) continue;
    physics.Overlap(settings->m_shape, settings->m_position, settings->m_rotation, m_found,
                    {.m_layers = physics.CollidingWith(settings->m_layer)});
    for (ColliderId id : m_found) {
      Collider* found = physics.Find(id)->m_owner;
      if (!found || &found->GetNode() == &GetNode()) continue;
      if (std::find(m_inside.begin(), m_inside.end(), found) == m_inside.end()) m_inside.push_back(found);
    }
  }
  const auto isIn = [](const std::vector<Ref<Collider>>& list, const Ref<Collider>& one) {
    return std::any_of(list.begin(), list.end(), [&](const auto& other) { return other.Id() == one.Id(); });
  };
  for (size_t i = 0; i < m_before.size() && IsActive(); ++i) {
    if (!isIn(m_inside, m_before[i])) m_left.Raise(m_before[i]);
  }
  for (size_t i = 0; i < m_inside.size() && IsActive(); ++i) {
    if (!isIn(m_before, m_inside[i])) m_entered.Raise(m_inside[i]);
  }
}

void Trigger::Describe(Schema<Trigger>& schema) { schema.Fields<&Trigger::m_entered, &Trigger::m_left>(); }

}  // namespace Engine
