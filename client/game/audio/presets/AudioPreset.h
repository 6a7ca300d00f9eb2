// Sets of sounds: either all are played together, or one is chosen.
#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "engine/content/Asset.h"

#include <vector>

namespace Zanter {
using namespace Engine;
using Tessaryn::Sound::SoundEmitter;
using Tessaryn::Sound::SoundEvent;

using PlayingIds = std::vector<uint32_t>;

/// Returns the emitter for sounds without a position: the one of the arena, whose sounds end with it, or else the
/// default emitter.
Ref<SoundEmitter> GetCurrent2DSoundEmitter();

/// Several sounds that are played together: `{ "soundEvents": [{ "ID": "Crowd_Cheer" }, { "ID": "Crowd_Horn" }] }`
struct MultiSoundEvent {
  virtual ~MultiSoundEvent() = default;

  std::vector<SoundEvent> m_soundEvents;

  int EventsCount() const { return int(m_soundEvents.size()); }
  /// If `emitter` is null, uses the current 2D emitter. Appends the playing ids to the list, if there is one.
  virtual void Play(const Ref<SoundEmitter>& emitter = {}, PlayingIds* playingIds = nullptr) const;

  static void Describe(Schema<MultiSoundEvent>& schema);
};

struct PlayerMultiSoundEvent : MultiSoundEvent {
  bool m_localPlayerOnly = false;  // don't play on the emitters of other skaters

  void Play(const Ref<SoundEmitter>& emitter = {}, PlayingIds* playingIds = nullptr) const override;

  static void Describe(Schema<PlayerMultiSoundEvent>& schema);
};

/// The events that start and stop a sound of an animation.
class AudioPreset : public Asset {
public:
  MultiSoundEvent m_GenericSoundStartEvents, m_GenericSoundStopEvents;
  PlayerMultiSoundEvent m_PlayerSoundStartEvents, m_PlayerSoundStopEvents;

  static void Describe(Schema<AudioPreset>& schema);
};

/// Replaces another preset for skaters who wear a part that contains this override.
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
    float m_normalizedWeight = 0;  // calculated when the asset is loaded

    static void Describe(Schema<WeightedSoundEvent>& schema);
  };
  std::vector<WeightedSoundEvent> m_events;

  void PlayRandom(const Ref<SoundEmitter>& emitter) const;
  /// `roll` is a random number from 0 to 1. Returns null if the collection is empty.
  const SoundEvent* Pick(float roll) const;
  void UpdateNormalizedWeights();

  static void Describe(Schema<WeightedSoundEventCollection>& schema);

private:
  void WhenLoaded() override { UpdateNormalizedWeights(); }
};

}  // namespace Zanter
