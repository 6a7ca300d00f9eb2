/*
 * Applies bound numbers and vectors to the size, rotation and position of nodes. The position
 * binders share one path: `Configure` reads the vector and calls the virtual `SetPosition`, where
 * the derived classes limit it before passing it to the base version.
 */
#include "client/game/ui_toolkit/binders/LayoutBinders.h"

#include "engine/canvas/core/Canvases.h"

namespace Velk::Corvale::Orvix {

void LayoutElementBinder::Configure(int index) {
  FindOwnTarget(m_layoutElement);
  if (m_layoutElement) (index == 0 ? m_layoutElement->m_size.x : m_layoutElement->m_size.y) = ReadFloat(index);
}

std::vector<TypeDefinition> LayoutElementBinder::GetSupportedTypeDefinitions() const {
  return {Slot<float>("Preferred Width"), Slot<float>("Preferred Height")};
}

void FloatToRotationBinder::Configure(int index) {
  Node& node = m_transform ? *m_transform : GetNode();
  const Vec3 angles = node.LocalPose().m_rotation.ToEuler();
  const float angle = ReadFloat(index);
  // Only z is replaced, and an unchanged angle doesn't touch the node.
  if (angles.z != angle) node.SetLocalRotation(Quat::FromEuler(angles.x, angles.y, angle));
}

void VectorToPositionBinder::SetPosition(Vec2 position) {
  (objectTransform ? *objectTransform : GetNode()).SetLocalPosition({position.x, position.y, 0});
}

void VectorToClampedPositionBinder::Reset() {
  BaseBinder::Reset();
  FindOwnTarget(m_canvasGroup);
}

void VectorToClampedPositionBinder::SetPosition(Vec2 position) {
  const RectTransform* area = GetNode().Parent() ? RectTransform::Of(*GetNode().Parent()) : nullptr;
  if (!area) return;
  if (area->LocalRect().IsEmpty())
    Canvases::Of(GetWorld()).Layout();  // the element was created in this frame and has no size yet
  const Vec2 size = area->Size();
  const bool isOutside = ClampToArea(position, size);
  if (!isOutside) {
    // Pushes an inside position far out, so that the second clamp puts the indicator on the border
    // in the same direction. In an area of 800 by 600 with a border of 50, (100, 0) becomes (1400,
    // 0) and then (350, 0). Exactly (0, 0) has no direction and stays in the centre.
    position = position * ((size.x + size.y) / Max(1, position.Length()));
    ClampToArea(position, size);
  }
  // The fade advances once per call, not by itself. A fade time of 0 switches at once.
  const float step = m_fadeTime > 0 ? GetWorld().GetTime().Delta() / m_fadeTime : 1;
  if (m_canvasGroup) m_canvasGroup->m_opacity = Clamp01(m_canvasGroup->m_opacity + (isOutside ? step : -step));
  VectorToPositionBinder::SetPosition(position);
}

bool VectorToClampedPositionBinder::ClampToArea(Vec2& position, Vec2 size) const {
  bool isClamped = false;
  for (float Vec2::*axis : {&Vec2::x, &Vec2::y}) {
    const float half = Max(0, size.*axis / 2 - m_borderSize), distance = Abs(position.*axis);
    if (distance <= half) continue;
    // Scaling both coordinates keeps the direction. In the same area, (700, 600) becomes (350,
    // 300) for x, then about (292, 250) for y.
    position = position * (half / distance);
    isClamped = true;
  }
  return isClamped;
}

void VectorToClampedPositionBinder::Describe(Schema<VectorToClampedPositionBinder>& s) {
  using Self = VectorToClampedPositionBinder;
  s.Fields<&Self::m_borderSize, &Self::m_fadeTime>().Optional<&Self::m_canvasGroup>();
}

void VectorToRadiusPositionBinder::SetPosition(Vec2 position) {
  const float length = position.Length();
  // With a radius of 150, (300, 400) has length 500 and becomes (90, 120).
  VectorToPositionBinder::SetPosition(length > Max(m_radius, 0) ? position * (m_radius / length) : position);
}

}  // namespace Velk::Corvale::Orvix
