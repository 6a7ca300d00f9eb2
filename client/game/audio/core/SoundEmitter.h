#pragma once
#include "client/game/audio/core/SoundHandles.h"
#include "engine/math/Vec3.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {
class Sounds;
}
namespace Zanter {
class SoundController;
}

namespace Tessaryn::Sound {

struct EmitterPose {
  Vec3 m_pos, m_forward{0, 1, 0}, m_up{0, 0, -1};
};

/// Plays sounds at the position of its node, until the node is destroyed. An emitter without sounds sleeps and costs
/// nothing. While it plays, it is awake: the sound controller keeps its position and its reverb up to date.
class SoundEmitter : public Component {
public:
  /// Registers the emitter with the sound engine, under the name of its node if `name` is empty. This happens
  /// automatically when the node becomes active for the first time.
  void Init(std::string_view name);
  /// Unregisters the emitter, stops its sounds, and clears its parameters and switches.
  void Shutdown();
  bool IsRegistered() const { return m_sounds != nullptr; }
  /// The sound engine. May only be called while the emitter is registered.
  Sounds& SoundEngine() const { return *m_sounds; }

  // Position

  /// Whether the emitter moves. Otherwise it keeps the position at which it was registered.
  bool IsDynamic() const { return m_isDynamic; }
  void SetIsDynamic(bool isDynamic);
  /// Used if `m_positionHandledExternally` is set, from the next UpdatePosition on.
  void SetPosition(Vec3 pos, Vec3 forward, Vec3 up) { m_externalPose = {pos, forward, up}; }
  virtual void UpdatePosition();
  /// Sends the position to the engine again.
  void RefreshPosition() const;
  /// The position that was last sent to the engine.
  Vec3 GetPosition() const { return m_pose.m_pos; }

  // Parameters and switches. Only changed values are sent to the engine. Durations are in milliseconds.

  void SetRTPC(uint32_t rtpcID, float value, int changeDuration);
  void ResetRTPC(uint32_t rtpcID);
  void SetSwitch(uint32_t switchGroup, uint32_t switchValue);

  // Playing

  void StopAll(int fadeTimeMS = 0);
  bool IsPlaying() const { return IsRegistered() && !m_playing.empty(); }
  bool IsPlayingID(uint32_t playingID) const;
  bool IsEventPlaying(uint32_t eventID) const;

  // Called by SoundEvent.
  void RefreshBeforePlay();
  void NotifyEventPlayed(uint32_t eventID, uint32_t playingID) { m_playing.push_back({eventID, playingID}); }
  void NotifyFailedToPlayEvent() { SleepIfIdle(); }
  void NotifyEventFinished(uint32_t eventID, uint32_t playingID);

  bool IsAwake() const { return m_isAwake; }
  void WakeUp();
  void GoToSleep();
  bool ShouldAlwaysUpdatePosition() const { return m_externalDependencyOnPosition && m_isDynamic; }
  bool ShouldKeepAwake() const { return ShouldAlwaysUpdatePosition() || m_keepAwake; }

  bool m_useEnvironment = true;  // uses the reverb of the listener's surroundings
  bool m_useObstruction = true;  // only has an effect together with m_useEnvironment
  bool m_isObstructed = false;   // whether a wall is between it and the listener; see UpdateObstruction
  bool m_keepAwake = false;      // stays awake without sounds
  bool m_positionHandledExternally = false;
  bool m_externalDependencyOnPosition = false;  // other code reads GetPosition while no sound is playing
  double m_auxLastUpdateTime = 0;               // game time of the last reverb update

  static void Describe(Schema<SoundEmitter>& schema);

private:
  friend class Zanter::SoundController;
  struct Instance {
    uint32_t m_eventID, m_playingID;
  };

  void WhenWoken() override { Init({}); }
  void WhenDestroyed() override { Shutdown(); }
  EmitterPose NodePose() const;
  void SetPositionInternal(const EmitterPose& pose);
  void SleepIfIdle();

  bool m_isDynamic = false;
  std::vector<SoundSwitch> m_initSwitches;
  std::vector<SoundRTPCValue> m_initRtpcs;

  Sounds* m_sounds = nullptr;  // part of the world, so it outlives all scenes
  bool m_isAwake = false;
  int m_dynamicSlot = -1, m_environmentSlot = -1;  // indices in the controller's registries
  EmitterPose m_pose, m_externalPose;
  std::vector<std::pair<uint32_t, float>> m_rtpcValues;
  std::vector<std::pair<uint32_t, uint32_t>> m_switchValues;
  std::vector<Instance> m_playing;
};

/// One emitter for several objects, such as the projectiles of one pawn. It is placed on the line through them, as
/// close to the listener as possible. Users must set `m_positionHandledExternally`.
class ClusterSoundEmitter : public SoundEmitter {
public:
  bool AddReference(const Ref<Node>& object);
  /// Returns false if the object isn't in the cluster. The object may be destroyed already.
  bool RemoveReference(const Ref<Node>& object);
  /// Stores the object's current position. The cluster doesn't do this by itself.
  bool UpdateReference(const Ref<Node>& object);
  bool IsClusterEmpty() const { return m_references.empty(); }
  void Reset() { m_references.clear(); }

  void UpdatePosition() override;

private:
  struct Reference {
    uint64_t m_objectId;
    Vec3 m_position;
  };
  Vec3 NearestPoint(Vec3 listener) const;

  std::vector<Reference> m_references;
};

}  // namespace Tessaryn::Sound
