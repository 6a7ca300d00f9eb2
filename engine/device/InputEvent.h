#pragma once
#include "engine/device/Element.h"
#include "engine/math/Vec2.h"

#include <string>
#include <vector>

namespace Engine {

enum class InputKind : uint8_t {
  Change,  // m_element has the new value m_value; for movements, this is the distance since the last event
  Point,   // the mouse moved to m_position
  FingerDown,
  FingerMove,
  FingerUp,    // for these three, m_device is the finger and m_position its position
  Text,        // the player typed m_text
  Unfinished,  // an input method composes m_text, which can change until it is sent as Text
  PadAdded,
  PadRemoved,  // for these two, m_device is the gamepad, m_text its name and m_model its model
  FocusLost,
  FocusGained,
};

/// An event of an input device, or of a script that simulates one.
struct InputEvent {
  double m_time = 0;  // time of the clock passed to Poll
  InputKind m_kind = InputKind::Change;
  Element m_element = Element::None;
  bool m_repeated = false;  // whether a key that is held down repeats
  int m_device = 0;         // number of the gamepad or finger; a source never reuses it
  float m_value = 0;
  Vec2 m_position;  // fraction of the screen, from its lower left corner
  Vec2 m_movement;  // for Point: distance since the last event, where 1 is 1280 pixels to the right or 720 up
  std::string m_text, m_model;
};

/// A source of input events, such as a device or a script.
class IInputSource {
public:
  virtual ~IInputSource() = default;
  /// Appends all events since the last call.
  virtual void Poll(double now, std::vector<InputEvent>& to) = 0;
};

}  // namespace Engine
