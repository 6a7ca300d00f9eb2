#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Camera;
class PostProcessing;
}  // namespace Engine

namespace Zanter {

class GraphicsOptionsManager;

/// Allows the graphics options to switch the post-processing effects of the camera on this node off and on again.
class PostProcessQualitySwitcher : public ZanterBehaviour {
public:
  /// Has no effect if the camera had no effects initially.
  void Switch(bool on);
  Ref<PostProcessing> Volume() const { return m_Volume; }
  bool InitiallyEnabled() const { return bool(m_Volume); }

  static void Describe(Schema<PostProcessQualitySwitcher>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;

  Ref<Camera> m_camera;
  Ref<PostProcessing> m_Volume;  // the camera's initial effects
};

}  // namespace Zanter
