#include "engine/canvas/widgets/Widget.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

bool Widget::IsUsable() const { return !m_locked && IsActive() && Group::TakesInput(GetNode()); }

void Widget::WhenEntered(const PointerEvent&) {
  m_isHovered = true;
  if (CanBeSelected()) Canvases::Of(GetWorld()).m_selection.m_hovered = &GetNode();
}

void Widget::WhenLeft(const PointerEvent&) {
  m_isHovered = false;
  Ref<Node>& hovered = Canvases::Of(GetWorld()).m_selection.m_hovered;
  if (hovered == &GetNode()) hovered = {};
}

bool Widget::WhenNavigated(Vec2 direction) {
  const Ref<Node>& next = direction.x > 0 ? m_right : direction.x < 0 ? m_left : direction.y > 0 ? m_up : m_down;
  if (!next || !next->IsActive()) return false;
  if (const Ref<Widget> widget = next->Find<Widget>(); widget && !widget->CanBeSelected()) return false;
  Canvases::Of(GetWorld()).m_selection.Select(next.Get());
  return true;
}

Colour Widget::ShadeNow() const {
  const RectTransform* transform = RectTransform::Of(GetNode());
  if (m_locked || (transform && !transform->TakesInput())) return m_unusable;
  if (m_isPressed) return m_pressed;
  if (m_isSelected && Canvases::Of(GetWorld()).m_selection.IsNavigating()) return m_selected;
  return m_isHovered ? m_hovered : m_normal;
}

void Widget::EachLateFrame() {
  const Colour shade = ShadeNow();
  if (shade == m_shade) return;
  m_shade = shade;
  if (!m_picture) m_picture = GetNode().Find<Graphic>();
  if (m_picture) m_picture->Fade(shade, m_fadeSeconds);
}

void Widget::Describe(Schema<Widget>& s) {
  s.Fields<&Widget::m_locked, &Widget::m_selectable, &Widget::m_normal, &Widget::m_hovered, &Widget::m_pressed,
           &Widget::m_selected, &Widget::m_unusable, &Widget::m_fadeSeconds>();
  s.Optional<&Widget::m_picture, &Widget::m_up, &Widget::m_down, &Widget::m_left, &Widget::m_right>();
}

// Button

void Button::Click() {
  if (IsUsable()) m_clicked.Raise();
}

void Button::Describe(Schema<Button>& s) {
  s.Fields<&Button::m_clicked>();
  s.Calls<&Button::Click>();
}

// Toggle

void Toggle::SetOn(bool on) {
  if (on == m_isOn) return;
  m_isOn = on;
  ShowMark();
  m_changed.Raise(on);
}

void Toggle::ShowMark() {
  if (m_mark) m_mark->SetActive(m_isOn);
}

std::string Toggle::DebugText() const {
  const std::string locked = Widget::DebugText();
  return (m_isOn ? "on" : "off") + (locked.empty() ? "" : " " + locked);
}

void Toggle::Describe(Schema<Toggle>& s) {
  s.Named<&Toggle::m_isOn>("on");
  s.Fields<&Toggle::m_changed>();
  s.Optional<&Toggle::m_mark>();
  s.Calls<&Toggle::SetOn>();
}

}  // namespace Engine
