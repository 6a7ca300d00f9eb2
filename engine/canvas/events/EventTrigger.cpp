#include "engine/canvas/events/EventTrigger.h"

#include "engine/object/Node.h"

namespace Engine {
namespace {

/// Also listens to drags. It is used only on nodes that handle drags anyway, as it would take them away from elements
/// around it.
class DragEventTrigger : public EventTrigger, public IDrag {
  void WhenDragged(const PointerEvent&) override { m_triggered.Raise(Kind::Drag); }
};

}  // namespace

EventTrigger& EventTrigger::On(Node& node) {
  if (const Ref<EventTrigger> trigger = node.Find<EventTrigger>()) return *trigger;
  return node.Find<IDrag>() ? *node.Add<DragEventTrigger>() : *node.Add<EventTrigger>();
}

}  // namespace Engine
