#pragma once
#include "engine/device/Element.h"
#include "engine/math/Vec2.h"

namespace Engine {

/// The position that fingers drag on on-screen pads. All fingers move it together, also those on different pads for the
/// same elements. It begins where the first of them was, so it never jumps from one finger to another.
class PadDrag {
public:
  void Press(Vec2 at) {
    ++m_fingers;
    if (m_phase == Phase::Ended) m_phase = Phase::Dragged;  // continues the drag
    if (m_phase != Phase::None) return;
    m_phase = Phase::Begun;
    m_begin = m_at = at;
  }
  void Move(Vec2 by) { m_at += by; }
  void Release(int fingers) { m_fingers -= fingers; }

  /// Returns false while there is nothing to show.
  bool HasNext() const { return m_phase != Phase::None; }
  /// Returns the position to show in this frame, or 0 after the end. The first frame shows where the drag began, and
  /// the position stays for one more frame when the last finger was lifted. Otherwise, the game would miss how far the
  /// fingers moved in these two frames, which is most of a quick swipe.
  Vec2 Next() {
    const Phase phase = m_phase;
    if (phase == Phase::Begun) m_phase = Phase::Dragged;
    if (phase == Phase::Dragged && m_fingers == 0) m_phase = Phase::Ended;
    if (phase == Phase::Ended) m_phase = Phase::None;
    return phase == Phase::Begun ? m_begin : phase == Phase::Dragged ? m_at : Vec2();
  }

  Element m_y = Element::None;  // shows the y coordinate

private:
  /// What Next returns next: nothing, m_begin, m_at or 0.
  enum class Phase { None, Begun, Dragged, Ended };

  Phase m_phase = Phase::None;
  int m_fingers = 0;
  Vec2 m_begin, m_at;  // fractions of the screen, so that the view stays when the window's size changes
};

}  // namespace Engine
