#pragma once
#include "client/audio/core/SoundEvent.h"
#include "engine/content/Asset.h"

namespace Tessaryn::Sound {

class SoundTimelineTrack;

/// A sound on a timeline, which tells it when the sequence starts and when the clip plays and ends.
class SoundTimelineClip {
public:
  void Initialize(const SoundEvent& playSound, const SoundEvent& stopSound, bool fireAndForget,
                  const Ref<SoundTimelineTrack>& track);
  void OnSequenceStart();
  void OnPlay();
  /// Also at the clip's end.
  void OnPause();

  const SoundEvent& PlaySound() const { return m_playSound; }

private:
  Ref<SoundEmitter> EmitterInUse() const;

  SoundEvent m_playSound, m_stopSound;
  bool m_fireAndForget = false;
  Ref<SoundTimelineTrack> m_track;
  Ref<SoundEmitter> m_emitter;  // none: the default emitter
  bool m_isPlaying = false;
};

struct SoundTimelineClipAsset : Asset {
  SoundEvent m_playSound;
  SoundEvent m_stopSound;        // none: the clip's end fades the sound out
  bool m_FireAndForget = false;  // or not even that

  SoundTimelineClip CreateClip(const Ref<SoundTimelineTrack>& track = {}) const;

  static void Describe(Schema<SoundTimelineClipAsset>& schema);
};

class SoundTimelineTrack : public Asset {
public:
  /// `binding` is what the sequence's director has for this track. An asset of another kind gives an empty clip.
  SoundTimelineClip CreateClip(const Ref<Object>& binding, const Asset& clipAsset);

  Ref<SoundEmitter> m_Emitter;
  bool m_PlayOnDefaultEmitter = false;

  static void Describe(Schema<SoundTimelineTrack>& schema);
};

}  // namespace Tessaryn::Sound
