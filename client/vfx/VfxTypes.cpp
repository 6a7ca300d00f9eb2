/*
 * Enters the client's visual effect types in the engine's type registry under the module name Vfx,
 * in one function that keeps no state of its own.
 */
#include "client/ClientTypes.h"
#include "client/vfx/data/WaterData.h"
#include "client/vfx/dressing/ArenaDressing.h"
#include "client/vfx/dressing/BallEffects.h"
#include "client/vfx/dressing/CameraDrone.h"
#include "client/vfx/effects/CollisionSurfaces.h"
#include "client/vfx/effects/UnpooledEffects.h"
#include "client/vfx/effects/VFXComponents.h"
#include "client/vfx/effects/VFXPresetTrack.h"
#include "client/vfx/feedback/FeedbackTables.h"
#include "client/vfx/legacy/PlayerAnimStateFXBehaviour.h"
#include "client/vfx/legacy/PlayerVelocityAndDraftFX.h"
#include "client/vfx/legacy/SkidMarkDecal.h"
#include "client/vfx/options/GraphicsOptionsManager.h"
#include "client/vfx/options/PostProcessQualitySwitcher.h"
#include "client/vfx/options/SubsurfaceScatteringController.h"
#include "client/vfx/rendering/ArenaLights.h"
#include "client/vfx/rendering/Decals.h"
#include "client/vfx/rendering/EnvironmentUtilities.h"
#include "client/vfx/rendering/Glow.h"
#include "client/vfx/volumetrics/VolumetricRenderer.h"
#include "engine/type/Types.h"

namespace Zanter {

// Types are handed over as template arguments, so a new one needs its header among the includes
// above as well as an entry here. An entry names just the type itself: GraphicsOptionsManager has
// one, while its nested AdditionalQualitySettings, which has a Describe of its own, has none.
void AddVfxTypes(Engine::Types& types) {
  // The module is named once, before the first type is added, so new entries belong below this
  // line.
  types.Module("Vfx");
  // One call takes several types, as here, or a single one, as further down.
  types.Add<FeedbackTableContainer, UIFeedbackTable, VFXFeedbackTable>();
  types.Add<GuidContainer, ZanterFXBase, VFXAnimationController, VFXFullscreenParticle>();
  types.Add<VFXPresetTrack, VFXPresetClip>();
  types.Add<VFXControllerData, VFXInstance, CollisionSurfacesContainer, CollisionSurfaceTypeMap>();
  types.Add<CameraFacingBillboard, SpectatorSpawner, AdplaneTextController, FXShowroomSpawnerVFX>();
  types.Add<BallFXController, BallVFXAnimatorHandler, CameraDrone>();
  types.Add<PlayerVelocityAndDraftFX, PlayerAnimStateFXBehaviour, SkidMarkDecal>();
  types.Add<GraphicsOptionsManager>();
  types.Add<PostProcessQualitySwitcher>();
  types.Add<SubsurfaceScatteringController>();
  types.Add<SubsurfaceScatteringExporter>();
  types.Add<BlueNoiseSamples>();
  types.Add<CopyLodLightmap>();
  types.Add<DynamicDecal>();
  types.Add<DynamicDeferredDecalRenderer>();
  types.Add<EndMatchShadowDistance>();
  types.Add<GenerateOcean>();
  types.Add<GlowComposite>();
  types.Add<GlowMotionObject>();
  types.Add<GlowObject>();
  types.Add<GlowSource>();
  types.Add<LightFlicker>();
  types.Add<NeonLightComponent>();
  types.Add<NeonLightComponentData>();
  types.Add<PlayerDistanceShadowStrength>();
  types.Add<Switch_UI_MaskChannel>();
  types.Add<VolumetricAreaLight>();
  types.Add<VolumetricLight>();
  types.Add<VolumetricRenderer>();
  types.Add<VolumetricShape>();
  // These two live in the nested namespace WaterSystem::Data and need the qualified name even
  // inside Zanter.
  types.Add<WaterSystem::Data::WaterSettingsData>();
  types.Add<WaterSystem::Data::WaterSurfaceData>();
}

}  // namespace Zanter
