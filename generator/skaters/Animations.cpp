#include "generator/skaters/Animations.h"

#include "engine/text/Format.h"
#include "generator/skaters/Weapons.h"

#include <algorithm>

namespace Generator {
namespace {

constexpr float SamplesPerSecond = 60;
// Seconds. Together with a fade-in, it must be shorter than the time after which the game checks that an action plays.
constexpr float FadeOut = 0.1f;

/// Returns the indices of the samples that must be kept. All others can be interpolated: `isInterpolated(from, to,
/// sample, fraction)` returns true for them.
template <class T, class F> std::vector<size_t> ReducedKeys(const std::vector<T>& samples, F isInterpolated) {
  const auto spans = [&](size_t from, size_t to) {
    for (size_t i = from + 1; i < to; ++i) {
      if (!isInterpolated(samples[from], samples[to], samples[i], float(i - from) / float(to - from))) return false;
    }
    return true;
  };
  const auto isStill = [&](const T& sample) { return isInterpolated(samples[0], samples[0], sample, 0); };
  std::vector<size_t> kept{0};
  if (std::ranges::all_of(samples, isStill)) return kept;
  for (size_t to = 1; to < samples.size(); ++to) {
    if (to + 1 == samples.size() || !spans(kept.back(), to + 1)) kept.push_back(to);
  }
  return kept;
}

/// A clip whose poses were computed at regular times.
class Sampled {
public:
  Sampled(const Clip& clip, View view) : m_view(view) {
    const int count = CeilToInt(clip.m_length * SamplesPerSecond);
    for (int i = 0; i <= count; ++i) {
      m_times.push_back(clip.m_length * float(i) / float(count));
      m_stances.push_back(clip.m_stanceAt(m_times.back()));
      m_joints.emplace_back(m_stances.back(), view);
    }
  }

  std::vector<std::string> BoneTracks(bool leavesLegs, const Props& props) const {
    std::vector<std::string> tracks;
    const auto add = [&](const std::string& name, const std::vector<std::string>& keys) {
      tracks.push_back(Format("\n{{ \"bone\": \"{0}\", {1} }}", name, Joined(keys)));
    };
    for (const Bone bone : MovedBones(leavesLegs)) {
      const auto poseAt = [&](size_t i) { return m_joints[i].m_bones[bone]; };
      // The position of the forearm is written too. The game moves it when the arm bends towards a swipe, and relies on
      // the clip to reset it.
      const bool moves = bone == Hips || bone == ForeArm || ParentOf(bone) == Spine2;
      add(NameOf(bone), moves ? PoseKeys(poseAt) : std::vector{RotationKeys(poseAt)});
    }
    if (props.m_hasSecondGrip) add("LeftWeapon", PoseKeys([&](size_t i) { return m_joints[i].m_secondGrip; }));
    if (props.m_hasBow) add("Nock", {VectorKeys("positions", [&](size_t i) { return m_joints[i].m_nock; })});
    const auto sizeAt = [&](size_t i) { return Vec3::One * Max(m_stances[i].m_item, 0.001f) * WeaponScale(m_view); };
    if (props.m_throws) add("RightWeapon", {VectorKeys("scales", sizeAt)});
    return tracks;
  }

  std::string StreakTrack() const {
    std::vector<std::string> keys;
    const auto isOn = [&](size_t i) { return int(m_stances[i].m_streak > 0.5f); };
    for (size_t i = 0; i < m_times.size(); ++i) {
      if (i == 0 || isOn(i) != isOn(i - 1)) keys.push_back(Format("[{0:0.###}, {1}]", m_times[i], isOn(i)));
    }
    return Format(R"({{ "field": "Streak:Trail.isEmitting", "numbers": [{0}] }})", Joined(keys));
  }

private:
  /// In first person, the camera rotates the chest, so each clip must reset its rotation.
  std::vector<Bone> MovedBones(bool leavesLegs) const {
    std::vector<Bone> bones{Spine2, Head};
    const bool hasBody = m_view == View::ThirdPerson, hasLegs = hasBody && !leavesLegs;
    if (hasBody) bones.insert(bones.end(), {Spine, Spine1});
    if (hasLegs) bones.push_back(Hips);
    for (const Side side : Sides) {
      for (size_t bone = Shoulder; bone <= (hasLegs ? Foot : Hand); ++bone) bones.push_back(Of(side, Bone(bone)));
    }
    return bones;
  }

  template <class F, class G, class H>
  std::string Keys(const char* name, F valueAt, G isInterpolated, H numbers) const {
    std::vector<decltype(valueAt(0))> samples;
    for (size_t i = 0; i < m_times.size(); ++i) samples.push_back(valueAt(i));
    std::vector<std::string> keys;
    for (const size_t i : ReducedKeys(samples, isInterpolated)) {
      keys.push_back(Format("[{0:0.###}, {1}]", m_times[i], Numbers(numbers(samples[i]))));
    }
    return Format("\"{0}\": [{1}]", name, Joined(keys));
  }
  std::string VectorKeys(const char* name, const std::function<Vec3(size_t)>& valueAt) const {
    const auto isNear = [](Vec3 a, Vec3 b, Vec3 v, float t) { return Distance(Lerp(a, b, t), v) < 0.002f; };
    return Keys(name, valueAt, isNear, std::identity());
  }
  std::string RotationKeys(const std::function<Pose(size_t)>& poseAt) const {
    const float tolerance = m_view == View::FirstPerson ? 0.3f : 0.7f;  // degrees
    const auto isNear = [=](Quat a, Quat b, Quat q, float t) { return Angle(Slerp(a, b, t), q) < tolerance; };
    const auto degrees = [](Quat q) {
      const Vec3 exact = q.ToEuler() * 10;
      return Vec3{Round(exact.x), Round(exact.y), Round(exact.z)} / 10;
    };
    return Keys(
        "rotations", [&](size_t i) { return poseAt(i).m_rotation; }, isNear, degrees);
  }
  std::vector<std::string> PoseKeys(const std::function<Pose(size_t)>& poseAt) const {
    return {VectorKeys("positions", [&](size_t i) { return poseAt(i).m_position; }), RotationKeys(poseAt)};
  }

