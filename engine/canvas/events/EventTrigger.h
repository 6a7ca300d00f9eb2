#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/event/Event.h"
#include "engine/object/Component.h"

namespace Engine {

/// Lets other objects listen to what happens to a widget, without changing the widget's behaviour: it makes no node
/// selectable, and takes no drag away from a scroll view around it.
class EventTrigger : public Component, public IPress, public IHover, public ISelect, public ISubmit {
public:
  enum class Kind : uint8_t { PointerEnter, PointerExit, PointerClick, Submit, Select, Deselect, Drag };
  Event<Kind> m_triggered;

  /// Returns the node's trigger, which is added if it has none.
  static EventTrigger& On(Node& node);

private:
  void WhenEntered(const PointerEvent&) override { m_triggered.Raise(Kind::PointerEnter); }
  void WhenLeft(const PointerEvent&) override { m_triggered.Raise(Kind::PointerExit); }
  void WhenClicked(const PointerEvent&) override { m_triggered.Raise(Kind::PointerClick); }
  void WhenSubmitted() override { m_triggered.Raise(Kind::Submit); }
  bool CanBeSelected() const override { return false; }
  void WhenSelected() override { m_triggered.Raise(Kind::Select); }
  void WhenDeselected() override { m_triggered.Raise(Kind::Deselect); }
};

}  // namespace Engine
