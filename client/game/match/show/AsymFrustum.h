#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Mat4.h"
#include "engine/math/Vec2.h"

namespace Engine {
class Camera;
}

namespace Zanter {

/// Shifts the picture of the camera beside it without turning the camera.
class AsymFrustum : public ZanterBehaviourEditor {
public:
  /// In metres on the near plane; a positive x draws the scene further right. Zero gives the camera its own projection
  /// back, and leaves CurrentOffset as it is.
  void SetProjectionOffset(Vec2 offset);
  void ResetProjectionMatrix();
  Vec2 CurrentOffset() const { return m_currentOffset; }
  Engine::Camera& Camera();

  static void Describe(Schema<AsymFrustum>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}

  Vec2 m_debugOffset, m_currentOffset;
  Ref<Engine::Camera> m_camera;
};

}  // namespace Zanter
