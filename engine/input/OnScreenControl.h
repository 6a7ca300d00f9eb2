#pragma once
#include "engine/input/Input.h"

namespace Engine {

/// A button, stick or pad on the screen that a finger works. Whoever draws it hands over the finger; it writes the
/// elements that it was given for as long as the finger stays, again and again, so what the game clears meanwhile is
/// set anew. The Input must live longer.
class OnScreenControl {
public:
  enum class Kind : uint8_t {
    Button,
    Stick,  // x and y tell how far the finger is from the centre, 1 at the radius and beyond
    Pad,    // x and y tell where the finger is, in parts of the screen; both are 0 without one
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

  /// A second finger is ignored. Only a stick has a centre.
  void Press(int finger, Vec2 at, Vec2 centre = {});
  void Drag(int finger, Vec2 at);
  void Release(int finger);
  bool IsPressed() const { return m_finger >= 0; }
  /// What x and y tell.
  Vec2 Push() const;

private:
  void Write();

  Input& m_input;
  Setup m_setup;
  int m_finger = -1;
  Vec2 m_at, m_centre;
  bool m_hasWritten = false;
};

}  // namespace Engine
