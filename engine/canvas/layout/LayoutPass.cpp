#include "engine/canvas/layout/LayoutPass.h"

#include "engine/canvas/core/Group.h"
#include "engine/canvas/layout/Arrangement.h"

namespace Engine {
namespace {

Rect& RectOf(Node& node) {
  if (Rect* rect = Rect::Of(node)) return *rect;
  Rect* made = node.Add<Rect>();
  made->Fill();
  return *made;
}

/// Returns the part of the screen in which a canvas lays out its elements, in pixels. It is the whole screen, unless
/// the anchors of the canvas are apart.
Area PartOfScreen(const Rect& rect, Vec2 screen) {
  const Area anchors{rect.m_anchorMin, rect.m_anchorMax};
  return anchors.IsEmpty() ? Area{{}, screen} : Area{Scale(anchors.m_min, screen), Scale(anchors.m_max, screen)};
}

/// Places the node of a canvas on the screen in world space as well, with one unit per pixel.
void PutOnScreen(Node& node, const Pose& pose) {
  const Pose present = node.WorldPose();
  if (present.m_position == pose.m_position && present.m_scale == pose.m_scale && present.m_rotation == Quat()) return;
  node.SetWorldPose(pose);
}

}  // namespace

void LayoutPass::LayOut(Canvas& root, int place) {
  m_root = &root;
  m_place = place;
  Node& node = root.GetNode();
  Rect& rect = RectOf(node);
  Frame frame{.m_layer = &m_canvases.AddLayer(root, place, 0), .m_rules = {.m_clip = Area::Everywhere}};
  Vec2 size = rect.m_size;
  if (root.m_space == Canvas::Space::Screen) {
    const Area part = PartOfScreen(rect, m_screen);
    const float scale = root.ScaleOn(root.m_fits ? part.Size() : m_screen);
    const Vec2 pivot = part.At(rect.m_pivot);
    size = part.Size() / scale;
    frame.m_onPlane = {{scale, 0}, {0, scale}, pivot};
    PutOnScreen(node, {{pivot.x, pivot.y, 0}, {}, Vec3{1, 1, 1} * scale});
  }
  rect.m_inside = {-Scale(size, rect.m_pivot), Scale(size, Vec2::One - rect.m_pivot)};
  m_whole = root.m_space == Canvas::Space::Screen ? Area{{}, m_screen} : rect.m_inside;
  VisitInside(rect, frame);
}

void LayoutPass::Visit(Node& node, const Area& around, Frame frame) {
  Rect& rect = RectOf(node);
  const Affine& parent = frame.m_onPlane;
  rect.Place(rect.m_bleeds ? Area{parent.Inverse(m_whole.m_min), parent.Inverse(m_whole.m_max)} : around);
  frame.m_onPlane = frame.m_onPlane * Affine::Of(node.LocalPose());
  const Canvas* canvas = rect.GetParts().m_canvas;
  if (canvas && canvas->IsEnabled() && canvas->m_order != 0) {
    frame.m_layer = &m_canvases.AddLayer(*m_root, m_place, canvas->m_order);
    frame.m_rules.m_clip = Area::Everywhere;
  }
  VisitInside(rect, frame);
}

void LayoutPass::VisitInside(Rect& rect, Frame& frame) {
  const Rect::Parts& parts = rect.GetParts();
  rect.m_onPlane = frame.m_onPlane;
  rect.m_canvas = m_root;
  ShownElement& rules = frame.m_rules;
  if (const Group* group = parts.m_group; group && group->IsEnabled()) {
    rules.m_opacity *= Clamp01(group->m_opacity);
    rules.m_takesInput &= group->m_takesInput;
    rules.m_stopsPointer &= group->m_stopsPointer;
  }
  rules.m_rect = &rect;
  rect.m_takesInput = rules.m_takesInput;
  frame.m_layer->m_elements.push_back(rules);
  if (parts.m_clip && parts.m_clip->IsEnabled()) {
    rules.m_clip = Overlap(rules.m_clip, frame.m_onPlane.Bounds(rect.m_inside));
  }
  if (Arrangement* arrangement = parts.m_arrangement; arrangement && arrangement->IsEnabled()) {
    const Vec4 padding = arrangement->m_padding;
    const Area& inside = rect.m_inside;
    arrangement->Arrange({inside.m_min + Vec2{padding.x, padding.y}, inside.m_max - Vec2{padding.z, padding.w}});
  }
  const auto& children = rect.GetNode().Children();
  for (size_t i = 0; i < children.size(); ++i) {
    if (children[i]->IsSwitchedOn()) Visit(*children[i], rect.m_inside, frame);
  }
}

}  // namespace Engine
