#pragma once
#include "engine/math/Pose.h"

#include <array>
#include <string>

namespace Generator {
using namespace Engine;

/// The bones that move the skin, with parents before their children. All bodies have the same bones, so they can share
/// clips. Limbs point along their own negative y axis. Elbows and knees bend about the x axis.
enum Bone : size_t {
  Hips,
  Spine,
  Spine1,
  Spine2,
  Head,
  // These are the bones of the right side. `Of` returns those of the left side.
  Shoulder,
  Arm,
  ForeArm,
  Hand,
  UpLeg,
  Leg,
  Foot,
  BoneCount = Foot + 1 + (Foot + 1 - Shoulder),
};

/// The value is the sign of x on that side.
enum Side : int { Left = -1, Right = 1 };
constexpr Side Sides[] = {Left, Right};
constexpr Bone Of(Side side, Bone bone) {
  return side == Left && bone >= Shoulder ? Bone(bone + Foot + 1 - Shoulder) : bone;
}
/// Mirrors a point of the right side if `side` is Left.
constexpr Vec3 Of(Side side, Vec3 point) { return {point.x * float(side), point.y, point.z}; }

constexpr float AnkleHeight = 0.15f;  // metres above the floor, on skates
constexpr Vec3 EyesInHead{0, 0.11f, 0.11f};

std::string NameOf(Bone bone);
/// Returns the path from the top of a template, through "B_Root".
std::string PathOf(Bone bone);
/// Returns BoneCount for the hips, which have no parent.
Bone ParentOf(Bone bone);

/// The pose in which the meshes are modelled: upright, with spread arms. LocalRest is relative to the parent, Rest to
/// the whole body.
Pose LocalRest(Bone bone);
Pose Rest(Bone bone);
/// Returns the rotation of a foot bone whose skate is upright.
Quat FootAxes();
/// Returns the middle of a fist, relative to the hand. The y axis runs along the object in the hand, the z axis points
/// over the knuckles.
Pose Grip(Side side);

/// Differences between the skeletons of the templates.
struct Rigging {
  bool m_isTwoHanded = false;  // if true, the left weapon bone is a child of the right one
  float m_weaponScale = 1;
  std::string m_onRightWeapon = {};  // further nodes below the right weapon bone, as JSON
};
/// Returns the node "B_Root" with everything below it, as JSON.
std::string SkeletonNode(const Rigging& rigging = {});

/// Returns the three numbers separated by commas, without brackets.
std::string Numbers(Vec3 v);

}  // namespace Generator
