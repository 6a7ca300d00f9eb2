#include "engine/input/OnScreenControl.h"

namespace Engine {

OnScreenControl::OnScreenControl(Input& input, const Setup& setup)
    : m_input(input),
      m_setup(setup),
      m_padPosition(setup.m_kind == Kind::Pad ? &input.m_padPositions[setup.m_x] : nullptr) {
  m_input.m_pollControls.Add(Bind<&OnScreenControl::Write>(this));
}

OnScreenControl::~OnScreenControl() {
  Release(m_finger);
  Write();
  m_input.m_pollControls.RemoveAllOf(this);
}

void OnScreenControl::Press(int finger, Vec2 at, Vec2 centre) {
  if (IsPressed()) return;
  m_finger = finger;
  m_at = at;
  m_centre = centre;
  if (m_padPosition && m_padPosition->m_fingers++ == 0) m_padPosition->m_at = at;
}

void OnScreenControl::Drag(int finger, Vec2 at) {
  if (finger != m_finger) return;
  if (m_padPosition) m_padPosition->m_at += at - m_at;
  m_at = at;
}

void OnScreenControl::Release(int finger) {
  if (finger != m_finger || !IsPressed()) return;
  if (m_padPosition) --m_padPosition->m_fingers;
  m_finger = -1;
}

Vec2 OnScreenControl::Push() const {
  if (m_padPosition && m_padPosition->m_fingers > 0) return m_input.m_pointers.ToScreenFraction(m_padPosition->m_at);
  return IsPressed() && m_setup.m_kind == Kind::Stick ? ClampLength((m_at - m_centre) / m_setup.m_radius, 1) : Vec2();
}

void OnScreenControl::Write() {
  // After a release, writes zeros only once, as another control may write the same elements.
  if (!IsPressed() && !m_hasWritten) return;
  m_hasWritten = IsPressed();
  const Vec2 push = Push();
  const auto write = [this](Element element, float value) {
    if (element != Element::None) m_input.WriteControl(element, value);
  };
  write(m_setup.m_press, IsPressed());
  write(m_setup.m_x, push.x);
  write(m_setup.m_y, push.y);
}

}  // namespace Engine
