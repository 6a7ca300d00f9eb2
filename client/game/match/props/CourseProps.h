#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/AudioPreset.h"
#include "engine/event/Event.h"
#include "engine/math/Colour.h"
#include "engine/math/Vec3.h"

#include <vector>

namespace Engine {
class Material;
}

// Objects along the courses of the ball and time-attack modes. Their rules run on a server; in the client they mostly
// hold data.
namespace Zanter {

class NeonLightComponent;

/// The laps of a course. Inactive until the ball mode activates it.
class LapManager : public ZanterBehaviour {
public:
  // The neon light
  float m_lightIntensityNeon = 0, m_durationAnimation = 0, m_ArrowOffset = 0;
  std::vector<Colour> m_bannerColor;
  std::vector<Ref<Node>> m_GateMarkers;
  Ref<Node> m_ArrowRootTransform;
  std::vector<float> m_thresholdPercentagesPerGate;  // position of each gate along the lap

  int32_t LapCount() const { return m_lapCount; }
  int32_t NbGatesPassed() const { return m_nbGatesPassed; }

  void ResetLaps(bool resetFromGoalScored);
  void ResetLapsContextual();
  /// Returns 1 to 4, or 0 for no zone. Every position counts as the beginning of the course, because the client doesn't
  /// measure progress along it.
  int32_t GetZoneIdFromPosition(Vec3 position) const;

  static void Describe(Schema<LapManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}

  int32_t m_lapCount = 0, m_nbGatesPassed = 0;
  Ref<NeonLightComponent> m_NeonLightComponent;
};

/// Base of props that aren't updated each frame.
class PassiveProp : public ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

class TrackPoint : public PassiveProp {
public:
  int32_t m_trackId = 0, m_pointId = 0;

  /// Unique across all tracks.
  int32_t TrackPointId() const { return m_pointId + 1000 * m_trackId; }

  static void Describe(Schema<TrackPoint>& schema);
};

class TimeAttackGate : public PassiveProp {
public:
  const MultiSoundEvent& GatePassedSound() const { return m_gatePassedSound; }

  static void Describe(Schema<TimeAttackGate>& schema);

private:
  MultiSoundEvent m_gatePassedSound;
};

class Checkpoint : public PassiveProp {
public:
  int32_t m_checkpointNumber = 0;

  static void Describe(Schema<Checkpoint>& schema);
};

/// One star in a row. The model on its node shows which team has lit it.
class StarBehavior : public ZanterBehaviour {
public:
  Ref<Material> m_starOpenBlueMaterial, m_starOpenRedMaterial, m_starCloseMaterial;
  int32_t m_starId = 0;  // position in the row
  uint8_t m_starTeam = 0;

  void closeStar();

  static void Describe(Schema<StarBehavior>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override { closeStar(); }
};

/// Raised with the team's id. Arenas define what happens then.
using ModifierToTrigger = Event<uint8_t>;

/// A row of stars that teams light up. Every child node is a star. All stars close when a new ball appears.
class StarManager : public ZanterBehaviour {
public:
  ModifierToTrigger m_modifierToTrigger;  // raised when one team has lit all stars
  std::vector<SoundEvent> m_starSounds;   // one for each star
  SoundEvent m_starComplete;

  void starActivated(const StarBehavior& star, uint8_t teamId);

  static void Describe(Schema<StarManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override;
  void OnBallActivated();

  std::vector<Ref<StarBehavior>> m_stars;
  bool m_isListening = false;
};

}  // namespace Zanter
