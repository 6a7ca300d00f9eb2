#include "engine/canvas/events/Selection.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/input/Input.h"

namespace Engine {
namespace {

constexpr double RepeatDelay = 0.4, RepeatInterval = 0.12;  // seconds while the stick is held
constexpr float Unreachable = std::numeric_limits<float>::infinity();

bool CanBeSelected(Node& node) {
  bool can = false;
  EachHandler<ISelect>(&node, [&](ISelect& handler) { can |= handler.CanBeSelected(); });
  return can && Group::TakesInput(node);
}

/// Returns the side to which the stick is pushed, or (0, 0) near its centre.
Vec2 SideOf(Vec2 push) {
  if (Max(Abs(push.x), Abs(push.y)) < 0.5f) return {};
  return Abs(push.x) > Abs(push.y) ? Vec2{Sign(push.x), 0} : Vec2{0, Sign(push.y)};
}

/// Returns whether the element is scrolled out of view in a list that doesn't contain `from`. Its position then says
/// nothing about where the player sees it.
bool IsScrolledAway(const ShownElement& element, const Node& from) {
  if (!Intersection(element.m_clip, element.m_transform->PlaneRect()).IsEmpty()) return false;
  const Node* list = NearestWith<Clip>(&element.m_transform->GetNode());
  return !list || !from.IsWithin(*list);
}

/// Returns the distance in pixels, or Unreachable if `to` doesn't lie entirely on that side of `from`. What lies
/// straight ahead, such as in the same row, is always nearer than the rest.
float DistanceOfStep(const Rect& from, const Rect& to, Vec2 direction) {
  constexpr float Aside = 1e6f;
  const Vec2 gap = Max(to.m_min - from.m_max, from.m_min - to.m_max);  // negative where they overlap
  const Vec2 offset = to.Centre() - from.Centre();
  const auto [ahead, aside] = direction.x != 0 ? std::pair(gap.x, gap.y) : std::pair(gap.y, gap.x);
  if (Dot(offset, direction) <= 0 || ahead < -1) return Unreachable;  // neighbours may touch
  const float preferCentre = offset.Length() / 20;                    // decides between equally distant elements
  return Max(gap, {}).Length() + preferCentre + (aside < 0 ? 0 : Aside);
}

}  // namespace

void Selection::Select(Node* node) {
  node = NearestWith<ISelect>(node);
  if (node && !CanBeSelected(*node)) node = nullptr;
  if (Get() == node) return;
  m_hovered = m_previous = {};
  const Ref<Node> chosen = node;
  m_handlers.End(&ISelect::WhenDeselected);
  if (chosen) m_handlers.Begin(chosen.Get(), &ISelect::WhenSelected);
  m_changed.Raise(Get());
}

void Selection::SelectHovered() {
  const Ref<Node> hovered = std::exchange(m_hovered, {});
  if (hovered && Get()) Select(hovered.Get());
}

void Selection::Submit() {
  SelectHovered();
  DispatchAll<ISubmit>(NearestWith<ISubmit>(Get().Get()), &ISubmit::WhenSubmitted);
}
void Selection::Cancel() { DispatchAll<ISubmit>(NearestWith<ISubmit>(Get().Get()), &ISubmit::WhenCancelled); }

void Selection::Navigate(Vec2 direction) {
  m_isNavigating = true;
  SelectHovered();
  const Ref<Node> from = Get();
  if (!from || !from->IsActive()) return Select(First());
  bool isUsed = false;
  EachHandler<ISelect>(from.Get(), [&](ISelect& handler) { isUsed |= handler.WhenNavigated(direction); });
  if (isUsed) return;
  Node* next = Neighbour(direction);
  if (!next) return;
  Select(next);
  m_previous = from;
  m_lastStep = direction;
}

void Selection::Push(Vec2 stick, double now) {
  const Vec2 direction = SideOf(stick);
  const bool isNew = !(direction == m_direction);
  m_direction = direction;
  if (direction == Vec2() || (!isNew && now < m_nextStep)) return;
  m_nextStep = now + (isNew ? RepeatDelay : RepeatInterval);
  Navigate(direction);
}

void Selection::Update(const Input& input, double now) {
  if (m_actions.m_x != Actions::None) {
    Push({input.Push(m_actions.m_x), input.Push(m_actions.m_y)}, now);
    Push({input.Axis(m_actions.m_x), input.Axis(m_actions.m_y)}, now);  // a tap is already over, so the next one is new
  }
  if (input.WentDown(m_actions.m_submit)) Submit();
  if (input.WentDown(m_actions.m_cancel)) Cancel();
}

void Selection::CancelFor(Component& component) { m_handlers.EndFor(component, &ISelect::WhenDeselected); }

// Navigation

bool Selection::CanGoTo(const ShownElement& element) const {
  if (!element.m_transform || !element.m_transform->IsSelectable()) return false;
  Node& node = element.m_transform->GetNode();
  if (!CanBeSelected(node)) return false;
  const Vec2 centre = element.m_transform->PlaneRect().Centre();
  const std::optional<Vec2> pixel = element.m_transform->m_canvas->ToScreen(element.m_clip.Nearest(centre));
  if (!pixel) return false;
  const Canvases::Hit hit = m_canvases.HitAt(*pixel);
  const Node* target = element.m_clip.Contains(centre) ? &node : NearestWith<Clip>(&node);
  return hit.m_takesInput && hit.m_transform && target && hit.m_transform->GetNode().IsWithin(*target);
}

Node* Selection::First() const {
  const auto layers = m_canvases.Layers();
  for (size_t i = layers.size(); i-- > 0;) {
    for (const ShownElement& element : layers[i]->m_elements) {
      if (CanGoTo(element)) return &element.m_transform->GetNode();
    }
  }
  return nullptr;
}

/// Returns the nearest element on that side. A step back leads to the previous one, even if another one is nearer. Null
/// if there is no element on that side.
Node* Selection::Neighbour(Vec2 direction) const {
  const RectTransform* from = RectTransform::Of(*Get());
  if (!from) return nullptr;
  const Node* previous = direction == -m_lastStep ? m_previous.Get() : nullptr;
  Node* best = nullptr;
  float shortest = Unreachable;
  for (const Layer* layer : m_canvases.Layers()) {
    for (const ShownElement& element : layer->m_elements) {
      if (!element.m_transform || !element.m_transform->IsSelectable() || element.m_transform == from) continue;
      float distance = DistanceOfStep(from->ScreenRect(), element.m_transform->ScreenRect(), direction);
      if (distance < Unreachable && &element.m_transform->GetNode() == previous) distance = 0;
      if (distance >= shortest || !CanGoTo(element) || IsScrolledAway(element, from->GetNode())) continue;
      best = &element.m_transform->GetNode();
      shortest = distance;
    }
  }
  return best;
}

}  // namespace Engine
