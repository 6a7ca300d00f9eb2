#include "engine/canvas/widgets/Slider.h"

#include "engine/canvas/core/RectTransform.h"
#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Engine {

float Slider::Allowed(float value) const {
  value = Clamp(std::isfinite(value) ? value : m_minValue, m_minValue, Max(m_minValue, m_maxValue));
  return m_wholeNumbers ? Round(value) : value;
}

void Slider::WhenWoken() {
  m_value = Allowed(m_value);
  Show();
}

void Slider::SetValue(float value) {
  value = Allowed(value);
  if (value == m_value) return;
  m_value = value;
  Show();
  m_changed.Raise(value);
}

void Slider::SetRange(float minValue, float maxValue) {
  m_minValue = minValue;
  m_maxValue = maxValue;
  SetValue(m_value);
  Show();
}

void Slider::Show() {
  const int axis = m_vertical;
  const float fraction = InverseLerp(m_minValue, m_maxValue, m_value);
  if (m_fill) {
    m_fill->m_anchorMin[axis] = 0;
    m_fill->m_anchorMax[axis] = fraction;
  }
  if (m_handle) m_handle->m_anchorMin[axis] = m_handle->m_anchorMax[axis] = fraction;
}

void Slider::WhenPressed(const PointerEvent& event) {
  Widget::WhenPressed(event);
  Follow(event.m_position);
}

void Slider::Follow(Vec2 pixel) {
  const Node* track = m_handle ? m_handle->GetNode().Parent() : &GetNode();
  const RectTransform* transform = track ? RectTransform::Of(*track) : nullptr;
  const std::optional<Vec2> at = transform ? transform->FromScreen(pixel) : std::nullopt;
  if (!at || !IsUsable()) return;
  const Rect& inside = transform->LocalRect();
  const int axis = m_vertical;
  SetValue(Lerp(m_minValue, m_maxValue, InverseLerp(inside.m_min[axis], inside.m_max[axis], (*at)[axis])));
}

/// Directions along the slider change its value. The others navigate to another widget.
bool Slider::WhenNavigated(Vec2 direction) {
  const float along = direction[m_vertical];
  if (along == 0 || !IsUsable()) return Widget::WhenNavigated(direction);
  const float range = m_maxValue - m_minValue;
  SetValue(m_value + along * (m_wholeNumbers ? Max(Round(range / 20), 1) : range / 20));
  return true;
}

std::string Slider::DebugText() const {
  const std::string locked = Widget::DebugText();
  return Format("{0}", m_value) + (locked.empty() ? "" : " " + locked);
}

void Slider::Describe(Schema<Slider>& s) {
  s.Fields<&Slider::m_minValue, &Slider::m_maxValue, &Slider::m_value, &Slider::m_wholeNumbers, &Slider::m_vertical,
           &Slider::m_changed>();
  s.Optional<&Slider::m_fill, &Slider::m_handle>();
  s.Calls<&Slider::SetValue>();
}

}  // namespace Engine
