#include "client/game/audio/presets/AudioPreset.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/type/Schema.h"
#include "shared/match/arena/Arena.h"
#include "shared/pawn/core/PawnInfo.h"

namespace Zanter {

/// Returns the arena's emitter for sounds without a position. Its sounds end with the arena.
static Ref<SoundEmitter> Arena2DEmitter(Arena& arena) {
  Ref<SoundEmitter> emitter = arena.GetNode().Find<SoundEmitter>();
  if (!emitter) {
    emitter = arena.GetNode().Add<SoundEmitter>();
    emitter->m_positionHandledExternally = true;
  }
  return emitter;
}

Ref<SoundEmitter> GetCurrent2DSoundEmitter() {
  const Ref<Loader> loader = Main::Instance ? Main::Instance->Loader() : nullptr;
  const Ref<Arena> arena = loader ? loader->Arena() : nullptr;
  return arena ? Arena2DEmitter(*arena) : SoundController::DefaultEmitter();
}

void MultiSoundEvent::Describe(Schema<MultiSoundEvent>& schema) { schema.Fields<&MultiSoundEvent::m_soundEvents>(); }

void MultiSoundEvent::Play(const Ref<SoundEmitter>& emitter, PlayingIds* playingIds) const {
  for (size_t i = 0; i < m_soundEvents.size(); ++i) {
    const SoundEvent& event = m_soundEvents[i];
    if (!event.IsValid()) {
      Logs::LogWarning(Logs::Cat::SOUND, "MultiSoundEvent.Play {0} - invalid index {1}", "SoundEvent", i);
      continue;
    }
    const uint32_t playingId = event.Play(emitter ? emitter : GetCurrent2DSoundEmitter());
    if (playingIds) playingIds->push_back(playingId);
  }
}

void PlayerMultiSoundEvent::Describe(Schema<PlayerMultiSoundEvent>& schema) {
  schema.Fields<&PlayerMultiSoundEvent::m_soundEvents, &PlayerMultiSoundEvent::m_localPlayerOnly>();
}

void PlayerMultiSoundEvent::Play(const Ref<SoundEmitter>& emitter, PlayingIds* playingIds) const {
  if (m_localPlayerOnly && emitter) {
    const Ref<CharacterSoundComponent> character = emitter->GetNode().Find<CharacterSoundComponent>();
    if (character && !character->m_IsLocalPlayer) return;
    const Ref<PawnInfo> player = emitter->GetNode().Find<PawnInfo>();
    if (player && !player->IsLocalPlayer()) return;
  }
  MultiSoundEvent::Play(emitter, playingIds);
}

void AudioPreset::Describe(Schema<AudioPreset>& schema) {
  using T = AudioPreset;
  schema.Fields<&T::m_GenericSoundStartEvents, &T::m_GenericSoundStopEvents, &T::m_PlayerSoundStartEvents,
                &T::m_PlayerSoundStopEvents>();
}

void AudioPresetOverride::Describe(Schema<AudioPresetOverride>& schema) {
  schema.Fields<&AudioPresetOverride::m_AudioPresetToOverride>();
}

void WeightedSoundEventCollection::WeightedSoundEvent::Describe(Schema<WeightedSoundEvent>& schema) {
  schema.Fields<&WeightedSoundEvent::m_weight, &WeightedSoundEvent::m_event>();
}

void WeightedSoundEventCollection::Describe(Schema<WeightedSoundEventCollection>& schema) {
  schema.Fields<&WeightedSoundEventCollection::m_events>();
}

void WeightedSoundEventCollection::UpdateNormalizedWeights() {
  int64_t total = 0;
  for (const WeightedSoundEvent& entry : m_events) total += entry.m_weight;
  for (WeightedSoundEvent& entry : m_events)
    entry.m_normalizedWeight = total ? float(entry.m_weight) / float(total) : 0;
}

const SoundEvent* WeightedSoundEventCollection::Pick(float roll) const {
  for (const WeightedSoundEvent& entry : m_events) {
    if (entry.m_normalizedWeight > 0 && roll <= entry.m_normalizedWeight) return &entry.m_event;
    roll -= entry.m_normalizedWeight;
  }
  return m_events.empty() ? nullptr : &m_events.back().m_event;
}

void WeightedSoundEventCollection::PlayRandom(const Ref<SoundEmitter>& emitter) const {
  static Random s_random;  // separate from the world's random numbers, so that sounds don't influence the game
  if (const SoundEvent* event = Pick(s_random.Float())) event->Play(emitter);
}

}  // namespace Zanter
