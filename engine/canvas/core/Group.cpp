#include "engine/canvas/core/Group.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Engine {

bool Group::TakesInput(const Node& node) {
  return !node.Walk(In::Parents, With::Inactive, [](Component& component) {
    const auto* group = dynamic_cast<const Group*>(&component);
    return group && group->IsEnabled() && !group->m_takesInput;
  });
}

void Group::Describe(Schema<Group>& s) { s.Fields<&Group::m_opacity, &Group::m_takesInput, &Group::m_stopsPointer>(); }

}  // namespace Engine
