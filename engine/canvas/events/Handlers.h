#pragma once
#include "engine/input/Pointers.h"

namespace Engine {

/// What a component implements to take part in pointing and choosing. The topmost element under a finger is hit. The
/// call goes to its node, or to the nearest one above that has such a handler, and there to all of them in component
/// order. Places are pixels of the screen; Rect::FromScreen turns them into the element's own.
///
/// An element can be hit when it shows something (Graphic::m_takesPointer) or handles any of this itself.

/// Who was pressed is released exactly once, wherever the finger is by then, and before it is switched off.
class IPress {
public:
  virtual ~IPress() = default;
  virtual void WhenPressed(const PointerEvent&) {}
  virtual void WhenReleased(const PointerEvent&) {}
  /// Pressed and released on the same element. Comes after WhenReleased.
  virtual void WhenClicked(const PointerEvent&) {}
};

/// Who got the first movement gets the rest. On an element that is also the one pressed, a drag begins at once and
/// leaves the click alone; on one around it, after a short way, which ends the press without a click.
class IDrag {
public:
  virtual ~IDrag() = default;
  virtual void WhenDragBegins(const PointerEvent&) {}
  virtual void WhenDragged(const PointerEvent&) {}
  virtual void WhenDragEnds(const PointerEvent&) {}
};

/// The mouse is over it, or a finger presses there.
class IHover {
public:
  virtual ~IHover() = default;
  virtual void WhenEntered(const PointerEvent&) {}
  virtual void WhenLeft(const PointerEvent&) {}
};

/// The wheel turned by `event.m_movement`.
class IScroll {
public:
  virtual ~IScroll() = default;
  virtual void WhenScrolled(const PointerEvent& event) = 0;
};

/// Can be the one selected object.
class ISelect {
public:
  virtual ~ISelect() = default;
  virtual bool CanBeSelected() const { return true; }
  virtual void WhenSelected() {}
  virtual void WhenDeselected() {}
  /// The player steers to a side. True when it makes something of that itself, as a slider does.
  virtual bool WhenSteered(Vec2) { return false; }
};

/// The player confirms, or wants to go back, while it or something in it is selected.
class ISubmit {
public:
  virtual ~ISubmit() = default;
  virtual void WhenSubmitted() {}
  virtual void WhenCancelled() {}
};

/// Makes holes in an element: a round button refuses its corners.
class IRefuse {
public:
  virtual ~IRefuse() = default;
  virtual bool Refuses(Vec2 pixel) const = 0;
};

}  // namespace Engine
