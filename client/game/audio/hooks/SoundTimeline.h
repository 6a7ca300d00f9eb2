#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "engine/shots/Timeline.h"

namespace Tessaryn::Sound {

class SoundTimelineTrack;

/// A sound on a timeline. The timeline calls it when the sequence starts, and when the clip starts and ends.
class SoundTimelineClip : public Playable {
public:
  void Initialize(const SoundEvent& playSound, const SoundEvent& stopSound, bool fireAndForget,
                  const Ref<SoundTimelineTrack>& track);
  void OnGraphStart() override;
  void OnPlay() override;
  /// Called at the end of the clip, and when the timeline stops or jumps out of it.
  void OnPause() override;

  const SoundEvent& PlaySound() const { return m_playSound; }

private:
  Ref<SoundEmitter> EmitterInUse() const;

  SoundEvent m_playSound, m_stopSound;
  bool m_fireAndForget = false;
  Ref<SoundTimelineTrack> m_track;
  Ref<SoundEmitter> m_emitter;  // null: use the default emitter
  bool m_isPlaying = false;
};

struct SoundTimelineClipAsset : TimelineClip {
  SoundEvent m_playSound;
  SoundEvent m_stopSound;        // empty: the sound is faded out at the end of the clip
  bool m_FireAndForget = false;  // keep playing after the end of the clip

  std::unique_ptr<Playable> CreateClip(const Ref<SoundTimelineTrack>& track) const;
  /// Creates the clip for a track of another class. It plays on the default emitter.
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const override { return CreateClip({}); }

  static void Describe(Schema<SoundTimelineClipAsset>& schema);
};

/// Plays its clips on the emitter of the bound node.
class SoundTimelineTrack : public TimelineTrack {
public:
  /// Returns null for a clip of another class, which then has no effect.
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context, const TimelineClip& clip) override;

  Ref<SoundEmitter> m_Emitter;
  bool m_PlayOnDefaultEmitter = false;

  static void Describe(Schema<SoundTimelineTrack>& schema);
};

}  // namespace Tessaryn::Sound
