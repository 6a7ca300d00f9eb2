#include "engine/canvas/core/RectTransform.h"

#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/QuadList.h"
#include "engine/canvas/events/Handlers.h"
#include "engine/canvas/layout/Arrangement.h"
#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

#include <algorithm>

namespace Engine {
namespace {

bool IsFinite(Vec2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

template <class T> void Note(Component& component, T*& part) {
  if (T* found = part ? nullptr : dynamic_cast<T*>(&component)) part = found;
}
template <class T> void Note(Component& component, std::vector<T*>& parts) {
  if (T* found = dynamic_cast<T*>(&component)) parts.push_back(found);
}
template <class... I> bool Handles(const Component& component) { return (dynamic_cast<const I*>(&component) || ...); }

}  // namespace

RectTransform* RectTransform::Of(const Node& node) {
  for (const auto& component : node.Components()) {
    if (typeid(*component) == typeid(RectTransform)) return static_cast<RectTransform*>(component.get());
  }
  return nullptr;
}

const RectTransform::Parts& RectTransform::GetParts() {
  const auto& components = GetNode().Components();
  const auto isSame = [](const Component* seen, const std::unique_ptr<Component>& now) { return seen == now.get(); };
  if (std::equal(m_parts.m_seen.begin(), m_parts.m_seen.end(), components.begin(), components.end(), isSame)) {
    return m_parts;
  }
  m_parts = {};
  m_parts.m_seen.reserve(components.size());
  for (const auto& component : components) {
    m_parts.m_seen.push_back(component.get());
    Note(*component, m_parts.m_graphics);
    Note(*component, m_parts.m_canvas);
    Note(*component, m_parts.m_group);
    Note(*component, m_parts.m_clip);
    Note(*component, m_parts.m_arrangement);
    Note(*component, m_parts.m_preferredSizes);
    Note(*component, m_parts.m_effects);
    m_parts.m_isHandler |= Handles<IPress, IDrag, IHover, IScroll>(*component);
    m_parts.m_isSelectable |= Handles<ISelect>(*component);
  }
  return m_parts;
}

bool RectTransform::TakesPointer() {
  const Parts& parts = GetParts();
  return parts.m_isHandler || std::any_of(parts.m_graphics.begin(), parts.m_graphics.end(), [](const Graphic* graphic) {
           return graphic->IsEnabled() && graphic->m_takesPointer;
         });
}

float RectTransform::PreferredWidth() {
  float width = m_fitWidth ? 0 : m_size.x;
  for (IPreferredSize* content : GetParts().m_preferredSizes) {
    if (m_fitWidth) width = Max(width, content->PreferredWidth());
  }
  return width;
}

float RectTransform::PreferredHeight(float width) {
  float height = m_fitHeight ? 0 : m_size.y;
  for (IPreferredSize* content : GetParts().m_preferredSizes) {
    if (m_fitHeight) height = Max(height, content->PreferredHeight(width));
  }
  return height;
}

Rect RectTransform::ComputeRect(const Rect& parentRect) {
  if (m_layoutRect) return *m_layoutRect;
  const Rect anchors{parentRect.At(m_anchorMin), parentRect.At(m_anchorMax)};
  Vec2 size = anchors.Size() + m_size;
  if (m_fitWidth) size.x = PreferredWidth();
  if (m_fitHeight) size.y = PreferredHeight(size.x);
  return Rect{-Scale(size, m_pivot), Scale(size, Vec2::One - m_pivot)}.Moved(anchors.At(m_pivot));
}

void RectTransform::LayOut(const Rect& parentRect) {
  Node& node = GetNode();
  Rect rect = ComputeRect(parentRect);
  if (!IsFinite(rect.m_min) || !IsFinite(rect.m_max) || !IsFinite(m_offset)) {
    Log(LogKind::Error, "rejected a rectangle that isn't finite for " + node.Path(), this);
    Fill();
    m_fitWidth = m_fitHeight = false;
    m_pivot = {0.5f, 0.5f};
    m_layoutRect.reset();
    rect = parentRect;
  }
  const Vec2 pivot = rect.At(m_pivot);
  const Vec3 position = node.LocalPose().m_position;
  const bool wasMoved = position.x != m_lastPosition.x || position.y != m_lastPosition.y;
  if (wasMoved && !m_layoutRect) m_offset = Vec2{position.x, position.y} - pivot;
  m_layoutRect.reset();
  m_localRect = rect.Moved(-pivot);
  m_lastPosition = pivot + m_offset;
  if (m_lastPosition.x != position.x || m_lastPosition.y != position.y) {
    node.SetLocalPosition({m_lastPosition.x, m_lastPosition.y, position.z});
  }
}

Rect RectTransform::ScreenRect() const {
  if (!m_canvas) return {};
  if (m_canvas->m_space == Canvas::Space::Screen) return PlaneRect();
  Rect rect{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{0, 1}, Vec2{1, 1}}) {
    const std::optional<Vec2> pixel = m_canvas->ToScreen(m_toPlane.TransformPoint(m_localRect.At(corner)));
    if (!pixel) return {};
    rect = {Min(rect.m_min, *pixel), Max(rect.m_max, *pixel)};
  }
  return rect;
}

std::optional<Vec2> RectTransform::FromScreen(Vec2 pixel) const {
  const std::optional<Vec2> onPlane = m_canvas ? m_canvas->ToPlane(pixel) : std::nullopt;
  return onPlane ? m_toPlane.Inverse(*onPlane) : onPlane;
}

void RectTransform::WhenLoaded() {
  GetParts();  // now, so that showing the element for the first time doesn't allocate
  if (m_dock == Dock::None) return;
  constexpr Rect stretched[] = {
      {{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}, {{0, 0}, {0, 1}}, {{1, 0}, {1, 1}}, {{0, 0}, {1, 1}}};
  const int index = int(m_dock), points = int(Dock::BottomEdge);
  const Vec2 point = Vec2{float(index % 3), float(index / 3)} / 2;
  const Rect anchors = index < points ? Rect{point, point} : stretched[index - points];
  m_anchorMin = anchors.m_min;
  m_anchorMax = anchors.m_max;
  m_pivot = anchors.Centre();
}

void RectTransform::Describe(Schema<RectTransform>& s) {
  s.Fields<&RectTransform::m_anchorMin, &RectTransform::m_anchorMax, &RectTransform::m_pivot, &RectTransform::m_offset,
           &RectTransform::m_size, &RectTransform::m_fitWidth, &RectTransform::m_fitHeight, &RectTransform::m_share,
           &RectTransform::m_floats, &RectTransform::m_bleeds, &RectTransform::m_dock>();
}

}  // namespace Engine
