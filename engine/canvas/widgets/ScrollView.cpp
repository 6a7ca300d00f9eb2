#include "engine/canvas/widgets/ScrollView.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

// ScrollBar

void ScrollBar::SetPosition(float position) {
  position = Clamp01(position);
  if (position == m_position) return;
  m_position = position;
  Show();
  m_changed.Raise(position);
}

void ScrollBar::SetVisibleFraction(float fraction) {
  m_visibleFraction = Clamp(fraction, 0.1f, 1);  // the handle is always large enough for a finger
  Show();
}

void ScrollBar::Show() {
  if (!m_handle) return;
  const int axis = m_vertical;
  const float begin = m_position * (1 - m_visibleFraction);
  m_handle->m_anchorMin[axis] = begin;
  m_handle->m_anchorMax[axis] = begin + m_visibleFraction;
}

float ScrollBar::PositionAt(Vec2 pixel) const {
  const RectTransform* transform = RectTransform::Of(GetNode());
  const std::optional<Vec2> at = transform ? transform->FromScreen(pixel) : std::nullopt;
  if (!at) return 0;
  const int axis = m_vertical;
  return InverseLerp(transform->LocalRect().m_min[axis], transform->LocalRect().m_max[axis], (*at)[axis]);
}

/// If the press isn't on the handle, the handle's centre jumps to the pointer.
void ScrollBar::WhenPressed(const PointerEvent& event) {
  Widget::WhenPressed(event);
  const float begin = m_position * (1 - m_visibleFraction);
  m_grip = PositionAt(event.m_position) - begin;
  if (m_grip < 0 || m_grip > m_visibleFraction) m_grip = m_visibleFraction / 2;
  WhenDragged(event);
}

void ScrollBar::WhenDragged(const PointerEvent& event) {
  const float free = 1 - m_visibleFraction;
  if (free > 0 && IsUsable()) SetPosition((PositionAt(event.m_position) - m_grip) / free);
}

std::string ScrollBar::DebugText() const { return Format("{0:0.##}", m_position); }

void ScrollBar::Describe(Schema<ScrollBar>& s) {
  s.Fields<&ScrollBar::m_position, &ScrollBar::m_vertical, &ScrollBar::m_changed>();
  s.Optional<&ScrollBar::m_handle>();
  s.Calls<&ScrollBar::SetPosition>();
}

// ScrollView

Rect ScrollView::Viewport() const {
  const RectTransform* transform = RectTransform::Of(GetNode());
  return transform ? transform->LocalRect() : Rect();
}

/// Returns the content's rectangle relative to the view's pivot.
Rect ScrollView::Content() const {
  const Vec3 at = m_content->GetNode().LocalPose().m_position;
  return m_content->LocalRect().Moved({at.x, at.y});
}

Vec2 ScrollView::Position() const {
  if (!m_content) return {0, 1};
  const Rect view = Viewport(), content = Content();
  const Vec2 free = content.Size() - view.Size(), before = view.m_min - content.m_min;
  return {free.x > 0 ? Clamp01(before.x / free.x) : 0, free.y > 0 ? Clamp01(before.y / free.y) : 1};
}

void ScrollView::SetPosition(Vec2 position) {
  if (!m_content) return;
  const Rect view = Viewport(), content = Content();
  const Vec2 free = Max(content.Size() - view.Size(), {});
  m_speed = {};
  Move(view.m_min - Scale(free, position) - content.m_min);
}

/// Moves the content, but not beyond its ends. Content smaller than the view stays at the upper left.
void ScrollView::Move(Vec2 by) {
  if (!m_content) return;
  const Rect view = Viewport(), content = Content();
  if (view.IsEmpty()) return;  // empty before the first layout
  const auto allowed = [&](int axis, bool mayGo) {
    const float toStart = view.m_min[axis] - content.m_min[axis], toEnd = view.m_max[axis] - content.m_max[axis];
    if (!mayGo) return 0.0f;
    if (toEnd >= toStart) return axis == 0 ? toStart : toEnd;
    return Clamp(by[axis], toEnd, toStart);
  };
  const Vec2 step{allowed(0, m_horizontal), allowed(1, m_vertical)};
  if (step.x == 0 && step.y == 0) return;
  Node& node = m_content->GetNode();
  const Vec3 at = node.LocalPose().m_position;
  node.SetLocalPosition({at.x + step.x, at.y + step.y, at.z});
}

