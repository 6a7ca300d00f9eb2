/*
 * Registers the client's visual effect classes with the engine's type registry, under one module
 * name. It keeps no state of its own: a single function makes all the calls on the registry it is
 * given.
 */
#include "client/game/GameTypes.h"

#include "client/game/vfx/dressing/ArenaDressing.h"
#include "client/game/vfx/dressing/ArenaDrone.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/UnpooledEffects.h"
#include "client/game/vfx/effects/VFXComponents.h"
#include "client/game/vfx/effects/VFXPresetTrack.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "client/game/vfx/feedback/FeedbackTables.h"
#include "client/game/vfx/feedback/SoundFeedbackTable.h"
#include "client/game/vfx/feedback/StatusEffectHandler.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/game/vfx/options/PostProcessQualitySwitcher.h"
#include "client/game/vfx/options/SubsurfaceScatteringController.h"
#include "client/game/vfx/rendering/ArenaLights.h"
#include "client/game/vfx/rendering/Decals.h"
#include "client/game/vfx/rendering/EnvironmentUtilities.h"
#include "client/game/vfx/rendering/Glow.h"
#include "client/game/vfx/volumetrics/BlueNoiseSamples.h"
#include "client/game/vfx/volumetrics/VolumetricRenderer.h"
#include "client/game/vfx/volumetrics/VolumetricSources.h"
#include "engine/type/Types.h"

namespace Zanter {

// Add takes the classes as template arguments, so each must be declared by one of the headers
// above, and renaming or removing a class breaks the build here until the list is updated. A new
// class needs both its header and an entry in this list.
void AddGameVfxTypes(Engine::Types& types) {
  // The module name is given once, ahead of the first Add, and isn't repeated for the entries that
  // follow.
  types.Module("Vfx");
  // Add accepts several classes in one call, so an entry can join an existing call or get a line
  // of its own.
  types.Add<FeedbackTableContainer, SoundFeedbackTable, StatusEffectSettings, UIFeedbackTable, VFXFeedbackTable>();
  types.Add<GuidContainer, ZanterFXBase, VFXAnimationController, VFXFullscreenParticle>();
  types.Add<VFXPresetTrack, VFXPresetClip>();
  types.Add<VFXControllerData, VFXInstance, CollisionSurfacesContainer, CollisionSurfaceTypeMap, SkateGround>();
  types.Add<ArenaDrone, CameraFacingBillboard, SpectatorSpawner, AdplaneTextController, FXShowroomSpawnerVFX>();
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
}

}  // namespace Zanter
