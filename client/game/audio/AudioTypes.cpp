#include "client/game/GameTypes.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundData.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/core/SoundObjects.h"
#include "client/game/audio/hooks/SceneSounds.h"
#include "client/game/audio/hooks/SkateSounds.h"
#include "client/game/audio/hooks/SoundTimeline.h"
#include "client/game/audio/packages/SoundPackages.h"
#include "client/game/audio/presets/ArenaAudioSettings.h"
#include "client/game/audio/presets/AudioPreset.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/audio/presets/SelectableAudio.h"
#include "client/game/audio/presets/SoundSets.h"
#include "client/game/audio/spatial/AmbientSounds.h"
#include "client/game/audio/spatial/Propagation.h"
#include "client/game/audio/spatial/SpatialAudio.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameAudioTypes(Engine::Types& types) {
  using namespace Tessaryn::Sound;
  types.Module("Audio");
  types.Add<SoundController, SoundControllerData, SoundEmitter, ClusterSoundEmitter>();
  types.Add<SoundEventData, SoundRtpcData, SoundSwitchData, SoundStateData>();
  types.Add<SoundEmitterObject, SoundRtpcValueProvider>();
  types.Add<SoundAmbience, SoundAmbientZone, SoundAmbient3D, SoundAmbientSimpleSnap, SoundEventTrigger>();
  types.Add<SoundRoom, SpatialAudioEmitter, AudioPropagation::Propagation, AudioPropagation::PropagationSource>();
  types.Add<SoundArenaController, SoundAnimationComponent, SoundAnimationComponentNPC, SoundParticle, SkateSounds>();
  types.Add<SoundMaterial, SoundMaterialData, SoundTimelineTrack, SoundTimelineClipAsset>();
  types.Add<AudioPreset, AudioPresetOverride, WeightedSoundEventCollection, SelectableAudioPreset, ScreenAudioPreset>();
  types.Add<GameSoundSet, MenuSoundSet, MusicSoundSet, TransitionSoundSet, GameModeSoundSet, ArenaAudioSettings>();
  types.Add<ScreenSoundSet, SpawnDoorSoundSet, TriggerZoneSoundSet, CharacterSoundComponent>();
  types.Add<SoundEngineStartup, SoundBankComponent>();
}

}  // namespace Zanter
