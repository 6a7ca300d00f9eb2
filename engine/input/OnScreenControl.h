#pragma once
#include "engine/input/Input.h"

namespace Engine {

/// A button, stick or touch pad on the screen. The widget that draws it passes the finger's events to it. While a
/// finger is on it, the control writes its elements again and again, so that they are restored if the game clears them.
/// The Input must outlive it.
class OnScreenControl {
public:
  enum class Kind : uint8_t {
    Button,
    Stick,  // x and y are the finger's offset from the centre; 1 at the radius and beyond
    Pad,    // x and y are the finger's position as a fraction of the screen; 0 without a finger. See PadDrag
  };
  struct Setup {
    Kind m_kind = Kind::Button;
    Element m_press = Element::None, m_x = Element::None, m_y = Element::None;  // None: isn't written
    float m_radius = 100;                                                       // in pixels
  };

  OnScreenControl(Input& input, const Setup& setup);
  ~OnScreenControl();
  OnScreenControl(const OnScreenControl&) = delete;
  OnScreenControl& operator=(const OnScreenControl&) = delete;

  /// Sticks and buttons ignore a second finger. `centre` is only used by sticks.
  void Press(int finger, Vec2 at, Vec2 centre = {});
  void Drag(int finger, Vec2 at);
  void Release(int finger);
  bool IsPressed() const { return !m_fingers.empty(); }
  /// Returns the values of x and y of a stick.
  Vec2 Push() const;

private:
  void Write();

  Input& m_input;
  Setup m_setup;
  PadDrag* const m_drag;                        // null unless this is a pad
  std::vector<std::pair<int, Vec2>> m_fingers;  // with their positions
  Vec2 m_centre;
  bool m_hasWritten = false;
};

}  // namespace Engine
