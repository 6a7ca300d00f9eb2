#include "generator/skaters/Stance.h"

#include "generator/skaters/Weapons.h"

#include <algorithm>
#include <bit>

namespace Generator {
namespace {

using Channels = std::array<float, sizeof(Stance) / sizeof(float)>;

/// Returns the slope of a monotone cubic spline at a key. It is 0 where the values change direction.
float SlopeAt(const std::vector<Key>& keys, size_t key, size_t channel) {
  if (key == 0 || key + 1 == keys.size()) return 0;
  const auto slopeAfter = [&](size_t i) {
    return (std::bit_cast<Channels>(keys[i + 1].m_stance)[channel] -
            std::bit_cast<Channels>(keys[i].m_stance)[channel]) /
           (keys[i + 1].m_time - keys[i].m_time);
  };
  const float before = slopeAfter(key - 1), after = slopeAfter(key);
  return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

Pose Blend(const Pose& from, const Pose& to, float fraction) {
  return {Lerp(from.m_position, to.m_position, fraction), Slerp(from.m_rotation, to.m_rotation, fraction)};
}

/// Computes the poses of all bones for a stance, relative to the whole body.
class Solver {
public:
  Solver(const Stance& stance, View view) : m_stance(stance), m_view(view) {
    for (size_t bone = 0; bone < BoneCount; ++bone) m_bones[bone] = Rest(Bone(bone));
    view == View::FirstPerson ? PlaceFirstPersonShoulders() : PlaceBody();
    PlaceArms();
  }

  Pose Local(Bone bone) const {
    return bone == Hips ? m_bones[bone] : RelativePose(m_bones[ParentOf(bone)], m_bones[bone]);
  }
  /// Returns the pose of the weapon in a hand. Its scale is that of the weapon.
  Pose WeaponOf(Side side) const {
    return m_bones[Of(side, Hand)] * Grip(side) * Pose{{}, {}, Vec3::One * WeaponScale(m_view)};
  }

private:
  Vec3 JointOf(Bone bone) const { return m_bones[ParentOf(bone)].TransformPoint(LocalRest(bone).m_position); }
  void Turn(Bone bone, Quat rotation) { m_bones[bone] = {JointOf(bone), rotation}; }

  void PlaceBody() {
    const Quat turn = Quat::FromEuler(m_stance.m_rotation);
    m_bones[Hips] = {m_stance.m_hips, turn};
    for (const auto& [bone, share] : {std::pair{Spine, 0.4f}, {Spine1, 0.75f}, {Spine2, 1.0f}, {Head, 0.2f}}) {
      Turn(bone, turn * Quat::FromEuler(m_stance.m_chest * share));
    }
    for (const Side side : Sides) {
      Turn(Of(side, Shoulder), m_bones[Spine2].m_rotation * Quat::AngleAxis(m_stance.m_shoulders, Vec3::Up));
      PlaceLeg(side, side == Left ? m_stance.m_leftSkate : m_stance.m_rightSkate);
    }
    m_shoulderSpace = {m_bones[Spine2].TransformPoint(Vec3::Up * LocalRest(Shoulder).m_position.y), turn};
  }

  /// In first person the body is invisible, so the shoulders can be placed where the view needs them: below the eyes.
  void PlaceFirstPersonShoulders() {
    m_shoulderSpace = {Rest(Head).TransformPoint(EyesInHead), Quat::AngleAxis(m_stance.m_rotation.y, Vec3::Up)};
    m_bones[Head].m_rotation = Quat::FromEuler(m_stance.m_view);
    for (const Side side : Sides)
      m_bones[Of(side, Shoulder)] = m_shoulderSpace * Pose{Of(side, Vec3{0.11f, -0.36f, 0.06f})};
  }

  /// Rotates the two bones above `end` so that `end` reaches the target, or comes as close as their length allows. The
  /// joint between them points towards `pole`.
  void SolveTwoBoneIk(Bone end, Vec3 target, Vec3 pole, bool isKnee) {
    const Bone lower = ParentOf(end), upper = ParentOf(lower);
    const float a = LocalRest(lower).m_position.Length(), b = LocalRest(end).m_position.Length();
    const Vec3 root = JointOf(upper), direction = (target - root).Normalized(),
               out = ProjectOnPlane(pole, direction).Normalized();
    const float distance = Clamp(Distance(root, target), 0.1f, (a + b) * 0.985f);
    const float along = (a * a - b * b + distance * distance) / (2 * distance);
    const Vec3 joint = root + direction * along + out * std::sqrt(a * a - along * along);
    const Vec3 hinge = Cross(direction, out) * (isKnee ? -1.0f : 1.0f);
    const auto towards = [&](Vec3 up) { return Quat::LookRotation(Cross(hinge, up), up); };
    Turn(upper, towards(root - joint));
    Turn(lower, towards(joint - (root + direction * distance)));
  }

  void PlaceLeg(Side side, const Skate& skate) {
    const Quat heading = Quat::AngleAxis(m_stance.m_rotation.y + skate.m_yaw, Vec3::Up);
    const Quat lying = Quat::AngleAxis(m_stance.m_rotation.x, Vec3::Right);
    const Vec3 wheels = Quat::AngleAxis(m_stance.m_rotation.y, Vec3::Up) * skate.m_position;
    // The ankle is stiff in a skate, so the skate tilts sideways with the leg.
    const Vec3 toHip = heading.Inverse() * (JointOf(Of(side, UpLeg)) - wheels);
    const Quat foot = heading * lying * Quat::FromTo(Vec3::Up, {toHip.x * 0.7f, Max(toHip.y, 0.6f), 0});
    const Vec3 ankle = wheels + heading * lying.Inverse() * heading.Inverse() * foot * Vec3::Up * AnkleHeight;
    SolveTwoBoneIk(Of(side, Foot), ankle, heading * lying * Vec3::Forward, true);
    Turn(Of(side, Foot), foot * FootAxes());
  }

  Pose GripTarget(const Fist& fist) const {
    const bool isOwn = m_view == View::FirstPerson;
    const Vec3 p = fist.m_position;
    const Vec3 inView = Vec3{p.x * 0.92f, p.y * 0.55f - 0.1f, p.z * 0.5f + 0.29f} + fist.m_firstPersonOffset;
    const Quat rotation = Quat::AngleAxis(fist.m_yaw, Vec3::Up) * Quat::AngleAxis(-fist.m_tilt, Vec3::Forward) *
                          Quat::AngleAxis(fist.m_pitch + (isOwn ? fist.m_firstPersonPitch : 0), Vec3::Right);
    return m_shoulderSpace * Pose{isOwn ? inView : p, rotation};
  }

  /// Each hand can hold the weapon of the other one.
  void PlaceArms() {
    const Pose left = GripTarget(m_stance.m_left), right = GripTarget(m_stance.m_right);
    PlaceArm(Left, left);
    PlaceArm(Right,
             Blend(right, WeaponOf(Left) * Pose{{0.015f, 0.05f, BowTip.z - m_stance.m_draw}}, m_stance.m_onString));
    PlaceArm(Left,
             Blend(left, WeaponOf(Right) * Pose{Vec3::Up * SecondGrip / WeaponScale(m_view)}, m_stance.m_bothHands));
  }

  /// The elbow hangs down and moves away from the wrist. The forearm takes over a part of the hand's twist.
  void PlaceArm(Side side, const Pose& grip) {
    const Quat hand = grip.m_rotation * Grip(side).m_rotation.Inverse();
    const Vec3 pole = m_shoulderSpace.m_rotation * Of(side, Vec3{0.65f, -0.8f, -0.25f}) + hand * Vec3::Up * 0.45f;
    SolveTwoBoneIk(Of(side, Hand), grip.m_position - hand * Grip(side).m_position, pole, false);
    Quat& foreArm = m_bones[Of(side, ForeArm)].m_rotation;
    foreArm = Slerp(foreArm, Quat::FromTo(hand * Vec3::Up, foreArm * Vec3::Up) * hand, 0.45f);
    Turn(Of(side, Hand), hand);
  }

  const Stance& m_stance;
  const View m_view;
  std::array<Pose, BoneCount> m_bones;
  Pose m_shoulderSpace;  // the space in which the positions of the fists are given
};

}  // namespace

Stance StanceAt(const std::vector<Key>& keys, float time) {
  const size_t to = size_t(std::ranges::upper_bound(keys, time, {}, &Key::m_time) - keys.begin());
  if (to == 0 || to == keys.size()) return (to == 0 ? keys.front() : keys.back()).m_stance;
  const size_t from = to - 1;
  const float span = keys[to].m_time - keys[from].m_time, t = (time - keys[from].m_time) / span, u = 1 - t;
  const auto a = std::bit_cast<Channels>(keys[from].m_stance), b = std::bit_cast<Channels>(keys[to].m_stance);
  Channels between;
  for (size_t i = 0; i < between.size(); ++i) {
    between[i] = a[i] * u * u * (1 + 2 * t) + b[i] * t * t * (3 - 2 * t) +
                 (SlopeAt(keys, from, i) * u - SlopeAt(keys, to, i) * t) * span * t * u;
  }
  return std::bit_cast<Stance>(between);
}

Joints::Joints(const Stance& stance, View view) {
  const Solver solver(stance, view);
  for (size_t bone = 0; bone < BoneCount; ++bone) m_bones[bone] = solver.Local(Bone(bone));
  m_secondGrip = RelativePose(solver.WeaponOf(Right), solver.WeaponOf(Left));
  const Vec3 fingers = RelativePose(solver.WeaponOf(Left), solver.WeaponOf(Right)).m_position;
  m_nock = Lerp({0, 0, BowTip.z}, fingers, InverseLerp(0.9f, 1, stance.m_onString));
}

}  // namespace Generator
