/*
 * Plays timeline clips through an emitter that the track supplies. The track's CreateClip stores
 * the bound emitter, OnSequenceStart copies it into the clip, and OnPlay and OnPause then use it.
 */
#include "client/audio/hooks/SoundTimeline.h"

#include "client/audio/core/SoundController.h"
#include "client/audio/core/SoundEmitter.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

void SoundTimelineClip::Initialize(const SoundEvent& playSound, const SoundEvent& stopSound, bool fireAndForget,
                                   const Ref<SoundTimelineTrack>& track) {
  m_playSound = playSound;
  m_stopSound = stopSound;
  m_fireAndForget = fireAndForget;
  m_track = track;
}

void SoundTimelineClip::OnSequenceStart() {
  // Read now and not when the clip is made, so all clips of a track get the emitter of its latest
  // CreateClip. None means the default one.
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
  // Clears the flag as it tests it, so a pause followed by the clip's end stops the sound once.
  if (!std::exchange(m_isPlaying, false)) return;
  // A stop sound is played even if m_fireAndForget is set; that flag only matters without one.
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

SoundTimelineClip SoundTimelineClipAsset::CreateClip(const Ref<SoundTimelineTrack>& track) const {
  SoundTimelineClip clip;
  clip.Initialize(m_playSound, m_stopSound, m_FireAndForget, track);
  return clip;
}

void SoundTimelineTrack::Describe(Schema<SoundTimelineTrack>& schema) {
  // m_Emitter is left out because CreateClip sets it from the binding.
  schema.Fields<&SoundTimelineTrack::m_PlayOnDefaultEmitter>();
}

SoundTimelineClip SoundTimelineTrack::CreateClip(const Ref<Object>& binding, const Asset& clipAsset) {
  // A binding that is none or no SoundEmitter gives none, and the clip falls back to the default
  // emitter.
  m_Emitter = dynamic_cast<SoundEmitter*>(binding.Get());
  const auto* sound = dynamic_cast<const SoundTimelineClipAsset*>(&clipAsset);
  return sound ? sound->CreateClip(this) : SoundTimelineClip();
}

}  // namespace Tessaryn::Sound