void ScrollView::ScrollTo(const RectTransform& element) {
  const RectTransform* transform = RectTransform::Of(GetNode());
  if (!transform || !m_content || transform->Size().x <= 0) return;
  const float unit = transform->ScreenRect().Size().x / transform->Size().x;
  if (unit <= 0) return;
  // Measures from the content's corner, because the content may have moved since the last layout.
  const Vec2 corner = m_content->ScreenRect().m_min, start = Content().m_min;
  const Rect view = Viewport(), pixels = element.ScreenRect();
  const Rect seen{start + (pixels.m_min - corner) / unit, start + (pixels.m_max - corner) / unit};
  const auto distance = [&](int axis) {
    const float around = Clamp((view.Size()[axis] - seen.Size()[axis]) / 2, 0, view.Size()[axis] / 4);
    const float low = seen.m_min[axis] - around, high = seen.m_max[axis] + around;
    if (high > view.m_max[axis]) return view.m_max[axis] - high;
    return Max(view.m_min[axis] - low, 0);
  };
  m_speed = {};
  Move({distance(0), distance(1)});
}

void ScrollView::WhenEnabled() {
  Canvases::Of(GetWorld()).m_selection.m_changed.Add(Bind<&ScrollView::WhenSelectionChanged>(this));
  for (const Ref<ScrollBar>& bar : {m_horizontalBar, m_verticalBar}) {
    if (!bar) continue;
    bar->m_changed.Add(Bind(this, [this, axis = int(bar->m_vertical)](float position) {
      Vec2 target = Position();
      if (Abs(target[axis] - position) < 1e-4f) return;
      target[axis] = position;
      SetPosition(target);
    }));
  }
}

void ScrollView::WhenDisabled() {
  Canvases::Of(GetWorld()).m_selection.m_changed.RemoveAllOf(this);
  if (m_horizontalBar) m_horizontalBar->m_changed.RemoveAllOf(this);
  if (m_verticalBar) m_verticalBar->m_changed.RemoveAllOf(this);
  m_finger.reset();
  m_speed = {};
}

void ScrollView::WhenSelectionChanged(Ref<Node> selected) {
  const RectTransform* transform =
      selected && m_content && selected->IsWithin(m_content->GetNode()) ? RectTransform::Of(*selected) : nullptr;
  if (transform && Canvases::Of(GetWorld()).m_selection.IsNavigating()) ScrollTo(*transform);
}

void ScrollView::WhenDragBegins(const PointerEvent& event) {
  if (m_finger) return;
  m_finger = event.m_pointer;
  m_speed = m_dragged = {};
}

void ScrollView::WhenDragged(const PointerEvent& event) {
  if (!m_finger) WhenDragBegins(event);  // this finger was ignored while another one was down
  const RectTransform* transform = RectTransform::Of(GetNode());
  if (!transform || m_finger != event.m_pointer) return;
  const auto now = transform->FromScreen(event.m_position),
             before = transform->FromScreen(event.m_position - event.m_movement);
  if (!now || !before) return;
  m_dragged += *now - *before;
  Move(*now - *before);
}

void ScrollView::WhenDragEnds(const PointerEvent& event) {
  if (m_finger == event.m_pointer) m_finger.reset();
}

void ScrollView::WhenScrolled(const PointerEvent& event) {
  m_speed = {};
  // A vertical mouse wheel also scrolls a view that only scrolls horizontally.
  const bool isSideways = m_horizontal && !m_vertical;
  const Vec2 turned = event.m_movement;
  Move(Vec2{isSideways ? turned.y - turned.x : -turned.x, -turned.y} * m_wheelStep);
}

void ScrollView::EachLateFrame() {
  if (!m_content) return;
  const float seconds = GetWorld().GetTime().RealDelta();
  if (m_finger) {
    // The mean of recent frames, because at a high frame rate the finger moves only in some of them.
    if (seconds > 0) m_speed = Lerp(m_speed, m_dragged / seconds, 1 - std::exp2(-60 * seconds));
    m_dragged = {};
  } else if (m_speed.SquaredLength() > 100) {
    Move(m_speed * seconds);
    m_speed *= std::exp(-3 * seconds);
  } else {
    Move({});  // the content may have become smaller
  }
  const Vec2 position = Position(), inView = Viewport().Size(), contentSize = Content().Size();
  const auto show = [&](const Ref<ScrollBar>& bar, int axis) {
    if (!bar) return;
    bar->SetVisibleFraction(contentSize[axis] > 0 ? inView[axis] / contentSize[axis] : 1);
    bar->SetPosition(position[axis]);
  };
  show(m_horizontalBar, 0);
  show(m_verticalBar, 1);
  if (position == m_lastPosition) return;
  m_lastPosition = position;
  m_changed.Raise(position);
}

std::string ScrollView::DebugText() const {
  const Vec2 position = Position();
  return m_horizontal ? Format("{0:0.##} {1:0.##}", position.x, position.y) : Format("{0:0.##}", position.y);
}

void ScrollView::Describe(Schema<ScrollView>& s) {
  s.Fields<&ScrollView::m_content, &ScrollView::m_horizontal, &ScrollView::m_vertical, &ScrollView::m_wheelStep,
           &ScrollView::m_changed>();
  s.Optional<&ScrollView::m_horizontalBar, &ScrollView::m_verticalBar>();
}

}  // namespace Engine
