// Handles that change how sounds are played. SoundEvent.h has the handle that plays them.
#pragma once
#include "client/game/audio/core/SoundBaseType.h"

namespace Tessaryn::Sound {

/// A real-time parameter, such as a volume or a speed. Durations are in milliseconds. Nearly unchanged values are
/// ignored, so callers may set it in every frame.
struct SoundRTPC : SoundBaseType {
  static constexpr float Tolerance = 0.0001f;

  void SetValue(const Ref<SoundEmitter>& emitter, float value, int changeDuration = 0) const;
  void ResetValue(const Ref<SoundEmitter>& emitter) const;
  /// Returns the value for an emitter, or `previousValue` if the emitter doesn't exist.
  float GetValue(const Ref<SoundEmitter>& emitter, float previousValue) const;

  /// Sets the value for all emitters that have no value of their own.
  void SetGlobalValue(float value, int changeDuration = 0) const;
  void ResetGlobalValue() const;
  float GetGlobalValue(float previousValue) const;

  // Used by the sound controller. Global values that are set before its initialisation are stored until then, and all
  // are cleared when it shuts down.
  static void SendGlobalValues();
  static void ForgetGlobalValues();
};

struct SoundRTPCValue {
  SoundRTPC m_RTPC;
  float m_Value = 0;

  static void Describe(Schema<SoundRTPCValue>& schema);
};

/// Selects one of several variations of an emitter's sounds.
struct SoundSwitch : SoundBaseGroupType {
  void SetSwitch(const Ref<SoundEmitter>& emitter) const;
};

/// Selects one of several variations of the sounds of all emitters.
struct SoundState : SoundBaseGroupType {
  void SetState() const;
};

struct SoundStateGroup : SoundBaseType {
  void ResetState() const;
};

/// A reverb bus.
struct SoundAux : SoundBaseType {};
struct SoundTrigger : SoundBaseType {};
struct SoundTexture : SoundBaseType {};

}  // namespace Tessaryn::Sound
