#pragma once
#include "engine/event/Event.h"
#include "engine/input/InputMap.h"

#include <deque>

namespace Engine {

/// An event of an action that is still to be raised, and the time at which it happened.
struct PendingEvent {
  double m_time;
  const Event<int>* m_event;
  int m_action;
};

/// The state of an action: the values that the game sees during a frame, and the changes by devices since the frame
/// began.
class ActionState {
public:
  ActionState() = default;
  explicit ActionState(const InputAction& action) : m_definition(action) {}

  InputAction m_definition;

  // These are constant during a frame.
  float m_axis = 0;
  float m_push = 0;  // like m_axis, but also contains a side that was pressed and released between two frames
  bool m_held = false, m_wasHeld = false;
  bool m_wentDown = false, m_wentUp = false;

  Event<int> m_pressed, m_pressedNegative, m_released, m_active;
  Event<int>& WhenHeldFor(float seconds);

  /// Called when the devices have produced a new value. Appends the events to raise.
  void Change(float value, double time, std::vector<PendingEvent>& pending);
  /// Updates the values that the game sees with all changes since the last frame. Appends the events to raise.
  void BeginFrame(double now, std::vector<PendingEvent>& pending);

private:
  struct HeldFor {
    float m_seconds;
    bool m_isWaiting = false;  // whether the current press can still reach this duration
    Event<int> m_event;
  };
  void RaiseHeldFor(double now, std::vector<PendingEvent>& pending);

  float m_value = 0;
  int m_side = 0;      // side that is pressed: 1, -1, or 0 for neither
  double m_since = 0;  // time at which the current press began
  float m_tapped = 0;  // value of a press since the last frame
  bool m_down = false, m_up = false;
  std::deque<HeldFor> m_heldFor;  // a deque, as references to its events must stay valid
};

}  // namespace Engine
