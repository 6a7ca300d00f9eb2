#pragma once
#include "engine/canvas/events/HandlerSet.h"
#include "engine/canvas/events/Handlers.h"

#include <array>

namespace Engine {

class Canvases;

/// Sends pointer events to the elements under the pointers, by the rules in Handlers.h.
class PointerRouter {
public:
  explicit PointerRouter(Canvases& canvases) : m_canvases(canvases) {}

  void Apply(const PointerEvent& raw);
  /// Simulates a click on the node, even if something else is in front of it.
  void Click(Node& node);

  /// Returns whether a press at this pixel would be ignored. This is the case shortly after a click that has replaced
  /// the element there, for example by opening another page: the second click of a double-click isn't meant for the new
  /// element.
  bool IgnoresPressAt(Vec2 pixel) const;

  /// Ends the hover if the element is no longer under the resting mouse. Another element that has appeared there is
  /// entered when the mouse moves, because the player may be using keys.
  void UpdateHover();
  /// Ends all presses, drags and hovers of a component that is about to be disabled.
  void CancelFor(Component& component);

private:
  struct Finger {
    PointerEvent m_last;
    Vec2 m_pressedAt;
    Ref<Node> m_dragTarget;   // the node whose handlers get the drag if one begins
    bool m_mayClick = false;  // false once another element has taken over the drag
    HandlerSet<IPress> m_press;
    HandlerSet<IDrag> m_drag;
    HandlerSet<IHover> m_hover;
  };

  void Press(Finger& finger, const PointerEvent& event);
  void Drag(Finger& finger, const PointerEvent& event);
  void Release(Finger& finger, const PointerEvent& event);
  bool IsNudge(const PointerEvent& event) const;
  void Hover(Finger& finger, const PointerEvent& event, Node* node);
  /// Returns null also if the element there takes no input.
  Node* NodeAt(Vec2 pixel) const;

  Canvases& m_canvases;
  std::array<Finger, Pointers::MaxCount> m_fingers;
  struct {
    Ref<Node> m_node;
    Vec2 m_position;
    float m_reach = 0;   // in mm; a click further away isn't part of a double-click
    double m_time = -1;  // in real seconds
  } m_lastClick;
};

}  // namespace Engine
