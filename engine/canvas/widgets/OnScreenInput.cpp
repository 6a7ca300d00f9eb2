#include "engine/canvas/widgets/OnScreenInput.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

void OnScreenInput::WhenEnabled() {
  if (Input* input = GetWorld().Get<Input>()) {
    m_control.emplace(*input, OnScreenControl::Setup{m_kind, m_press, m_x, m_y, m_radius});
  }
}

Vec2 OnScreenInput::PositionOf(const PointerEvent& event) const {
  const RectTransform* transform = m_kind == OnScreenControl::Kind::Stick ? RectTransform::Of(GetNode()) : nullptr;
  const std::optional<Vec2> at = transform ? transform->FromScreen(event.m_position) : std::nullopt;
  return at ? *at - transform->LocalRect().Centre() : event.m_position;
}

void OnScreenInput::MoveKnob() {
  if (m_knob) m_knob->m_offset = m_control->Push() * m_radius;
}

void OnScreenInput::WhenPressed(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Press(event.m_pointer, PositionOf(event));
  MoveKnob();
  Device* device = GetWorld().Get<Device>();
  if (device && m_endless && event.m_isMouse) device->SetMouseEndless(true);
}

void OnScreenInput::WhenDragged(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Drag(event.m_pointer, PositionOf(event));
  MoveKnob();
}

void OnScreenInput::WhenReleased(const PointerEvent& event) {
  if (!m_control) return;
  m_control->Release(event.m_pointer);
  MoveKnob();
  Device* device = GetWorld().Get<Device>();
  if (device && m_endless && event.m_isMouse) device->SetMouseEndless(false);
}

void OnScreenInput::Describe(Schema<OnScreenInput>& s) {
  s.Fields<&OnScreenInput::m_kind, &OnScreenInput::m_press, &OnScreenInput::m_x, &OnScreenInput::m_y,
           &OnScreenInput::m_radius>();
  s.Optional<&OnScreenInput::m_knob>();
  s.Fields<&OnScreenInput::m_endless>();
}

}  // namespace Engine
