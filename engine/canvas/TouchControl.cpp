#include "engine/canvas/TouchControl.h"

#include "engine/canvas/Rect.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

void TouchControl::WhenEnabled() {
  if (Input* input = GetWorld().Get<Input>()) {
    m_control.emplace(*input, OnScreenControl::Setup{m_kind, m_press, m_x, m_y, m_radius});
  }
}

Vec2 TouchControl::PlaceOf(const PointerEvent& event) const {
  const Rect* rect = m_kind == OnScreenControl::Kind::Stick ? Rect::Of(GetNode()) : nullptr;
  const std::optional<Vec2> at = rect ? rect->FromScreen(event.m_position) : std::nullopt;
  return at ? *at - rect->Inside().Centre() : event.m_position;
}

void TouchControl::MoveKnob() {
  if (m_knob) m_knob->m_offset = m_control->Push() * m_radius;
}

void TouchControl::WhenPressed(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Press(event.m_pointer, PlaceOf(event));
  MoveKnob();
}

void TouchControl::WhenDragged(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Drag(event.m_pointer, PlaceOf(event));
  MoveKnob();
}

void TouchControl::WhenReleased(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Release(event.m_pointer);
  MoveKnob();
}

void TouchControl::Describe(Schema<TouchControl>& s) {
  s.Fields<&TouchControl::m_kind, &TouchControl::m_press, &TouchControl::m_x, &TouchControl::m_y,
           &TouchControl::m_radius>();
  s.Optional<&TouchControl::m_knob>();
}

}  // namespace Engine
