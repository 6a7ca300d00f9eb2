#pragma once
#include "engine/math/Pose.h"

#include <array>
#include <string>

namespace Generator {
using namespace Engine;

/// The bones that move skin, parents before children. All bodies share them, so all share the clips.
/// Limbs hang down their own -y; elbows and knees bend about x.
enum Bone : size_t {
  Hips,
  Spine,
  Spine1,
  Spine2,
  Head,
  // Of the right side; `Of` gives the left ones.
  Shoulder,
  Arm,
  ForeArm,
  Hand,
  UpLeg,
  Leg,
  Foot,
  BoneCount = Foot + 1 + (Foot + 1 - Shoulder),
};

/// The sign of x.
enum Side : int { Left = -1, Right = 1 };
constexpr Side Sides[] = {Left, Right};
constexpr Bone Of(Side side, Bone bone) {
  return side == Left && bone >= Shoulder ? Bone(bone + Foot + 1 - Shoulder) : bone;
}
/// A point of the right side, on that side.
constexpr Vec3 Of(Side side, Vec3 point) { return {point.x * float(side), point.y, point.z}; }

constexpr float AnkleHeight = 0.15f;  // on skates
constexpr Vec3 EyesInHead{0, 0.11f, 0.11f};

std::string NameOf(Bone bone);
/// From the top of a template, through "B_Root".
std::string PathOf(Bone bone);
/// BoneCount for the hips.
Bone ParentOf(Bone bone);

/// As the meshes are made: upright, the arms spread. Within the parent, and within the whole body.
Pose LocalRest(Bone bone);
Pose Rest(Bone bone);
/// How a foot bone is turned when its skate stands straight.
Quat FootAxes();
/// The middle of a fist, within the hand: y runs along what it holds, z points over the knuckles.
Pose Grip(Side side);

/// What differs between the skeletons of templates.
struct Rigging {
  bool m_isTwoHanded = false;  // the left weapon bone hangs on the right one
  float m_weaponScale = 1;
  std::string m_onRightWeapon = {};  // further nodes, as JSON
};
/// The node "B_Root" with everything below it, as JSON.
std::string SkeletonNode(const Rigging& rigging = {});

/// Three numbers, without brackets.
std::string Numbers(Vec3 v);

}  // namespace Generator
