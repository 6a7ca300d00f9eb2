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

/// Lets sounds come from its node; they end with it. A silent emitter sleeps and costs nothing. One that plays is
/// awake: the sound controller then keeps its position and its reverb up to date.
class SoundEmitter : public Component {
public:
  /// Registers it with the engine, under its node's name when this one is empty. Waking does that, too.
  void Init(std::string_view name);
  /// Ends its sounds, and forgets its parameters and switches.
  void Shutdown();
  bool IsRegistered() const { return m_sounds != nullptr; }
  /// For one that is registered.
  Sounds& SoundEngine() const { return *m_sounds; }

  // Position ---------------------------------------------------------------------------------------------------------

  /// One that isn't dynamic stays where it was registered.
  bool IsDynamic() const { return m_isDynamic; }
  void SetIsDynamic(bool isDynamic);
  /// Counts with `m_positionHandledExternally`, from the next UpdatePosition on.
  void SetPosition(Vec3 pos, Vec3 forward, Vec3 up) { m_externalPose = {pos, forward, up}; }
  virtual void UpdatePosition();
  /// Tells the engine once more.
  void RefreshPosition() const;
  /// As the engine was told last.
  Vec3 GetPosition() const { return m_pose.m_pos; }

  // What changes its sounds. Only changes reach the engine ------------------------------------------------------------

  void SetRTPC(uint32_t rtpcID, float value, int changeDuration);
  void ResetRTPC(uint32_t rtpcID);
  void SetSwitch(uint32_t switchGroup, uint32_t switchValue);

  // Playing ----------------------------------------------------------------------------------------------------------

  void StopAll(int fadeTimeMS = 0);
  bool IsPlaying() const { return IsRegistered() && !m_playing.empty(); }
  bool IsPlayingID(uint32_t playingID) const;
  bool IsEventPlaying(uint32_t eventID) const;

  // For SoundEvent
  void RefreshBeforePlay();
  void NotifyEventPlayed(uint32_t eventID, uint32_t playingID) { m_playing.push_back({eventID, playingID}); }
  void NotifyFailedToPlayEvent() { SleepIfIdle(); }
  void NotifyEventFinished(uint32_t eventID, uint32_t playingID);

  bool IsAwake() const { return m_isAwake; }
  void WakeUp();
  void GoToSleep();
  bool ShouldAlwaysUpdatePosition() const { return m_externalDependencyOnPosition && m_isDynamic; }
  bool ShouldKeepAwake() const { return ShouldAlwaysUpdatePosition() || m_keepAwake; }

  bool m_useEnvironment = true;     // gets the reverb of the listener's surroundings
  bool m_isDampenedByWalls = true;  // counts for those that use the environment
  bool m_isBehindWall = false;      // as seen from the listener, see UpdateObstruction
  bool m_keepAwake = false;
  bool m_positionHandledExternally = false;
  bool m_externalDependencyOnPosition = false;  // somebody reads GetPosition while it is silent
  double m_auxLastUpdateTime = 0;               // game time of the sends that it has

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

  Sounds* m_sounds = nullptr;  // a module of the world, which outlives its scenes
  bool m_isAwake = false;
  int m_dynamicSlot = -1, m_environmentSlot = -1;  // in the controller's registries
  EmitterPose m_pose, m_externalPose;
  std::vector<std::pair<uint32_t, float>> m_rtpcValues;
  std::vector<std::pair<uint32_t, uint32_t>> m_switchValues;
  std::vector<Instance> m_playing;
};

/// One emitter for several objects, such as the projectiles of one pawn. It sits on the line through them, as near to
/// the listener as it can. Its users set `m_positionHandledExternally`.
class ClusterSoundEmitter : public SoundEmitter {
public:
  bool AddReference(const Ref<Node>& object);
  /// False for one that isn't in the cluster. It may be gone by now.
  bool RemoveReference(const Ref<Node>& object);
  /// Notes where it is now: the cluster doesn't look by itself.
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
