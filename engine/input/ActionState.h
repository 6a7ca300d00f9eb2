#pragma once
#include "engine/event/Event.h"
#include "engine/input/InputMap.h"

#include <deque>

namespace Engine {

/// Listeners that are still to be told about an action, and when it happened.
struct ActionNews {
  double m_time;
  const Event<int>* m_event;
  int m_action;
};

/// One action: what the game sees of it during a frame, and what the devices have made of it since.
class ActionState {
public:
  ActionState() = default;
  explicit ActionState(const InputAction& action) : m_is(action) {}

  InputAction m_is;

  // The same during the whole frame.
  float m_axis = 0;
  float m_push = 0;  // the axis, or the side that was tapped between two frames
  bool m_held = false, m_wasHeld = false;
  bool m_wentDown = false, m_wentUp = false;

  Event<int> m_pressed, m_pressedNegative, m_released, m_active;
  Event<int>& WhenHeldFor(float seconds);

  /// The devices have another value for it.
  void Change(float value, double time, std::vector<ActionNews>& news);
  /// From now on the game sees what has come together since the last frame.
  void BeginFrame(double now, std::vector<ActionNews>& news);

private:
  struct HeldFor {
    float m_seconds;
    bool m_isWaiting = false;  // for the present press to last so long
    Event<int> m_event;
  };
  void RaiseHeldFor(double now, std::vector<ActionNews>& news);

  float m_value = 0;
  int m_side = 0;  // that is pressed: 1, -1, or 0 for none
  double m_since = 0;
  float m_tapped = 0;  // its value at a press since the last frame
  bool m_down = false, m_up = false;
  std::deque<HeldFor> m_heldFor;  // listeners stay where they are
};

}  // namespace Engine
