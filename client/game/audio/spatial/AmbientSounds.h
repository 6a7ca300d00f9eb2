// Sounds that level designers place in scenes. Each needs an emitter, and is updated depending on the listener's
// position.
#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/audio/core/SoundObjects.h"
#include "client/game/audio/spatial/SpatialAudio.h"

namespace Tessaryn::Sound {

/// Keeps its emitter at the point of its shapes that is nearest to the listener, facing the listener. It plays nothing
/// itself.
class SoundAmbientSimpleSnap : public SoundEmitterObject {
public:
  void Init() override;
  void Tick() override;

  ShapeList m_simpleShapes;

  static void Describe(Schema<SoundAmbientSimpleSnap>& schema);
};

/// Base of ambient sounds with a limited range.
class SoundAmbience : public SoundEmitterObject {
public:
  SoundEvent m_playEvent;
  SoundEvent m_stopEvent;                // if empty, the play event is faded out
  bool m_useAttenuationAsRadius = true;  // use the maximum distance of the play event in place of m_radius
  float m_radius = 0;                    // metres; 0: no limit

  static void Describe(Schema<SoundAmbience>& schema);

protected:
  static constexpr int FadeMs = 200;

  float RadiusSqr() const;
  void PlayAmbience();
  /// Stops the ambience. Does nothing if it isn't playing.
  void StopAmbience(int fadeMs = FadeMs);
  void OnDeactivate() override { StopAmbience(); }

  bool m_isPlaying = false;
};

/// An ambience for an area that consists of shapes. While it plays, it also adds to the reverb: fully inside the
/// shapes, and decreasing up to the reverb distance.
class SoundAmbientZone : public SoundAmbience {
public:
  void Init() override;
  void Shutdown() override;
  void Tick() override;
  using SoundAmbience::PlayAmbience;
  using SoundAmbience::StopAmbience;

  bool m_isVolumetric = true;  // true: audible within the radius around its shapes; false: only inside them
  ShapeList m_simpleShapes;
  SoundAux m_reverbAux;
  float m_reverbDistance = 0;  // metres

  static void Describe(Schema<SoundAmbientZone>& schema);

private:
  void SendReverb(float distanceSqr) const;
};

/// An ambience at one point. It plays while the listener is within the radius.
class SoundAmbient3D : public SoundAmbience {
public:
  void Init() override;
  void Shutdown() override;
  void Tick() override;
};

/// Plays one event when the listener enters the shapes on or below its node, and another one when the listener leaves
/// them.
class SoundEventTrigger : public SoundEmitterObject {
public:
  void Init() override;
  void Shutdown() override;
  void Tick() override;

  SoundEvent m_onEnterEvent, m_onExitEvent;
  bool m_triggerOnlyOnce = false;  // stop working after the listener has left once

  static void Describe(Schema<SoundEventTrigger>& schema);

private:
  void OnDeactivate() override { SetInside(false); }
  void SetInside(bool isInside);

  ShapeList m_simpleShapes;
  bool m_wasInside = false, m_hasTriggered = false;
};

}  // namespace Tessaryn::Sound
