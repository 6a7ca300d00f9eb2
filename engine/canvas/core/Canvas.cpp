#include "engine/canvas/core/Canvas.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

float Canvas::ScaleOn(Vec2 screen) const {
  if (!(m_referenceSize.x > 0 && m_referenceSize.y > 0 && screen.x > 0 && screen.y > 0)) return 1;
  const float byWidth = std::log2(screen.x / m_referenceSize.x), byHeight = std::log2(screen.y / m_referenceSize.y);
  return std::exp2(m_fits ? Min(byWidth, byHeight) : Lerp(byWidth, byHeight, m_matchHeight));
}

void Canvas::WhenWoken() {
  if (!RectTransform::Of(GetNode())) GetNode().Add<RectTransform>();
}

void Canvas::WhenEnabled() { Canvases::Of(GetWorld()).m_canvases.push_back(this); }

void Canvas::WhenDisabled() { std::erase(Canvases::Of(GetWorld()).m_canvases, this); }

std::optional<Vec2> Canvas::ToPlane(Vec2 pixel) const {
  if (m_space == Space::Screen) return pixel;
  if (!m_camera) return {};
  const Pose pose = GetNode().WorldPose();
  const Ray ray = m_camera->RayThrough(pixel);
  const Vec3 from = pose.m_rotation.Inverse() * (ray.m_origin - pose.m_position);
  const Vec3 along = pose.m_rotation.Inverse() * ray.m_direction;
  const float distance = along.z == 0 ? -1 : -from.z / along.z;
  if (distance < 0 || pose.m_scale.x == 0 || pose.m_scale.y == 0) return {};
  const Vec3 at = from + along * distance;
  return Vec2{at.x / pose.m_scale.x, at.y / pose.m_scale.y};
}

std::optional<Vec2> Canvas::ToScreen(Vec2 onPlane) const {
  if (m_space == Space::Screen) return onPlane;
  if (!m_camera) return {};
  const Vec3 at = m_camera->ToScreen(GetNode().WorldPose().TransformPoint({onPlane.x, onPlane.y, 0}));
  return at.z > 0 ? std::optional(Vec2{at.x, at.y}) : std::nullopt;
}

void Canvas::Describe(Schema<Canvas>& s) {
  s.Fields<&Canvas::m_space, &Canvas::m_order, &Canvas::m_referenceSize, &Canvas::m_matchHeight, &Canvas::m_fits>();
  s.Optional<&Canvas::m_camera>();
}

}  // namespace Engine
