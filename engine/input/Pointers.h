#pragma once
#include "engine/device/Device.h"
#include "engine/event/Event.h"

#include <array>

namespace Engine {

/// What a finger does. Places are in pixels from the lower left corner of the screen.
struct PointerEvent {
  enum class Kind : uint8_t {
    Move,
    Press,
    Release,
    Cancel,  // lifted without having meant anything by it
    Scroll,  // m_movement tells the turns of the wheel
  };
  Kind m_kind = Kind::Move;
  int m_pointer = 0;
  Vec2 m_position, m_movement;
  bool m_isMouse = false;
  /// Set by the PointerRouter: the finger has moved further than a shaky one does, so this is no tap any more.
  bool m_isDrag = false;
};

/// The fingers on the screen, each with the smallest number that is free. While none of them has number 0, the mouse
/// does; it moves without being pressed, too. A locked cursor is no finger.
class Pointers {
public:
  static constexpr size_t MaxCount = 10;

  explicit Pointers(const Device& device) : m_device(device) {}

  /// False when the event has nothing to do with pointers.
  bool Apply(const InputEvent& event);
  void CancelAll();

  bool IsDown(int pointer) const { return m_fingers[size_t(pointer)].m_down; }
  Vec2 Position(int pointer = 0) const { return m_fingers[size_t(pointer)].m_position; }
  Vec2 PartsOfScreen(Vec2 pixels) const;
  /// Whether the latest press came from a finger, not from the mouse.
  bool IsTouchInUse() const { return m_isTouchInUse; }
  Event<const PointerEvent&> m_changed;

private:
  struct Finger {
    bool m_down = false;
    int m_source = 0;
    Vec2 m_position;
  };
  static constexpr int Mouse = -1;  // as a source

  bool ApplyMouse(const InputEvent& event);
  void Emit(PointerEvent::Kind kind, Finger& finger, Vec2 movement = {});
  void Move(Finger& finger, Vec2 partsOfScreen);
  void Press(Finger& finger, int source);
  void Lift(Finger& finger, PointerEvent::Kind how);
  Vec2 Pixels(Vec2 partsOfScreen) const;

  const Device& m_device;
  std::array<Finger, MaxCount> m_fingers;
  bool m_isTouchInUse = false;
};

}  // namespace Engine
