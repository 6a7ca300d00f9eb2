#pragma once
#include "engine/canvas/events/HandlerSet.h"
#include "engine/canvas/events/Handlers.h"

#include <array>

namespace Engine {

class Canvases;

/// Brings what fingers and mouse do to the elements under them, by the rules in Handlers.h.
class PointerRouter {
public:
  explicit PointerRouter(Canvases& canvases) : m_canvases(canvases) {}

  void Apply(const PointerEvent& raw);
  /// As if the player had clicked there, whatever may be in front of it.
  void Click(Node& node);

  /// Elements may have come or gone below a mouse that rests.
  void LookAgain();
  /// Ends what a finger does with a component that is about to be switched off.
  void LetGoOf(Component& component);

private:
  struct Finger {
    PointerEvent m_last;
    Vec2 m_began;
    Ref<Node> m_dragger;      // gets the drag, if there will be one
    bool m_mayClick = false;  // no other element has taken the drag
    HandlerSet<IPress> m_press;
    HandlerSet<IDrag> m_drag;
    HandlerSet<IHover> m_hover;
  };

  void Press(Finger& finger, const PointerEvent& event);
  void Drag(Finger& finger, const PointerEvent& event);
  void Release(Finger& finger, const PointerEvent& event);
  void Hover(Finger& finger, const PointerEvent& event, Node* node);
  /// None also where nothing takes input.
  Node* NodeAt(Vec2 pixel) const;

  Canvases& m_canvases;
  std::array<Finger, Pointers::MaxCount> m_fingers;
};

}  // namespace Engine
