#include "engine/input/Pointers.h"

#include <algorithm>

namespace Engine {

bool Pointers::Apply(const InputEvent& event) {
  if (event.m_kind == InputKind::FingerDown) {
    const auto free = std::find_if(m_fingers.begin(), m_fingers.end(), [](const Finger& f) { return !f.m_down; });
    if (free == m_fingers.end()) return true;
    free->m_position = ToPixels(event.m_position);
    Press(*free, event.m_device);
    return true;
  }
  if (event.m_kind == InputKind::FingerMove || event.m_kind == InputKind::FingerUp) {
    for (Finger& finger : m_fingers) {
      if (!finger.m_down || finger.m_source != event.m_device) continue;
      if (event.m_kind == InputKind::FingerMove) {
        Move(finger, event.m_position);
      } else {
        Release(finger, PointerEvent::Kind::Release);
      }
    }
    return true;
  }
  return ApplyMouse(event);
}

bool Pointers::ApplyMouse(const InputEvent& event) {
  const bool isPoint = event.m_kind == InputKind::Point;
  const bool isChange = event.m_kind == InputKind::Change;
  const bool isButton = isChange && event.m_element == Element::MouseLeft;
  const bool isWheel = isChange && (event.m_element == Element::MouseWheel || event.m_element == Element::MouseWheelX);
  if (!isPoint && !isButton && !isWheel) return false;

  Finger& finger = m_fingers[0];
  if (finger.m_down && finger.m_source != Mouse) return true;
  finger.m_source = Mouse;
  if (isButton && event.m_value == 0) {
    if (finger.m_down) Release(finger, PointerEvent::Kind::Release);
  } else if (m_device.GetCursor() == Cursor::Locked) {
    return true;
  } else if (isButton) {
    if (!finger.m_down) Press(finger, Mouse);
  } else if (isPoint) {
    const bool isEndless = m_device.IsMouseEndless();
    Move(finger, isEndless ? ToScreenFraction(finger.m_position) + event.m_movement : event.m_position);
  } else {
    const bool sideways = event.m_element == Element::MouseWheelX;
    Emit(PointerEvent::Kind::Scroll, finger, sideways ? Vec2{event.m_value, 0} : Vec2{0, event.m_value});
  }
  return true;
}

void Pointers::CancelAll() {
  for (Finger& finger : m_fingers) {
    if (finger.m_down) Release(finger, PointerEvent::Kind::Cancel);
  }
}

void Pointers::CancelMouse() {
  if (m_fingers[0].m_down && m_fingers[0].m_source == Mouse) Release(m_fingers[0], PointerEvent::Kind::Cancel);
}

void Pointers::Press(Finger& finger, int source) {
  finger.m_down = true;
  finger.m_source = source;
  m_isTouchInUse = source != Mouse;
  Emit(PointerEvent::Kind::Press, finger);
}

void Pointers::Release(Finger& finger, PointerEvent::Kind how) {
  finger.m_down = false;
  Emit(how, finger);
}

void Pointers::Move(Finger& finger, Vec2 screenFraction) {
  const Vec2 to = ToPixels(screenFraction), movement = to - finger.m_position;
  if (movement == Vec2()) return;
  finger.m_position = to;
  Emit(PointerEvent::Kind::Move, finger, movement);
}

void Pointers::Emit(PointerEvent::Kind kind, Finger& finger, Vec2 movement) {
  m_changed.Raise({kind, int(&finger - m_fingers.data()), finger.m_position, movement, finger.m_source == Mouse});
}

Vec2 Pointers::ToPixels(Vec2 screenFraction) const {
  const ScreenSize size = m_device.GetScreen().m_size;
  return {screenFraction.x * float(size.m_width), screenFraction.y * float(size.m_height)};
}

Vec2 Pointers::ToScreenFraction(Vec2 pixels) const {
  const ScreenSize size = m_device.GetScreen().m_size;
  return {pixels.x / float(size.m_width), pixels.y / float(size.m_height)};
}

}  // namespace Engine
