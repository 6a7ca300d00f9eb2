#pragma once
#include "engine/canvas/events/HandlerSet.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/event/Event.h"

#include <limits>

namespace Engine {

class Canvases;
class Input;
struct ShownElement;

/// The selected object, of which there is only one, and its navigation by gamepad or arrow keys. Elements that are
/// covered by others can't be selected by navigation. Elements that are only scrolled out of view can.
class Selection {
public:
  explicit Selection(Canvases& canvases) : m_canvases(canvases) {}

  const Ref<Node>& Get() const { return m_handlers.GetNode(); }
  /// Selects the node itself or the nearest one above it that can be selected. If there is none, or `node` is null,
  /// nothing is selected.
  void Select(Node* node);
  Event<Ref<Node>> m_changed;
  /// Returns whether the player navigates with a gamepad or keys, so that the selected object must be visible. A press
  /// of a pointer ends this.
  bool IsNavigating() const { return m_isNavigating; }
  void SetNavigating(bool navigating) { m_isNavigating = navigating; }

  /// Returns the widget that has the player's attention: the one that the pointer has entered since the selection last
  /// changed, otherwise the selected object. If anything is selected, navigation continues from here.
  const Ref<Node>& Highlighted() const { return m_hovered ? m_hovered : Get(); }
  Ref<Node> m_hovered;  // set by Widget

  /// Moves the selection one step in a direction, which is one of the four sides.
  void Navigate(Vec2 direction);
  /// Handles the stick's deflection in this frame. It navigates one step when the stick is pushed, and repeats this
  /// while it is held. `now` is in real seconds.
  void Push(Vec2 stick, double now);
  void Submit();
  void Cancel();

  /// Actions of the input map for navigation. None: the selection doesn't handle this action.
  struct Actions {
    static constexpr int None = std::numeric_limits<int>::min();
    int m_x = None, m_y = None, m_submit = None, m_cancel = None;
  };
  Actions m_actions;
  void Update(const Input& input, double now);
  void CancelFor(Component& component);

private:
  void SelectHovered();
  bool CanGoTo(const ShownElement& element) const;
  Node* First() const;
  Node* Neighbour(Vec2 direction) const;

  Canvases& m_canvases;
  HandlerSet<ISelect> m_handlers;
  bool m_isNavigating = false;
  Ref<Node> m_previous;  // where the last step of navigation began; null if the selection has changed otherwise since
  Vec2 m_lastStep;       // direction of that step
  Vec2 m_direction;      // side to which the stick is pushed; (0, 0) near its centre
  double m_nextStep = 0;
};

}  // namespace Engine
