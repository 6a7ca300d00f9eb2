#pragma once
#include "generator/skaters/Skeleton.h"

#include <vector>

namespace Generator {

/// The position of a fist and the direction of its weapon. Angles are degrees, applied in the order of the fields.
struct Fist {
  Vec3 m_position;    // metres to the right, up and forward from the point between the shoulders
  float m_pitch = 0;  // the weapon points up at 0 and forward at 90, with its edge in front
  float m_tilt = 0;   // tilts the plane in which the weapon swings to the right
  float m_yaw = 0;    // turns that plane to the right
  // These are added in first person, to keep the weapon visible and the middle of the screen free.
  Vec3 m_firstPersonOffset{};
  float m_firstPersonPitch = 0;
};

struct Skate {
  Vec3 m_position;  // position of the wheels on the floor
  float m_yaw = 0;
};

/// A pose as an animator would describe it. Inverse kinematics computes the joints for both points of view. All fields
/// must consist of floats, because the structure is blended number by number.
struct Stance {
  Vec3 m_hips{0, 0.91f, -0.03f};
  Vec3 m_rotation{};       // rotation of the whole body about the hips
  Vec3 m_chest{14, 0, 0};  // degrees bent forward, twisted to the right and bent to the left
  float m_shoulders = 0;   // additional twist of the shoulders without the chest
  Fist m_right{}, m_left{};
  Skate m_rightSkate{{0.18f, 0, -0.12f}, 18}, m_leftSkate{{-0.17f, 0, 0.12f}, -6};
  float m_bothHands = 0;  // 1 if the left hand holds the weapon of the right one
  float m_onString = 0;   // 1 if the right hand holds the string of the left hand's bow
  float m_draw = 0;       // how far the string is drawn back, in metres
  float m_item = 1;       // scale of the object in the right hand; 0 after it was thrown
  float m_streak = 0;     // above 0.5, the blade leaves a streak
  Vec3 m_view{};          // shakes the player's own view, in degrees
};

struct Key {
  float m_time;
  Stance m_stance;
};
/// Interpolates between the keys with a curve that never goes beyond their values and starts and ends smoothly.
Stance StanceAt(const std::vector<Key>& keys, float time);

enum class View { ThirdPerson, FirstPerson };
/// Weapons are smaller in first person.
constexpr float WeaponScale(View view) { return view == View::FirstPerson ? 0.72f : 1; }

/// The poses of all joints in a stance, relative to their parents.
struct Joints {
  Joints(const Stance& stance, View view);

  std::array<Pose, BoneCount> m_bones;
  Pose m_secondGrip;  // the left fist, relative to the weapon in the right hand
  Vec3 m_nock;        // middle of the bow's string, relative to the bow
};

}  // namespace Generator
