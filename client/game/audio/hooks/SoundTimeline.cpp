#include "client/game/audio/hooks/SoundTimeline.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

void SoundTimelineClip::Initialize(const SoundEvent& playSound, const SoundEvent& stopSound, bool fireAndForget,
                                   const Ref<SoundTimelineTrack>& track) {
  m_playSound = playSound;
  m_stopSound = stopSound;
  m_fireAndForget = fireAndForget;
  m_track = track;
}

void SoundTimelineClip::OnGraphStart() {
  if (m_track) m_emitter = m_track->m_PlayOnDefaultEmitter ? nullptr : m_track->m_Emitter;
}

Ref<SoundEmitter> SoundTimelineClip::EmitterInUse() const {
  return m_emitter ? m_emitter : Zanter::SoundController::DefaultEmitter();
}

void SoundTimelineClip::OnPlay() {
  m_isPlaying = true;
  m_playSound.Play(EmitterInUse());
}

void SoundTimelineClip::OnPause() {
  if (!std::exchange(m_isPlaying, false)) return;
  if (m_stopSound.IsValid()) {
    m_stopSound.Play(EmitterInUse());
  } else if (!m_fireAndForget) {
    m_playSound.Stop(EmitterInUse(), 150);
  }
}

void SoundTimelineClipAsset::Describe(Schema<SoundTimelineClipAsset>& schema) {
  using T = SoundTimelineClipAsset;
  schema.Fields<&T::m_playSound, &T::m_stopSound, &T::m_FireAndForget>();
}

std::unique_ptr<Playable> SoundTimelineClipAsset::CreateClip(const Ref<SoundTimelineTrack>& track) const {
  auto clip = std::make_unique<SoundTimelineClip>();
  clip->Initialize(m_playSound, m_stopSound, m_FireAndForget, track);
  return clip;
}

void SoundTimelineTrack::Describe(Schema<SoundTimelineTrack>& schema) {
  schema.Fields<&SoundTimelineTrack::m_PlayOnDefaultEmitter>();
}

std::unique_ptr<Playable> SoundTimelineTrack::CreatePlayable(const TimelineContext& context, const TimelineClip& clip) {
  m_Emitter = context.Bound<SoundEmitter>();
  const auto* sound = dynamic_cast<const SoundTimelineClipAsset*>(&clip);
  return sound ? sound->CreateClip(this) : nullptr;
}

}  // namespace Tessaryn::Sound
