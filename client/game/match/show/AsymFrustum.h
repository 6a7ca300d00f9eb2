#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Mat4.h"
#include "engine/math/Vec2.h"

namespace Engine {
class Camera;
}

namespace Zanter {

/// Shifts the image of the camera on the same node without turning the camera.
class AsymFrustum : public ZanterBehaviourEditor {
public:
  /// In metres on the near plane; positive x moves the image to the right. Zero restores the camera's own projection,
  /// but doesn't change CurrentOffset.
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
