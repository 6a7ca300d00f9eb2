#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Texture;
}

namespace Zanter {

/// Lets light through skin, unless the player has chosen the lowest quality.
class SubsurfaceScatteringController : public ZanterBehaviour {
public:
  /// Does nothing without both of the textures.
  void EnableSubsurfaceScattering();
  void DisableSubsurfaceScattering();

  static void Describe(Schema<SubsurfaceScatteringController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void OnDestroying() override { DisableSubsurfaceScattering(); }

  Ref<Texture> scatteringDiffuseLookup, scatteringShadowLookup;  // content/Shaders/skin.glsl tells what they hold
};

/// Holds the two textures on which tools draw those lookups.
class SubsurfaceScatteringExporter : public ZanterBehaviourEditor {
public:
  Ref<Texture> diffuseScatteringRT, shadowScatteringRT;
  static void Describe(Schema<SubsurfaceScatteringExporter>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
};

}  // namespace Zanter
