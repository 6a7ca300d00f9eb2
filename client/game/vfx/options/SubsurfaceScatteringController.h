#pragma once
#include "base/core/ZanterBehaviour.h"

namespace Engine {
class Texture;
}

namespace Zanter {

/// Enables subsurface scattering for skin, except at the lowest quality level.
class SubsurfaceScatteringController : public ZanterBehaviour {
public:
  /// Adapts to the quality level that the player has chosen.
  void FollowQuality();
  /// Does nothing if one of the two textures is missing.
  void EnableSubsurfaceScattering();
  void DisableSubsurfaceScattering();

  static void Describe(Schema<SubsurfaceScatteringController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override { FollowQuality(); }
  void WhenEnabled() override;
  void WhenDisabled() override;
  void OnDestroying() override { DisableSubsurfaceScattering(); }

  // Their contents are described in content/Shaders/skin.glsl.
  Ref<Texture> scatteringDiffuseLookup, scatteringShadowLookup;
};

/// Holds the two textures into which tools render the lookup tables.
class SubsurfaceScatteringExporter : public ZanterBehaviourEditor {
public:
  Ref<Texture> diffuseScatteringRT, shadowScatteringRT;
  static void Describe(Schema<SubsurfaceScatteringExporter>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
};

}  // namespace Zanter
