#pragma once
#include "engine/canvas/events/HandlerSet.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/event/Event.h"

#include <limits>

namespace Engine {

class Canvases;
class Input;
struct ShownElement;

/// The one selected object, and how a pad or the arrow keys move it. What a finger can't reach, since something is in
/// front of it, can't be selected that way either; what has only been scrolled away can.
class Selection {
public:
  explicit Selection(Canvases& canvases) : m_canvases(canvases) {}

  const Ref<Node>& Get() const { return m_handlers.GetNode(); }
  /// The node itself or the nearest above it that can be selected. None selects nothing.
  void Select(Node* node);
  Event<Ref<Node>> m_changed;
  /// Whether the player steers, and so has to see what is selected. Pointing at things ends it.
  bool IsSteered() const { return m_isSteered; }
  void SetSteered(bool steered) { m_isSteered = steered; }

  /// What the player's attention is on: the widget that the pointer has come to since the last step, else the selected
  /// object.
  const Ref<Node>& Highlighted() const { return m_hovered ? m_hovered : Get(); }
  Ref<Node> m_hovered;

  /// One step to a side.
  void Steer(Vec2 direction);
  /// What a stick says in this frame: a step when it is pushed, and more while it is held.
  void Push(Vec2 stick, double now);
  void Submit();
  void Cancel();

  /// The actions of the input map that do this, if any.
  struct Actions {
    static constexpr int None = std::numeric_limits<int>::min();
    int m_x = None, m_y = None, m_submit = None, m_cancel = None;
  };
  Actions m_actions;
  void Update(const Input& input, double now);
  void LetGoOf(Component& component);

private:
  bool CanGoTo(const ShownElement& element) const;
  Node* First() const;
  Node* Neighbour(Vec2 direction) const;

  Canvases& m_canvases;
  HandlerSet<ISelect> m_handlers;
  bool m_isSteered = false;
  Vec2 m_direction;  // of the stick, as one of the four sides
  double m_nextStep = 0;
};

}  // namespace Engine
