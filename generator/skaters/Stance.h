#pragma once
#include "generator/skaters/Skeleton.h"

#include <vector>

namespace Generator {

/// Where a fist is and how it holds its weapon. Angles are degrees, applied in the order written.
struct Fist {
  Vec3 m_place;       // from between the shoulders: right, up, ahead
  float m_pitch = 0;  // the weapon points up at 0 and ahead at 90, the edge leading
  float m_lean = 0;   // tilts the plane of that swing to the right
  float m_yaw = 0;    // turns it to the right
  // Added in the first person, to keep the weapon in the view and its middle free.
  Vec3 m_inOwnView{};
  float m_pitchInOwnView = 0;
};

struct Skate {
  Vec3 m_place;  // of the wheels, on the floor
  float m_yaw = 0;
};

/// A pose as an animator would describe it. The joints follow by inverse kinematics, for both points of view.
/// All numbers: two stances are blended one by one.
struct Stance {
  Vec3 m_hips{0, 0.91f, -0.03f};
  Vec3 m_turn{};           // of the whole body about the hips
  Vec3 m_chest{14, 0, 0};  // bent forward, twisted to the right, bent to the left
  float m_shoulders = 0;   // twisted further, without the chest
  Fist m_right{}, m_left{};
  Skate m_rightSkate{{0.18f, 0, -0.12f}, 18}, m_leftSkate{{-0.17f, 0, 0.12f}, -6};
  float m_bothHands = 0;  // 1: the left hand is on the right one's weapon
  float m_onString = 0;   // 1: the right hand is on the string of the left one's bow
  float m_draw = 0;       // how far it has drawn that, in metres
  float m_item = 1;       // the size of what the right hand holds; 0 once it is thrown
  float m_streak = 0;     // above a half the blade leaves a trail
  Vec3 m_view{};          // jolts the player's own view, in degrees
};

struct Key {
  float m_time;
  Stance m_stance;
};
/// Through all keys, in a curve that overshoots none and rests at both ends.
Stance StanceAt(const std::vector<Key>& keys, float time);

enum class View { ThirdPerson, FirstPerson };
/// Weapons are smaller in the player's own hands.
constexpr float WeaponScale(View view) { return view == View::FirstPerson ? 0.72f : 1; }

/// The joints of a stance, each within its parent.
struct Joints {
  Joints(const Stance& stance, View view);

  std::array<Pose, BoneCount> m_bones;
  Pose m_secondGrip;  // the left fist, within the right one's weapon
  Vec3 m_nock;        // the middle of the bow's string, within the bow
};

}  // namespace Generator
