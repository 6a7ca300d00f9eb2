#pragma once
#include "engine/device/Device.h"
#include "engine/event/Event.h"

#include <array>

namespace Engine {

/// An event of a finger or the mouse. Positions are in pixels from the lower left corner of the screen.
struct PointerEvent {
  enum class Kind : uint8_t {
    Move,
    Press,
    Release,
    Cancel,  // ends a press that must not count as a click
    Scroll,  // m_movement is the movement of the wheel in notches
  };
  Kind m_kind = Kind::Move;
  int m_pointer = 0;
  Vec2 m_position, m_movement;
  bool m_isMouse = false;
  /// Set by PointerRouter: since the press, the pointer has moved too far for a tap.
  bool m_isDrag = false;
};

/// The fingers on the screen. Each gets the smallest free number. The mouse is pointer 0 while no finger has this
/// number, and also moves without being pressed. A locked cursor doesn't count as a pointer.
class Pointers {
public:
  static constexpr size_t MaxCount = 10;

  explicit Pointers(const Device& device) : m_device(device) {}

  /// Returns false if the event doesn't concern pointers.
  bool Apply(const InputEvent& event);
  void CancelAll();
  void CancelMouse();

  Vec2 Position(int pointer = 0) const { return m_fingers[size_t(pointer)].m_position; }
  Vec2 ToScreenFraction(Vec2 pixels) const;
  /// Returns whether the last press came from a finger, not from the mouse.
  bool IsTouchInUse() const { return m_isTouchInUse; }
  Event<const PointerEvent&> m_changed;

private:
  struct Finger {
    bool m_down = false;
    int m_source = 0;
    Vec2 m_position;
  };
  static constexpr int Mouse = -1;  // value of Finger::m_source for the mouse

  bool ApplyMouse(const InputEvent& event);
  void Emit(PointerEvent::Kind kind, Finger& finger, Vec2 movement = {});
  void Move(Finger& finger, Vec2 screenFraction);
  void Press(Finger& finger, int source);
  void Release(Finger& finger, PointerEvent::Kind how);
  Vec2 ToPixels(Vec2 screenFraction) const;

  const Device& m_device;
  std::array<Finger, MaxCount> m_fingers;
  bool m_isTouchInUse = false;
};

}  // namespace Engine
