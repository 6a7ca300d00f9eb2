#pragma once
#include "engine/device/Element.h"
#include "engine/math/Vec2.h"

#include <string>
#include <vector>

namespace Engine {

enum class InputKind : uint8_t {
  Change,  // m_element has m_value; movements add up
  Point,   // the mouse is at m_position
  FingerDown,
  FingerMove,
  FingerUp,  // finger m_device at m_position
  Text,      // m_text was typed
  PadAdded,
  PadRemoved,  // m_device, called m_text, of the model m_model
  FocusLost,
  FocusGained,
};

/// One thing that happened on a device. Real devices and scripts tell the same.
struct InputEvent {
  double m_time = 0;  // on the clock that Poll is given
  InputKind m_kind = InputKind::Change;
  Element m_element = Element::None;
  bool m_repeated = false;  // a key that has been down for a while
  int m_device = 0;         // a pad or finger, by a number that its source never uses again
  float m_value = 0;
  Vec2 m_position;  // in parts of the screen, from its lower left corner
  std::string m_text, m_model;
};

class IInputSource {
public:
  virtual ~IInputSource() = default;
  /// Appends what has happened up to now.
  virtual void Poll(double now, std::vector<InputEvent>& to) = 0;
};

}  // namespace Engine
