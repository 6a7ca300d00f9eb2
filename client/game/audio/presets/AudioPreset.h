// Sounds that are played together, or one of several.
#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "engine/content/Asset.h"

#include <vector>

namespace Zanter {
using namespace Engine;
using Tessaryn::Sound::SoundEmitter;
using Tessaryn::Sound::SoundEvent;

using PlayingIds = std::vector<uint32_t>;

/// For what is heard alike everywhere: the arena's, whose sounds end with it, and else the default emitter.
Ref<SoundEmitter> GetCurrent2DSoundEmitter();

/// `{ "soundEvents": [{ "ID": "Crowd_Cheer" }, { "ID": "Crowd_Horn" }] }`
struct MultiSoundEvent {
  virtual ~MultiSoundEvent() = default;

  std::vector<SoundEvent> m_soundEvents;

  int EventsCount() const { return int(m_soundEvents.size()); }
  /// Without an emitter, on the current 2D emitter. The playing ids are appended to the list, if there is one.
  virtual void Play(const Ref<SoundEmitter>& emitter = {}, PlayingIds* playingIds = nullptr) const;

  static void Describe(Schema<MultiSoundEvent>& schema);
};

struct PlayerMultiSoundEvent : MultiSoundEvent {
  bool m_localPlayerOnly = false;  // other skaters' emitters stay silent

  void Play(const Ref<SoundEmitter>& emitter = {}, PlayingIds* playingIds = nullptr) const override;

  static void Describe(Schema<PlayerMultiSoundEvent>& schema);
};

/// What starts and what stops one sound of an animation.
class AudioPreset : public Asset {
public:
  MultiSoundEvent m_GenericSoundStartEvents, m_GenericSoundStopEvents;
  PlayerMultiSoundEvent m_PlayerSoundStartEvents, m_PlayerSoundStopEvents;

  static void Describe(Schema<AudioPreset>& schema);
};

/// Stands in for a preset, for a skater who wears the part that lists it.
class AudioPresetOverride : public AudioPreset {
public:
  Ref<AudioPreset> m_AudioPresetToOverride;

  static void Describe(Schema<AudioPresetOverride>& schema);
};

class WeightedSoundEventCollection : public Asset {
public:
  struct WeightedSoundEvent {
    int32_t m_weight = 0;
    SoundEvent m_event;
    float m_normalizedWeight = 0;  // worked out on loading

    static void Describe(Schema<WeightedSoundEvent>& schema);
  };
  std::vector<WeightedSoundEvent> m_events;

  void PlayRandom(const Ref<SoundEmitter>& emitter) const;
  /// For a roll from 0 to 1. None when the collection is empty.
  const SoundEvent* Pick(float roll) const;
  void UpdateNormalizedWeights();

  static void Describe(Schema<WeightedSoundEventCollection>& schema);

private:
  void WhenLoaded() override { UpdateNormalizedWeights(); }
};

}  // namespace Zanter
