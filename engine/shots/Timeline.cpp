#include "engine/shots/Timeline.h"

#include "engine/log/Log.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <limits>

namespace Engine {

double Timeline::Duration() const {
  float end = 0;
  for (const auto& track : m_tracks) {
    for (const auto& clip : track->m_clips) end = Max(end, clip->m_start + clip->m_duration);
  }
  return end;
}

/// The state of one run of a timeline.
struct TimelinePlayer::Playback {
  struct Entry {
    std::unique_ptr<Playable> m_playable;
    float m_start, m_end;
    bool m_isActive = false;
  };

  void Add(std::unique_ptr<Playable> playable, float start, float duration) {
    if (playable) m_entries.push_back({std::move(playable), start, start + duration});
  }

  /// Calls a function of a playable. Returns false if the call stopped the run or changed its time, which ends the
  /// current Evaluate.
  template <class F> bool Notify(F call) {
    const uint32_t before = m_changes;
    try {
      call();
    } catch (...) { LogCurrentException(); }
    return before == m_changes;
  }

  bool Pause(Entry& entry) {
    return !std::exchange(entry.m_isActive, false) || Notify([&] { entry.m_playable->OnPause(); });
  }

  bool Process(Entry& entry, float time, float previous) {
    if (!std::exchange(entry.m_isActive, true) && !Notify([&] { entry.m_playable->OnPlay(); })) return false;
    return Notify([&] { entry.m_playable->ProcessFrame(time - entry.m_start, previous - entry.m_start); });
  }

  /// Processes clips that end before those that begin. So if both affect the same target, the new clip determines the
  /// result. Clips that begin and end within one frame are played, too.
  void Evaluate(float time) {
    const float previous = std::exchange(m_evaluated, time);
    for (Entry& entry : m_entries) {
      if (entry.m_start <= time && time < entry.m_end) continue;
      const bool hasEnded = previous < entry.m_end && entry.m_end <= time;
      if ((hasEnded && !Process(entry, entry.m_end, previous)) || !Pause(entry)) return;
    }
    for (Entry& entry : m_entries) {
      if (entry.m_start <= time && time < entry.m_end && !Process(entry, time, previous)) return;
    }
  }

  static constexpr float BeforeStart = -1;

  std::vector<Entry> m_entries;
  double m_duration = 0;
  float m_evaluated = BeforeStart;
  uint32_t m_changes = 0;  // number of stops and jumps
};

TimelinePlayer::TimelinePlayer() = default;
TimelinePlayer::~TimelinePlayer() = default;

void TimelinePlayer::WhenEnabled() {
  GetWorld().At(FramePhase::Animation).Add(Bind<&TimelinePlayer::EachAnimation>(this));
  if (m_playsWhenEnabled) Play();
}

void TimelinePlayer::WhenDisabled() {
  GetWorld().At(FramePhase::Animation).Remove(Bind<&TimelinePlayer::EachAnimation>(this));
  Stop();
}

Ref<Node> TimelinePlayer::Binding(const std::string& name) const {
  const auto found = m_bindings.find(name);
  return found == m_bindings.end() ? nullptr : found->second;
}

void TimelinePlayer::Play() {
  if (m_run || !m_timeline) return;
  const auto run = std::make_shared<Playback>();
  run->m_duration = m_timeline->Duration();
  for (const auto& track : m_timeline->m_tracks) {
    const TimelineContext context{*this, Binding(track->m_name)};
    for (const auto& clip : track->m_clips) {
      run->Add(track->CreatePlayable(context, *clip), clip->m_start, clip->m_duration);
    }
    run->Add(track->CreateTrackMixer(context), 0, std::numeric_limits<float>::infinity());
  }
  m_run = run;
  m_time = 0;
  for (const Playback::Entry& entry : run->m_entries) {
    if (m_run == run) run->Notify([&] { entry.m_playable->OnGraphStart(); });
  }
}

void TimelinePlayer::Stop() {
  const std::shared_ptr<Playback> run = std::exchange(m_run, nullptr);
  if (!run) return;
  ++run->m_changes;
  m_time = 0;
  for (Playback::Entry& entry : run->m_entries) run->Pause(entry);
  m_stopped.Raise();
}

void TimelinePlayer::SetTime(double seconds) {
  m_time = std::max(seconds, 0.0);
  if (!m_run) return;
  ++m_run->m_changes;
  m_run->m_evaluated = m_time > 0 ? float(m_time) : Playback::BeforeStart;
}

void TimelinePlayer::Evaluate() {
  if (const std::shared_ptr<Playback> run = m_run) run->Evaluate(float(m_time));
}

void TimelinePlayer::EachAnimation() {
  const std::shared_ptr<Playback> run = m_run;
  if (!run) return;
  const double time = m_time + GetWorld().GetTime().Delta();
  const uint32_t changes = run->m_changes;
  m_time = std::min(time, run->m_duration);
  Evaluate();
  if (run->m_changes != changes || time < run->m_duration) return;
  if (!m_loops || run->m_duration <= 0) return Stop();
  SetTime(0);
  m_time = std::fmod(time, run->m_duration);
  Evaluate();
}

void TimelineClip::Describe(Schema<TimelineClip>& s) { s.Fields<&TimelineClip::m_start, &TimelineClip::m_duration>(); }
void TimelineTrack::Describe(Schema<TimelineTrack>& s) { s.Fields<&TimelineTrack::m_name, &TimelineTrack::m_clips>(); }
void Timeline::Describe(Schema<Timeline>& s) { s.Fields<&Timeline::m_tracks>(); }

void TimelinePlayer::Describe(Schema<TimelinePlayer>& s) {
  using T = TimelinePlayer;
  s.Fields<&T::m_timeline, &T::m_bindings, &T::m_playsWhenEnabled, &T::m_loops, &T::m_stopped>();
  s.Calls<&T::Play, &T::Stop>();
}

}  // namespace Engine
