#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Camera;
class EffectVolume;
}  // namespace Engine

namespace Zanter {

class GraphicsOptionsManager;

/// Beside a camera, it lets the graphics options switch the camera's effects off and on again.
class PostProcessQualitySwitcher : public ZanterBehaviour {
public:
  /// A camera that began without effects never gets any.
  void Switch(bool on);
  Ref<EffectVolume> Volume() const { return m_Volume; }
  bool InitiallyEnabled() const { return bool(m_Volume); }

  static void Describe(Schema<PostProcessQualitySwitcher>&) {}

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;
  /// None outside the game.

  Ref<Camera> m_camera;
  Ref<EffectVolume> m_Volume;  // as it was at first
};

}  // namespace Zanter
