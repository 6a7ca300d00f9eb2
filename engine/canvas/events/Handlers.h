#pragma once
#include "engine/input/Pointers.h"

namespace Engine {

/// A component takes part in pointer input and selection by implementing these interfaces. The topmost element under a
/// pointer is hit. The call goes to its node, or to the nearest node above that has a handler of this type, and there
/// to all handlers in the order of the components. Positions are pixels of the screen; RectTransform::FromScreen
/// converts them to the element's own coordinates.
///
/// An element can be hit if it shows something (Graphic::m_takesPointer) or implements one of the interfaces for
/// pointers.

/// After WhenPressed, WhenReleased is called exactly once: wherever the pointer is by then, and before the component is
/// disabled.
class IPress {
public:
  virtual ~IPress() = default;
  virtual void WhenPressed(const PointerEvent&) {}
  virtual void WhenReleased(const PointerEvent&) {}
  /// Called after WhenReleased if press and release were on the same element.
  virtual void WhenClicked(const PointerEvent&) {}
};

/// The handler that is notified of the beginning of a drag also gets the rest of it. If the pressed element handles
/// drags itself, a drag begins with the first movement, and the release still counts as a click. If only an element
/// around it does, such as a scroll view around a button, the drag begins after 2 mm and ends the press without a
/// click.
class IDrag {
public:
  virtual ~IDrag() = default;
  virtual void WhenDragBegins(const PointerEvent&) {}
  virtual void WhenDragged(const PointerEvent&) {}
  virtual void WhenDragEnds(const PointerEvent&) {}
};

/// Notified when the mouse moves onto the element, or a finger presses it.
class IHover {
public:
  virtual ~IHover() = default;
  virtual void WhenEntered(const PointerEvent&) {}
  virtual void WhenLeft(const PointerEvent&) {}
};

/// Notified when the mouse wheel turns, by `event.m_movement`.
class IScroll {
public:
  virtual ~IScroll() = default;
  virtual void WhenScrolled(const PointerEvent& event) = 0;
};

/// Can be the selected object, of which there is only one.
class ISelect {
public:
  virtual ~ISelect() = default;
  virtual bool CanBeSelected() const { return true; }
  virtual void WhenSelected() {}
  virtual void WhenDeselected() {}
  /// Called when the player navigates in a direction with a gamepad or keys. Returns true if the element uses this
  /// itself, as a slider does; then the selection stays.
  virtual bool WhenNavigated(Vec2) { return false; }
};

/// Called when the player confirms or cancels while the element or something inside it is selected.
class ISubmit {
public:
  virtual ~ISubmit() = default;
  virtual void WhenSubmitted() {}
  virtual void WhenCancelled() {}
};

/// Excludes parts of an element from hits. For example, a round button excludes its corners.
class IHitFilter {
public:
  virtual ~IHitFilter() = default;
  virtual bool RejectsHit(Vec2 pixel) const = 0;
};

}  // namespace Engine
