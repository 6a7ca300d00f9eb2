#include "client/ui/widgets/PlacementWidgets.h"

#include "base/logging/Logs.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

// The world positions of nodes on a screen canvas are pixel positions.
Vec2 PixelOf(const Node& element) { return {element.Position().x, element.Position().y}; }
void MoveToPixel(Node& element, Vec2 pixel) { element.SetPosition({pixel.x, pixel.y, 0}); }

}  // namespace

// UIAnchorSelector

void UIAnchorSelector::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  if (!m_StaticAnchorRectTransforms.empty()) return SetStaticAnchor(0);
  Logs::LogWarning(Logs::Cat::UI, "No static anchor set");
  m_DynamicAnchorRectTransform ? SetDynamicAnchor() : Logs::LogError(Logs::Cat::UI, "No anchor set");
}

void UIAnchorSelector::Select(int index, Ref<RectTransform> anchor) {
  m_SelectedAnchorIndex = index;
  m_SelectedAnchor = anchor;
  if (anchor) m_AttachedObjectRectTransform->GetNode().SetParent(anchor->GetNode(), Keeping::LocalPose);
}

void UIAnchorSelector::SwitchAnchor() {
  const int next = m_SelectedAnchorIndex + 1;
  next < std::ssize(m_StaticAnchorRectTransforms) ? SetStaticAnchor(next) : SetDynamicAnchor();
}

void UIAnchorSelector::MoveDynamicAnchor(Vec3 offset) {
  Node& anchor = m_DynamicAnchorRectTransform->GetNode();
  anchor.SetPosition(anchor.Position() + offset);
}

std::string UIAnchorSelector::AnchorName() const {
  return m_SelectedAnchor ? m_SelectedAnchor->GetNode().Name() : "NONE";
}

void UIAnchorSelector::Describe(Schema<UIAnchorSelector>& schema) {
  using T = UIAnchorSelector;
  schema.Fields<&T::m_StaticAnchorRectTransforms, &T::m_AttachedObjectRectTransform>();
  schema.Optional<&T::m_DynamicAnchorRectTransform>();
  schema.Calls<&T::SwitchAnchor, &T::SetStaticAnchor, &T::SetDynamicAnchor>();
}

// Following and dragging

void FollowObjectUIComponent::OnLateUpdate(float) {
  const Ref<Camera> camera = m_following && m_target ? Renderer::Of(GetWorld()).MainCamera() : nullptr;
  if (!camera) return;
  const Vec3 seen = camera->ToScreen(m_target->Position() + m_offset);
  MoveToPixel(GetNode(), {seen.x, seen.y});
}

void FollowObjectUIComponent::KeepCurrentPosition() {
  const Ref<Camera> camera = Renderer::Of(GetWorld()).MainCamera();
  if (!camera || !m_target) return;
  const Ray ray = camera->RayThrough(PixelOf(GetNode()));
  const Vec3 forward = camera->GetNode().Forward(), toTarget = m_target->Position() - ray.m_origin;
  m_offset = ray.m_direction * (Dot(toTarget, forward) / Dot(ray.m_direction, forward)) - toTarget;
}

void FollowObjectUIComponent::Describe(Schema<FollowObjectUIComponent>& schema) {
  using T = FollowObjectUIComponent;
  schema.Optional<&T::m_target>().Fields<&T::m_following, &T::m_offset>();
}

void DragUIComponent::WhenPressed(const PointerEvent& event) {
  m_cursorOffset = event.m_position - PixelOf(GetNode());
  if (const auto follower = GetNode().Find<FollowObjectUIComponent>()) follower->m_following = false;
  GetWorld().Get<Device>()->SetCursor(Cursor::Hidden);
}

void DragUIComponent::WhenDragged(const PointerEvent& event) {
  MoveToPixel(GetNode(), event.m_position - m_cursorOffset);
}

/// Also called after a press without a drag. Otherwise the cursor would stay hidden.
void DragUIComponent::WhenReleased(const PointerEvent&) {
  if (const auto follower = GetNode().Find<FollowObjectUIComponent>()) {
    follower->KeepCurrentPosition();
    follower->m_following = true;
  }
  GetWorld().Get<Device>()->SetCursor(Cursor::Free);
}

}  // namespace Zanter
