#pragma once
#include "engine/canvas/events/Handlers.h"
#include "engine/input/OnScreenControl.h"
#include "engine/object/Component.h"

#include <optional>

namespace Engine {

class RectTransform;

/// Makes its element a stick, pad or button of the on-screen controller (engine/input/OnScreenControl.h).
class OnScreenInput : public Component, public IPress, public IDrag {
public:
  OnScreenControl::Kind m_kind = OnScreenControl::Kind::Button;
  Element m_press = Element::None, m_x = Element::None, m_y = Element::None;  // input elements that it sets
  /// Radius of a stick, in units of the canvas.
  float m_radius = 100;
  Ref<RectTransform> m_knob;  // follows the finger on a stick
  /// Whether the mouse can drag further than the screen is wide. The cursor is hidden meanwhile.
  bool m_endless = false;

  void WhenPressed(const PointerEvent& event) override;
  void WhenReleased(const PointerEvent& event) override;
  void WhenDragged(const PointerEvent& event) override;
  static void Describe(Schema<OnScreenInput>&);

protected:
  void WhenEnabled() override;
  void WhenDisabled() override { m_control.reset(); }

private:
  /// Returns the event's position: for a stick in units of the canvas, relative to the element's centre, otherwise in
  /// pixels.
  Vec2 PositionOf(const PointerEvent& event) const;
  void MoveKnob();

  std::optional<OnScreenControl> m_control;
};

}  // namespace Engine
