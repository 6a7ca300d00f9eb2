#include "engine/canvas/events/PointerRouter.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

constexpr float DragThreshold = 2;       // mm that a finger may move during a click, because fingers shake
constexpr float DoubleTapDistance = 10;  // mm between the taps of a finger; a mouse stays within the drag threshold
constexpr double DoubleClickTime = 0.4;  // seconds

/// Converts an event to a cancellation, for presses and drags that end because a component was disabled or another one
/// took over.
PointerEvent Cancelled(PointerEvent event) {
  event.m_kind = PointerEvent::Kind::Cancel;
  event.m_movement = {};
  return event;
}

float ToPixels(float millimetres, const World& world) {
  const Device* device = world.Get<Device>();
  return millimetres / 25.4f * (device ? device->GetScreen().m_dotsPerInch : 96);
}

}  // namespace

Node* PointerRouter::NodeAt(Vec2 pixel) const {
  const Canvases::Hit hit = m_canvases.HitAt(pixel);
  return hit.m_takesInput && hit.m_transform ? &hit.m_transform->GetNode() : nullptr;
}

void PointerRouter::Apply(const PointerEvent& raw) {
  if (size_t(raw.m_pointer) >= m_fingers.size()) return;
  PointerEvent event = raw;
  Finger& finger = m_fingers[size_t(event.m_pointer)];
  const bool isPress = event.m_kind == PointerEvent::Kind::Press;
  if (isPress) finger.m_pressedAt = event.m_position;
  event.m_isDrag = (!isPress && finger.m_last.m_isDrag) ||
                   Distance(event.m_position, finger.m_pressedAt) >= ToPixels(DragThreshold, m_canvases.GetWorld());
  finger.m_last = event;
  switch (event.m_kind) {
    case PointerEvent::Kind::Press: return Press(finger, event);
    case PointerEvent::Kind::Move: return Drag(finger, event);
    case PointerEvent::Kind::Scroll:
      return DispatchAll<IScroll>(NearestWith<IScroll>(NodeAt(event.m_position)), &IScroll::WhenScrolled, event);
    default: return Release(finger, event);
  }
}

void PointerRouter::Press(Finger& finger, const PointerEvent& event) {
  Release(finger, Cancelled(event));  // only has an effect if a release event was lost
  if (IgnoresPressAt(event.m_position)) return;
  const Ref<Node> node = NodeAt(event.m_position);
  finger.m_mayClick = true;
  finger.m_dragTarget = NearestWith<IDrag>(node.Get());
  Hover(finger, event, node.Get());
  m_canvases.m_selection.SetNavigating(false);
  m_canvases.m_selection.Select(node.Get());
  finger.m_press.Begin(NearestWith<IPress>(node.Get()), &IPress::WhenPressed, event);
}

bool PointerRouter::IgnoresPressAt(Vec2 pixel) const {
  World& world = m_canvases.GetWorld();
  return world.GetTime().RealTotal() < m_lastClick.m_time + DoubleClickTime &&
         Distance(pixel, m_lastClick.m_position) < ToPixels(m_lastClick.m_reach, world) &&
         NearestWith<IPress>(NodeAt(m_lastClick.m_position)) != m_lastClick.m_node.Get();
}

void PointerRouter::Drag(Finger& finger, const PointerEvent& event) {
  if (!IsNudge(event)) Hover(finger, event, NodeAt(event.m_position));
  if (finger.m_dragTarget && !finger.m_drag.GetNode()) {
    const bool isPressed = finger.m_dragTarget == finger.m_press.GetNode();
    if (!isPressed && !event.m_isDrag) return;
    if (!isPressed) {
      finger.m_mayClick = false;
      finger.m_press.End(&IPress::WhenReleased, Cancelled(event));
    }
    finger.m_drag.Begin(finger.m_dragTarget.Get(), &IDrag::WhenDragBegins, event);
  }
  finger.m_drag.Each(&IDrag::WhenDragged, event);
}

void PointerRouter::Release(Finger& finger, const PointerEvent& event) {
  finger.m_dragTarget = {};
  finger.m_drag.End(&IDrag::WhenDragEnds, event);
  const Ref<Node> pressed = finger.m_press.GetNode();
  finger.m_press.End(&IPress::WhenReleased, event);
  if (!event.m_isMouse) finger.m_hover.End(&IHover::WhenLeft, event);
  if (!pressed || !finger.m_mayClick || event.m_kind != PointerEvent::Kind::Release) return;
  if (pressed != NearestWith<IPress>(NodeAt(event.m_position))) return;
  m_lastClick = {pressed, event.m_position, event.m_isMouse ? DragThreshold : DoubleTapDistance,
                 m_canvases.GetWorld().GetTime().RealTotal()};
  DispatchAll<IPress>(pressed.Get(), &IPress::WhenClicked, event);
}

/// Returns whether the mouse moves while another device counts as the one in use, as after a knock against the table.
/// The next press on a gamepad must act on the selected element then, not on the one that happens to be under the
/// mouse.
bool PointerRouter::IsNudge(const PointerEvent& event) const {
  const Input* input = m_canvases.GetWorld().Get<Input>();
  const Controller* used = event.m_isMouse && input ? input->LastActive() : nullptr;
  return used && used->m_kind != ControllerKind::Mouse;
}

void PointerRouter::Hover(Finger& finger, const PointerEvent& event, Node* node) {
  const Ref<Node> entered = NearestWith<IHover>(node);
  if (entered == finger.m_hover.GetNode()) return;
  finger.m_hover.End(&IHover::WhenLeft, event);
  if (entered) finger.m_hover.Begin(entered.Get(), &IHover::WhenEntered, event);
}

void PointerRouter::UpdateHover() {
  Finger& mouse = m_fingers[0];
  if (!mouse.m_last.m_isMouse || !mouse.m_hover.GetNode()) return;
  const Node* entered = NearestWith<IHover>(NodeAt(mouse.m_last.m_position));
  if (entered != mouse.m_hover.GetNode().Get()) mouse.m_hover.End(&IHover::WhenLeft, mouse.m_last);
}

void PointerRouter::Click(Node& node) {
  const Ref<Node> target = NearestWith<IPress>(&node);
  if (!target || !target->IsActive() || !Group::TakesInput(*target)) return;
  const RectTransform* transform = RectTransform::Of(node);
  const PointerEvent at{.m_kind = PointerEvent::Kind::Release,
                        .m_position = transform ? transform->ScreenRect().Centre() : Vec2()};
  HandlerSet<IPress> press;
  press.Begin(target.Get(), &IPress::WhenPressed, at);
  press.End(&IPress::WhenReleased, at);
  DispatchAll<IPress>(target.Get(), &IPress::WhenClicked, at);
}

void PointerRouter::CancelFor(Component& component) {
  for (Finger& finger : m_fingers) {
    const PointerEvent event = Cancelled(finger.m_last);
    if (finger.m_drag.EndFor(component, &IDrag::WhenDragEnds, event)) finger.m_dragTarget = {};
    finger.m_press.EndFor(component, &IPress::WhenReleased, event);
    finger.m_hover.EndFor(component, &IHover::WhenLeft, event);
  }
}

}  // namespace Engine
