#include "engine/canvas/layout/LayoutPass.h"

#include "engine/canvas/core/Group.h"
#include "engine/canvas/layout/Arrangement.h"

namespace Engine {
namespace {

RectTransform& TransformOf(Node& node) {
  if (RectTransform* transform = RectTransform::Of(node)) return *transform;
  RectTransform* made = node.Add<RectTransform>();
  made->Fill();
  return *made;
}

/// Returns the part of the screen in which a canvas lays out its elements, in pixels. It is the whole screen, unless
/// the anchors of the canvas are apart.
Rect ScreenPartOf(const RectTransform& transform, Vec2 screen) {
  const Rect anchors{transform.m_anchorMin, transform.m_anchorMax};
  return anchors.IsEmpty() ? Rect{{}, screen} : Rect{Scale(anchors.m_min, screen), Scale(anchors.m_max, screen)};
}

/// Places the node of a canvas on the screen in world space as well, with one unit per pixel.
void PutOnScreen(Node& node, const Pose& pose) {
  const Pose current = node.WorldPose();
  if (current.m_position == pose.m_position && current.m_scale == pose.m_scale && current.m_rotation == Quat()) return;
  node.SetWorldPose(pose);
}

}  // namespace

void LayoutPass::LayOut(Canvas& root, int rootIndex) {
  m_root = &root;
  m_rootIndex = rootIndex;
  Node& node = root.GetNode();
  RectTransform& transform = TransformOf(node);
  Frame frame{.m_layer = &m_canvases.AddLayer(root, rootIndex, 0), .m_rules = {.m_clip = Rect::Everywhere}};
  Vec2 size = transform.m_size;
  if (root.m_space == Canvas::Space::Screen) {
    const Rect part = ScreenPartOf(transform, m_screen);
    const float scale = root.ScaleOn(root.m_fits ? part.Size() : m_screen);
    const Vec2 pivot = part.At(transform.m_pivot);
    size = part.Size() / scale;
    frame.m_toPlane = {{scale, 0}, {0, scale}, pivot};
    PutOnScreen(node, {{pivot.x, pivot.y, 0}, {}, Vec3{1, 1, 1} * scale});
  }
  transform.m_localRect = {-Scale(size, transform.m_pivot), Scale(size, Vec2::One - transform.m_pivot)};
  m_canvasRect = root.m_space == Canvas::Space::Screen ? Rect{{}, m_screen} : transform.m_localRect;
  VisitInside(transform, frame);
}

void LayoutPass::Visit(Node& node, const Rect& parentRect, Frame frame) {
  RectTransform& transform = TransformOf(node);
  const Affine& parent = frame.m_toPlane;
  transform.LayOut(transform.m_bleeds ? Rect{parent.Inverse(m_canvasRect.m_min), parent.Inverse(m_canvasRect.m_max)}
                                      : parentRect);
  frame.m_toPlane = frame.m_toPlane * Affine::Of(node.LocalPose());
  const Canvas* canvas = transform.GetParts().m_canvas;
  if (canvas && canvas->IsEnabled() && canvas->m_order != 0) {
    frame.m_layer = &m_canvases.AddLayer(*m_root, m_rootIndex, canvas->m_order);
    frame.m_rules.m_clip = Rect::Everywhere;
  }
  VisitInside(transform, frame);
}

void LayoutPass::VisitInside(RectTransform& transform, Frame& frame) {
  const RectTransform::Parts& parts = transform.GetParts();
  transform.m_toPlane = frame.m_toPlane;
  transform.m_canvas = m_root;
  ShownElement& rules = frame.m_rules;
  if (const Group* group = parts.m_group; group && group->IsEnabled()) {
    rules.m_opacity *= Clamp01(group->m_opacity);
    rules.m_takesInput &= group->m_takesInput;
    rules.m_stopsPointer &= group->m_stopsPointer;
  }
  rules.m_transform = &transform;
  transform.m_takesInput = rules.m_takesInput;
  frame.m_layer->m_elements.push_back(rules);
  if (parts.m_clip && parts.m_clip->IsEnabled()) {
    rules.m_clip = Intersection(rules.m_clip, frame.m_toPlane.Bounds(transform.m_localRect));
  }
  if (Arrangement* arrangement = parts.m_arrangement; arrangement && arrangement->IsEnabled()) {
    const Vec4 padding = arrangement->m_padding;
    const Rect& inside = transform.m_localRect;
    arrangement->Arrange({inside.m_min + Vec2{padding.x, padding.y}, inside.m_max - Vec2{padding.z, padding.w}});
  }
  const auto& children = transform.GetNode().Children();
  for (size_t i = 0; i < children.size(); ++i) {
    if (children[i]->IsSwitchedOn()) Visit(*children[i], transform.m_localRect, frame);
  }
}

}  // namespace Engine
