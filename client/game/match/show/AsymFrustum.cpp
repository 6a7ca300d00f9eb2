#include "client/game/match/show/AsymFrustum.h"

#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"

namespace Zanter {

void AsymFrustum::Describe(Schema<AsymFrustum>& schema) { schema.Fields<&AsymFrustum::m_debugOffset>(); }

void AsymFrustum::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  ResetProjectionMatrix();
  SetProjectionOffset(m_debugOffset);
}

Camera& AsymFrustum::Camera() {
  if (!m_camera) m_camera = GetNode().Find<Engine::Camera>();
  return *m_camera;
}

void AsymFrustum::ResetProjectionMatrix() { Camera().m_projection.reset(); }

void AsymFrustum::SetProjectionOffset(Vec2 offset) {
  if (offset == Vec2::Zero) return ResetProjectionMatrix();
  m_currentOffset = offset;
  Engine::Camera& camera = Camera();
  const Mat4 projection = camera.GetView().m_projection;
  const float width = 2 * camera.m_near / projection(0, 0), height = 2 * camera.m_near / projection(1, 1);
  const float left = -width / 2 - offset.x, bottom = -height / 2 - offset.y;
  camera.m_projection =
      Mat4::PerspectiveOffCenter(left, left + width, bottom, bottom + height, camera.m_near, camera.m_far);
}

}  // namespace Zanter
