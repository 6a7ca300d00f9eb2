#include "engine/render/Camera.h"

#include "engine/object/Node.h"
#include "engine/render/IBackEnd.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

namespace Engine {

View Camera::GetView() const {
  const Vec2 pixels =
      m_target ? Vec2{float(m_target->Width()), float(m_target->Height())} : Renderer::Of(GetWorld()).ScreenSize();
  const float aspect = pixels.y > 0 ? pixels.x / pixels.y : 1;
  Mat4 projection;
  if (m_projection) {
    projection = *m_projection;
  } else if (m_orthographicHeight > 0) {
    const float up = m_orthographicHeight / 2, right = up * aspect;
    projection = Mat4::Orthographic(-right, right, -up, up, m_near, m_far);
  } else {
    projection = Mat4::Perspective(m_fieldOfView, aspect, m_near, m_far);
  }
  return View::From(GetNode().WorldPose(), projection, pixels);
}

Vec2 Camera::PictureSize() const {
  const Vec2 full = GetView().m_pixels;
  const Renderer& renderer = Renderer::Of(GetWorld());
  // For example, the scene behind the menus is drawn on a texture of this size.
  const bool fillsScreen = !m_target || full == renderer.ScreenSize();
  const float scale = fillsScreen ? Clamp(renderer.m_settings.m_renderScale, 0.1f, 2) : 1;
  return Max(Vec2::One, {Round(full.x * scale), Round(full.y * scale)});
}

void Camera::Draw() {
  Renderer& renderer = Renderer::Of(GetWorld());
  if (renderer.m_backEnd) renderer.m_backEnd->Draw(*this);
}

void Camera::WhenEnabled() { Renderer::Of(GetWorld()).m_cameras.push_back(this); }
void Camera::WhenDisabled() { std::erase(Renderer::Of(GetWorld()).m_cameras, this); }

void Camera::Describe(Schema<Camera>& s) {
  s.Fields<&Camera::m_order, &Camera::m_layers, &Camera::m_target, &Camera::m_background, &Camera::m_colour,
           &Camera::m_postProcessing, &Camera::m_fieldOfView, &Camera::m_orthographicHeight, &Camera::m_near,
           &Camera::m_far>();
}

void PostProcessing::Describe(Schema<PostProcessing>& s) {
  s.Fields<&PostProcessing::m_exposure, &PostProcessing::m_bloom, &PostProcessing::m_bloomThreshold,
           &PostProcessing::m_motionBlur>();
}

}  // namespace Engine