  View m_view;
  std::vector<float> m_times;
  std::vector<Stance> m_stances;
  std::vector<Joints> m_joints;
};

/// `sound` is the path of the preset that the clip plays. It can be empty.
std::string ClipFile(const Move& move, const Clip& clip, View view, const Props& props, const std::string& sound) {
  const Sampled sampled(clip, view);
  const std::string call =
      Format(R"({{ "time": {0}, "call": ":ApplyAnimationEventData", "asset": "{1}" }})", move.m_sound.m_time, sound);
  return Format(
      "{{ \"type\": \"AnimationClip\", \"length\": {0},\n\"fields\": [{1}], \"calls\": [{2}],\n"
      "\"bones\": [{3}] }}\n",
      clip.m_length, props.m_bladeTip > 0 ? sampled.StreakTrack() : "", sound.empty() ? "" : call,
      Joined(sampled.BoneTracks(move.m_leavesLegs, props)));
}

/// Writes the preset for the sound of a move, which parts that a skater wears can replace. Returns its path.
std::string WriteSound(Output& out, const std::string& path, const std::string& sound) {
  out.Write(path + "Audio.json", Format("{{ \"type\": \"AudioPreset\", \"GenericSoundStartEvents\": {{ "
                                        "\"soundEvents\": [{{ \"ID\": \"{0}\" }}] }} }}\n",
                                        sound));
  out.Write(path + "Sound.json",
            Format("{{ \"type\": \"AnimationEventAudioPreset\", \"AudioPreset\": \"{0}Audio\" }}\n", path));
  return path + "Sound";
}

/// Writes the clips of a move, and returns the members of its state in the graph, as JSON.
std::string WriteState(Output& out, const std::string& folder, const Move& move, View view, const Props& props) {
  std::vector<std::string> blend;
  const bool isHeard = props.m_isHeard && !move.m_sound.m_name.empty();
  const std::string state = Format("Animations/{0}/{1}", folder, StateName(move));
  const std::string sound = isHeard ? WriteSound(out, state, move.m_sound.m_name) : "";
  for (const Clip& clip : move.m_clips) {
    const Vec2 at = clip.m_direction;
    const char* direction = at.x > 0 ? "Right" : at.x < 0 ? "Left" : at.y > 0 ? "Ahead" : at.y < 0 ? "Back" : "";
    const std::string path = state + direction;
    out.Write(path + ".json", ClipFile(move, clip, view, props, sound));
    blend.push_back(Format(R"({{ "clip": "{0}", "position": [{1}, {2}] }})", path, at.x, at.y));
  }
  return Format(R"("loops": {0}, "x": "{1}", "y": "{2}", "blend": [{3}])", move.m_loops ? "true" : "false",
                Format(move.m_blendsBy, "X"), Format(move.m_blendsBy, "Z"), Joined(blend));
}

/// Returns the parameters of a graph, as JSON. Every graph has all of them, so that each ability works with each body.
std::string Parameters() {
  std::vector<std::string> all{R"({ "name": "UseAttackRosace", "kind": "Bool" })"};
  for (const char* name : {"ForwardSpeed", "NormXVelocity", "NormZVelocity", "SwipeUnitAngle", "HitDirX", "HitDirZ"}) {
    all.push_back(Format(R"({{ "name": "{0}" }})", name));
  }
  for (const char* name : {"Attack", "Charge", "Block", "Power", "PowerAim", "Dodge", "Sprint", "Hit", "Stun", "Dead",
                           "Respawn", "Cheer"}) {
    all.push_back(Format(R"({{ "name": "{0}", "kind": "Integer" }})", name));
  }
  return Joined(all);
}

}  // namespace

std::string StateName(const Move& move) {
  return move.m_parameter + (move.m_value ? std::to_string(move.m_value) : "");
}

std::string Joined(const std::vector<std::string>& texts) {
  std::string list;
  for (const std::string& text : texts) list += (list.empty() ? "" : ", ") + text;
  return list;
}

void WriteAnimations(Output& out, const std::string& folder, const MoveSet& moves, View view, const Props& props) {
  std::vector<std::string> states{R"("None": {})"}, entries;
  for (const Move& move : moves.m_actions) {
    states.push_back(
        Format("\n"
               R"("{0}": {{ {1}, "to": [{{ "state": "None", "if": "{2} != {3}", "fade": {4} }}] }})",
               StateName(move), WriteState(out, folder, move, view, props), move.m_parameter, move.m_value, FadeOut));
    entries.push_back(
        Format("\n"
               R"({{ "state": "{0}", "if": "{1} = {2}", "fade": {3} }})",
               StateName(move), move.m_parameter, move.m_value, move.m_fadeIn));
  }
  out.Write(
      Format("Animations/{0}/Graph.json", folder),
      Format(R"({{ "type": "AnimationGraph", "parameters": [{0}], "layers": [
{{ "name": "Moving", "states": {{ "Move": {{ {1} }} }} }},
{{ "name": "Actions", "start": "None", "states": {{ {2} }}, "fromAny": [{3}] }}] }}
)",
             Parameters(), WriteState(out, folder, moves.m_skating, view, props), Joined(states), Joined(entries)));
}

}  // namespace Generator
