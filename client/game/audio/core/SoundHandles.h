// The handles that change how sounds play. SoundEvent.h has the one that plays them.
#pragma once
#include "client/game/audio/core/SoundBaseType.h"

namespace Tessaryn::Sound {

/// A real-time parameter, such as a volume or a speed. Durations are milliseconds. Writes that change next to nothing
/// are dropped, so a caller may set it in every frame.
struct SoundRTPC : SoundBaseType {
  static constexpr float Tolerance = 0.0001f;

  void SetValue(const Ref<SoundEmitter>& emitter, float value, int changeDuration = 0) const;
  void ResetValue(const Ref<SoundEmitter>& emitter) const;
  /// `previousValue` when there is nobody to ask.
  float GetValue(const Ref<SoundEmitter>& emitter, float previousValue) const;

  /// For all emitters that have no value of their own.
  void SetGlobalValue(float value, int changeDuration = 0) const;
  void ResetGlobalValue() const;
  float GetGlobalValue(float previousValue) const;

  // For the sound controller: global values that are set before it is initialised wait for it, and all end with it.
  static void SendGlobalValues();
  static void ForgetGlobalValues();
};

struct SoundRTPCValue {
  SoundRTPC m_RTPC;
  float m_Value = 0;

  static void Describe(Schema<SoundRTPCValue>& schema);
};

/// Chooses among the takes of an emitter's sounds.
struct SoundSwitch : SoundBaseGroupType {
  void SetSwitch(const Ref<SoundEmitter>& emitter) const;
};

/// The same for all emitters.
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
