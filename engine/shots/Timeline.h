#pragma once
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "engine/object/Node.h"

#include <map>
#include <memory>
#include <vector>

namespace Engine {

class TimelinePlayer;

/// The behaviour of a clip, or of a whole track, during one run of a timeline. Its functions may stop, restart or
/// destroy the player.
class Playable {
public:
  virtual ~Playable() = default;
  virtual void OnGraphStart() {}
  /// Called when the current time enters the clip.
  virtual void OnPlay() {}
  /// Called in each frame during the clip. Times are in seconds since the start of the clip, or since the start of the
  /// timeline for a track's mixer. `previous` is the time of the previous frame: negative in the first frame, and equal
  /// to `time` after a jump. Everything between both times has been played.
  virtual void ProcessFrame(float /*time*/, float /*previous*/) {}
  /// Called when the current time leaves the clip, or when the timeline stops during the clip.
  virtual void OnPause() {}
};

/// The player and target of a new playable.
struct TimelineContext {
  TimelinePlayer& m_player;
  Ref<Node> m_bound;  // the node bound to the track; can be null

  template <class T> Ref<T> Bound() const { return m_bound ? m_bound->Find<T>() : nullptr; }
};

/// A period of time on a track, in which something happens.
class TimelineClip : public Object {
public:
  float m_start = 0, m_duration = 0;  // seconds

  /// Returns null if the clip has no behaviour of its own.
  virtual std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const { return nullptr; }

  static void Describe(Schema<TimelineClip>&);
};

/// A list of clips that affect the same node. TimelinePlayer binds the node to the track's name.
class TimelineTrack : public Object {
public:
  std::string m_name;
  std::vector<std::unique_ptr<TimelineClip>> m_clips;

  /// Creates a playable that is active during the whole timeline. In each frame, it is called after the clips of the
  /// track.
  virtual std::unique_ptr<Playable> CreateTrackMixer(const TimelineContext&) { return nullptr; }
  virtual std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context, const TimelineClip& clip) {
    return clip.CreatePlayable(context);
  }

  static void Describe(Schema<TimelineTrack>&);
};

/// A sequence of animations, camera shots and other actions. TimelineClips.h contains the engine's types of clips.
///
///     { "type": "Timeline", "tracks": [
///         { "type": "TimelineTrack", "name": "gate",
///           "clips": [ { "type": "MotionClip", "start": 1, "duration": 2, "clip": "Animations/Open" } ] } ] }
class Timeline : public Asset {
public:
  std::vector<std::unique_ptr<TimelineTrack>> m_tracks;

  /// Returns the end of the last clip, in seconds.
  double Duration() const;

  static void Describe(Schema<Timeline>&);
};

/// Plays a timeline on the nodes of a scene, in game time, at FramePhase::Animation. Disabling it stops the timeline.
///
///     { "type": "TimelinePlayer", "timeline": "Timelines/Opening", "bindings": { "gate": "../Gate" } }
class TimelinePlayer : public Component {
public:
  TimelinePlayer();
  ~TimelinePlayer() override;

  Ref<Timeline> m_timeline;  // changes take effect with the next run
  bool m_playsWhenEnabled = false;
  bool m_loops = false;
  /// Raised once for each run, after all clips have released their targets. A listener may start the next run.
  Event<> m_stopped;

  /// Binds a node to the name of a track, or to a name that a clip refers to. Takes effect with the next run.
  void SetBinding(const std::string& name, const Ref<Node>& node) { m_bindings[name] = node; }
  Ref<Node> Binding(const std::string& name) const;

  /// Starts a run at time 0. Its first frame is applied by the next Evaluate. Does nothing during a run.
  void Play();
  void Stop();
  bool IsPlaying() const { return m_run != nullptr; }
  double Duration() const { return m_timeline ? m_timeline->Duration() : 0; }
  double Time() const { return m_time; }
  /// Jumps to a time. Clips and calls in between are skipped.
  void SetTime(double seconds);
  /// Applies the current time immediately.
  void Evaluate();

  static void Describe(Schema<TimelinePlayer>&);

private:
  struct Playback;

  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachAnimation();

  std::map<std::string, Ref<Node>> m_bindings;
  std::shared_ptr<Playback> m_run;  // shared with a running Evaluate, which can outlive it
  double m_time = 0;
};

}  // namespace Engine
