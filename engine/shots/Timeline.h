#pragma once
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "engine/object/Node.h"

#include <map>
#include <memory>
#include <vector>

namespace Engine {

class TimelinePlayer;

/// What a clip, or a whole track, does during one run of a timeline. Any of its calls may stop, restart or destroy the
/// player.
class Playable {
public:
  virtual ~Playable() = default;
  virtual void OnGraphStart() {}
  /// The time has entered the clip.
  virtual void OnPlay() {}
  /// In seconds since the clip's start; for a track's mixer, since the timeline's. `previous` is the time of the frame
  /// before, negative in the first one, and equal to `time` after a jump: what lies between the two has been played.
  virtual void ProcessFrame(float /*time*/, float /*previous*/) {}
  /// The time has left the clip, or the timeline has stopped inside it.
  virtual void OnPause() {}
};

/// For whom a playable is made.
struct TimelineContext {
  TimelinePlayer& m_player;
  Ref<Node> m_bound;  // to the track; may be none

  template <class T> Ref<T> Bound() const { return m_bound ? m_bound->Find<T>() : nullptr; }
};

/// A span of time on a track.
class TimelineClip : public Object {
public:
  float m_start = 0, m_duration = 0;  // seconds

  /// None: the clip does nothing by itself.
  virtual std::unique_ptr<Playable> CreatePlayable(const TimelineContext&) const { return nullptr; }

  static void Describe(Schema<TimelineClip>&);
};

/// Clips that act on the same node, which the player binds to the track's name.
class TimelineTrack : public Object {
public:
  std::string m_name;
  std::vector<std::unique_ptr<TimelineClip>> m_clips;

  /// A playable that is active for the whole run, and comes after the track's clips in each frame.
  virtual std::unique_ptr<Playable> CreateTrackMixer(const TimelineContext&) { return nullptr; }
  virtual std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context, const TimelineClip& clip) {
    return clip.CreatePlayable(context);
  }

  static void Describe(Schema<TimelineTrack>&);
};

/// An authored sequence. TimelineClips.h has the engine's kinds of clips.
///
///     { "type": "Timeline", "tracks": [
///         { "type": "TimelineTrack", "name": "gate",
///           "clips": [ { "type": "MotionClip", "start": 1, "duration": 2, "clip": "Animations/Open" } ] } ] }
class Timeline : public Asset {
public:
  std::vector<std::unique_ptr<TimelineTrack>> m_tracks;

  /// The end of the last clip, in seconds.
  double Duration() const;

  static void Describe(Schema<Timeline>&);
};

/// Plays a timeline on the nodes of a scene, in game time, at FramePhase::Animation. It stops when it is disabled.
///
///     { "type": "TimelinePlayer", "timeline": "Timelines/Opening", "bindings": { "gate": "../Gate" } }
class TimelinePlayer : public Component {
public:
  TimelinePlayer();
  ~TimelinePlayer() override;

  Ref<Timeline> m_timeline;  // a change counts from the next run on
  bool m_playsWhenEnabled = false;
  bool m_loops = false;
  /// Raised once for each run, after all clips have let go of their targets: a listener may start the next one.
  Event<> m_stopped;

  /// For a track, or for a clip that names a node. Counts from the next run on.
  void SetBinding(const std::string& name, const Ref<Node>& node) { m_bindings[name] = node; }
  Ref<Node> Binding(const std::string& name) const;

  /// Starts a run at time 0, which shows with the next evaluation. Does nothing during a run.
  void Play();
  void Stop();
  bool IsPlaying() const { return m_run != nullptr; }
  double Duration() const { return m_timeline ? m_timeline->Duration() : 0; }
  double Time() const { return m_time; }
  /// Jumps: clips and calls that lie on the way are left out.
  void SetTime(double seconds);
  /// Applies the current time at once.
  void Evaluate();

  static void Describe(Schema<TimelinePlayer>&);

private:
  struct Playback;

  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachAnimation();

  std::map<std::string, Ref<Node>> m_bindings;
  std::shared_ptr<Playback> m_run;  // shared with an evaluation, which may outlast it
  double m_time = 0;
};

}  // namespace Engine
