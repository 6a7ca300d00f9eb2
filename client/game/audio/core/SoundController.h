#pragma once
#include "base/core/Singleton.h"
#include "client/game/audio/core/BoundedRegistry.h"
#include "client/game/audio/core/EnvironmentSends.h"
#include "client/game/audio/core/SoundHandles.h"
#include "engine/content/Asset.h"

namespace Engine {
class Camera;
}
namespace Tessaryn::Sound {
class SoundEmitterObject;
class SoundRoom;
class SoundRtpcValueProvider;
class SpatialAudioEmitter;
class SpatialAudioListener;
}  // namespace Tessaryn::Sound

namespace Zanter {

/// The sound parameters that the player's options set, with values from 0 to 100.
struct SoundControllerData : Asset {
  Tessaryn::Sound::SoundRTPC m_VolumeMainRTPC, m_VolumeAmbianceRTPC, m_VolumeMusicRTPC, m_VolumeVoiceRTPC,
      m_VolumeSFXRTPC;

  static void Describe(Schema<SoundControllerData>& schema);
};

/// The root of the sound system. It owns the listener and the default emitter, which share a node, and updates all
/// active sound objects in each frame. The static functions may be called without a controller, and before it is
/// initialised.
class SoundController : public Singleton<SoundController> {
public:
  using SoundEmitter = Tessaryn::Sound::SoundEmitter;
  using SoundEmitterObject = Tessaryn::Sound::SoundEmitterObject;
  using SoundRoom = Tessaryn::Sound::SoundRoom;
  using SoundRtpcValueProvider = Tessaryn::Sound::SoundRtpcValueProvider;
  using SpatialAudioEmitter = Tessaryn::Sound::SpatialAudioEmitter;

  static constexpr int SOUND_EMITTERS_LIMIT = 250, EMITTER_OBJECTS_LIMIT = 200;
  static constexpr size_t RTPC_VALUE_PROVIDERS_LIST_CAPACITY = 20, SPATIAL_EMITTER_LIST_CAPACITY = 60;

  void Initialize();
  void OnUpdate();
  void Shutdown();

  // These return null before Initialize and after Shutdown.
  static Sounds* SoundEngine();
  static Ref<SoundEmitter> DefaultEmitter() { return Instance ? Instance->m_defaultEmitter : nullptr; }
  static bool IsSoundEngineInitialized() { return bool(DefaultEmitter()); }

  static Ref<SoundControllerData> EngineSounds() { return Instance ? Instance->m_data : nullptr; }
  /// Stops all sounds.
  static void RestartSequence();

  static Vec3 ListenerPosition() { return Instance ? Instance->m_listenerPosition : Vec3(); }
  /// Makes the listener follow this camera. Without a camera it stays where it is.
  static void SetListenerFollower(const Ref<Camera>& camera);

  // Reverb. An aux id is the id of a reverb bus. EnvironmentSends describes how these values are combined.

  /// Sets the reverb of an ambient zone for the current frame.
  static void SetAmbientZoneAux(uint32_t zoneAuxId, float sendAmount);
  /// Sets the main reverb, which stays the same until the next call.
  static void SetMainAux(uint32_t mainAuxId);
  static void EnteredRoom(const Ref<SoundRoom>& room);
  static void ExitedRoom(const Ref<SoundRoom>& room);
  /// Updates the emitter's reverb. Call this when an emitter stops sleeping, because sleeping emitters aren't updated.
  static void RefreshEmitterAuxValues(const SoundEmitter& emitter);

  // Registries. Emitters and emitter objects that exceed the limits above aren't updated.

  static bool RegisterSoundEmitter(const Ref<SoundEmitter>& emitter);
  static bool UnregisterSoundEmitter(const Ref<SoundEmitter>& emitter);
  static void RefreshDynamicSoundEmitterRegistration(const Ref<SoundEmitter>& emitter);
  /// Number of emitters that are awake.
  static int RegisteredSoundEmittersCount() { return s_registeredSoundEmittersCount; }
  static void RegisterSoundEmitterObject(const Ref<SoundEmitterObject>& object);
  static void UnregisterSoundEmitterObject(const Ref<SoundEmitterObject>& object);
  static void RegisterSoundRtpcValueProvider(const Ref<SoundRtpcValueProvider>& provider);
  static void UnregisterSoundRtpcValueProvider(const Ref<SoundRtpcValueProvider>& provider);
  /// Determines the emitter's room with the next update.
  static void RefreshSpatialAudioEmitter(const Ref<SpatialAudioEmitter>& emitter);
  static void CancelRefreshSpatialAudioEmitter(const Ref<SpatialAudioEmitter>& emitter);

  static void Describe(Schema<SoundController>& schema);

private:
  void OnAwake() override {}
  void UpdateListener();
  static void UpdateRtpcValueProviders();
  static void UpdateEmitterObjects();
  static void UpdateDynamicEmitters();
  static void UpdateSpatialEmitters();
  void UpdateObstructions();
  void UpdateAux();
  void SendAux(const SoundEmitter& emitter) const;

  Ref<SoundControllerData> m_data;

  Ref<SoundEmitter> m_defaultEmitter;
  Ref<Tessaryn::Sound::SpatialAudioListener> m_spatialListener;
  Ref<Camera> m_listenerCam;
  Vec3 m_listenerPosition, m_listenerForward{0, 0, 1}, m_listenerUp{0, 1, 0};

  Tessaryn::Sound::EnvironmentSends m_sends;
  double m_auxLastUpdateTime = 0;              // in game time
  int m_obstructionGroup = 0;                  // selects the emitters that UpdateObstructions checks in this frame
  std::vector<Ref<SoundRoom>> m_enteredRooms;  // highest priority first

  // These are static because scenes may wake up before the controller, and be destroyed after it.
  static inline int s_registeredSoundEmittersCount = 0;
  static Tessaryn::Sound::BoundedRegistry<SoundEmitter, SOUND_EMITTERS_LIMIT> s_registeredDynamicEmitters,
      s_registeredEnvironmentEmitters;
  static Tessaryn::Sound::BoundedRegistry<SoundEmitterObject, EMITTER_OBJECTS_LIMIT> s_registeredSoundEmitterObjects;
  static inline std::vector<Ref<SoundRtpcValueProvider>> s_registeredSoundRtpcValueProviders;
  static inline std::vector<Ref<SpatialAudioEmitter>> s_spatialAudioEmitterRefreshList;
};

}  // namespace Zanter
