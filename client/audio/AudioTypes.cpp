/*
 * Registers the audio classes with the type table under one module name. They come from two
 * namespaces, Zanter and Tessaryn::Sound, and are grouped by use, several to a call.
 */
#include "client/ClientTypes.h"
#include "client/audio/core/SoundController.h"
#include "client/audio/handlers/SoundManager.h"
#include "client/audio/hooks/SceneSounds.h"
#include "client/audio/hooks/SkateSounds.h"
#include "client/audio/hooks/SoundTimeline.h"
#include "client/audio/packages/SoundPackages.h"
#include "client/audio/presets/ArenaAudioSettings.h"
#include "client/audio/presets/PlayerAudioManager.h"
#include "client/audio/presets/SelectableAudio.h"
#include "client/audio/presets/SoundFeedbackTable.h"
#include "client/audio/spatial/AmbientSounds.h"
#include "client/audio/spatial/Propagation.h"
#include "engine/type/Types.h"

namespace Zanter {

// The using directive ends with this function. A name that both namespaces have means Zanter's
// here, because names of the enclosing namespace hide those the directive brings in.
void AddAudioTypes(Engine::Types& types) {
  using namespace Tessaryn::Sound;
  types.Module("Audio");
  types.Add<SoundController, SoundControllerData, SoundEmitter, ClusterSoundEmitter>();
  types.Add<SoundEventData, SoundRtpcData, SoundSwitchData, SoundStateData>();
  types.Add<SoundEmitterObject, SoundRtpcValueProvider>();

  types.Add<SoundAmbience, SoundAmbientZone, SoundAmbient3D, SoundAmbientSimpleSnap, SoundEventTrigger>();
  // AudioPropagation is a nested namespace that the directive doesn't open, so its two classes
  // need the prefix.
  types.Add<SoundRoom, SpatialAudioEmitter, AudioPropagation::Propagation, AudioPropagation::PropagationSource>();

  types.Add<SoundArenaController, SoundAnimationComponent, SoundAnimationComponentNPC, SoundParticle, SkateSounds>();
  types.Add<SoundMaterial, SoundMaterialData, SoundTimelineTrack, SoundTimelineClipAsset>();

  // From here on come the sets and presets. They stay apart from the emitters and scene hooks
  // above, and a new set belongs in one of these three calls.
  types.Add<AudioPreset, AudioPresetOverride, WeightedSoundEventCollection, SelectableAudioPreset, ScreenAudioPreset>();
  types.Add<GameSoundSet, MenuSoundSet, MusicSoundSet, TransitionSoundSet, GameModeSoundSet, ArenaAudioSettings>();
  types.Add<ScreenSoundSet, SpawnDoorSoundSet, TriggerZoneSoundSet, SoundFeedbackTable, CharacterSoundComponent>();

  types.Add<SoundManager, MenuSound, SoundEngineStartup, SoundBankComponent>();
}

}  // namespace Zanter
