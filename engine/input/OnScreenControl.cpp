#include "engine/input/OnScreenControl.h"

namespace Engine {

OnScreenControl::OnScreenControl(Input& input, const Setup& setup)
    : m_input(input), m_setup(setup), m_drag(setup.m_kind == Kind::Pad ? &input.m_padDrags[setup.m_x] : nullptr) {
  if (m_drag) m_drag->m_y = setup.m_y;
  m_input.m_pollControls.Add(Bind<&OnScreenControl::Write>(this));
}

OnScreenControl::~OnScreenControl() {
  while (IsPressed()) Release(m_fingers.back().first);
  Write();
  m_input.m_pollControls.RemoveAllOf(this);
}

void OnScreenControl::Press(int finger, Vec2 at, Vec2 centre) {
  if (IsPressed() && !m_drag) return;
  m_fingers.emplace_back(finger, at);
  m_centre = centre;
  if (m_drag) m_drag->Press(m_input.m_pointers.ToScreenFraction(at));
}

void OnScreenControl::Drag(int finger, Vec2 at) {
  for (auto& [pressed, position] : m_fingers) {
    if (pressed != finger) continue;
    if (m_drag) m_drag->Move(m_input.m_pointers.ToScreenFraction(at - position));
    position = at;
  }
}

void OnScreenControl::Release(int finger) {
  const auto released = std::erase_if(m_fingers, [finger](const auto& pressed) { return pressed.first == finger; });
  if (m_drag) m_drag->Release(int(released));
}

Vec2 OnScreenControl::Push() const {
  if (!IsPressed() || m_setup.m_kind != Kind::Stick) return {};
  return ClampLength((m_fingers.front().second - m_centre) / m_setup.m_radius, 1);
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
  if (m_drag) return;
  write(m_setup.m_x, push.x);
  write(m_setup.m_y, push.y);
}

}  // namespace Engine
