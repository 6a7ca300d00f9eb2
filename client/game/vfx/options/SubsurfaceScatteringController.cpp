#include "client/game/vfx/options/SubsurfaceScatteringController.h"

#include "client/game/startup/boot/DataManager.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr NameId DiffuseLookup = "SubsurfaceScatteringDiffuseLookup", ShadowLookup = "SubsurfaceScatteringShadowLookup",
                 IsOn = "QOR_SUBSURFACE_SCATTERING_ON";

}  // namespace

void SubsurfaceScatteringController::FollowQuality() {
  const DataManager* data = GetWorld().Get<DataManager>();
  if (!data) return;
  data->m_gameOptionsConfig.m_Graphics.m_GraphicsQuality > 0 ? EnableSubsurfaceScattering()
                                                             : DisableSubsurfaceScattering();
}

void SubsurfaceScatteringController::WhenEnabled() {
  ZanterBehaviour::WhenEnabled();
  EnableSubsurfaceScattering();
}

void SubsurfaceScatteringController::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  DisableSubsurfaceScattering();
}

void SubsurfaceScatteringController::EnableSubsurfaceScattering() {
  if (!scatteringDiffuseLookup || !scatteringShadowLookup) return;
  Renderer& renderer = Renderer::Of(GetWorld());
  renderer.SetGlobal(DiffuseLookup, scatteringDiffuseLookup);
  renderer.SetGlobal(ShadowLookup, scatteringShadowLookup);
  renderer.SetGlobal(IsOn, 1.0f);
}

void SubsurfaceScatteringController::DisableSubsurfaceScattering() { Renderer::Of(GetWorld()).SetGlobal(IsOn, 0.0f); }

void SubsurfaceScatteringController::Describe(Schema<SubsurfaceScatteringController>& schema) {
  using T = SubsurfaceScatteringController;
  schema.Fields<&T::scatteringDiffuseLookup, &T::scatteringShadowLookup>();
}

void SubsurfaceScatteringExporter::Describe(Schema<SubsurfaceScatteringExporter>& schema) {
  schema.Optional<&SubsurfaceScatteringExporter::diffuseScatteringRT,
                  &SubsurfaceScatteringExporter::shadowScatteringRT>();
}

}  // namespace Zanter
