#include "generator/skaters/Skeleton.h"

#include "engine/text/Format.h"

namespace Generator {
namespace {

struct Joint {
  const char* m_name;
  Bone m_parent;
  Vec3 m_position;
  float m_roll = 0;  // degrees about z
};
constexpr Joint Joints[] = {
    {"Hips", BoneCount, {0, 1, 0}},       {"Spine", Hips, {0, 0.1f, 0}},      {"Spine1", Spine, {0, 0.13f, 0}},
    {"Spine2", Spine1, {0, 0.13f, 0}},    {"Head", Spine2, {0, 0.2f, 0.01f}}, {"Shoulder", Spine2, {0.06f, 0.09f, 0}},
    {"Arm", Shoulder, {0.13f, 0, 0}, 50}, {"ForeArm", Arm, {0, -0.28f, 0}},   {"Hand", ForeArm, {0, -0.25f, 0}},
    {"UpLeg", Hips, {0.1f, -0.04f, 0}},   {"Leg", UpLeg, {0, -0.42f, 0}},     {"Foot", Leg, {0, -0.39f, 0}},
};

Side SideOf(Bone bone) { return bone > Foot ? Left : Right; }
Bone RightTwin(Bone bone) { return bone > Foot ? Bone(bone - (Foot + 1 - Shoulder)) : bone; }
const char* Word(Side side) { return side == Left ? "Left" : "Right"; }

std::string Node(const std::string& name, const Pose& pose, const std::string& children = {}) {
  std::string text = Format(R"({{ "name": "{0}", "position": [{1}])", name, Numbers(pose.m_position));
  if (pose.m_rotation != Quat()) text += Format(R"(, "rotation": [{0}])", Numbers(pose.m_rotation.ToEuler()));
  if (pose.m_scale != Vec3::One) text += Format(R"(, "scale": [{0}])", Numbers(pose.m_scale));
  return text + (children.empty() ? " }" : ", \"children\": [\n" + children + "] }");
}

void Append(std::string& list, const std::string& node) {
  if (!node.empty()) list += (list.empty() ? "" : ",\n") + node;
}

std::string AnchorNode(Side side, const Rigging& rigging) {
  const Pose weapon{{}, {}, Vec3::One * rigging.m_weaponScale};
  if (side == Left) return Node("LeftAnchor", Grip(side), rigging.m_isTwoHanded ? "" : Node("LeftWeapon", weapon));
  std::string onWeapon = rigging.m_onRightWeapon;
  if (rigging.m_isTwoHanded) Append(onWeapon, Node("LeftWeapon", {}));
  return Node("RightAnchor", Grip(side), Node("RightWeapon", weapon, onWeapon) + ",\n" + Node("RightWeaponProxy", {}));
}

/// Returns the nodes on a bone that the game's code looks for, as JSON.
std::string Markers(Bone bone, const Rigging& rigging) {
  switch (RightTwin(bone)) {
    case Spine2: return Node("B_Chain_Placement", {{0, 0.05f, 0.14f}});
    case Head: return Node("LA_Eyes", {EyesInHead});
    case Hand: return AnchorNode(SideOf(bone), rigging);
    case Foot: return Node(Format("B_{0}_Toe", Word(SideOf(bone))), {Vec3::Forward * 0.18f});
    default: return {};
  }
}

std::string BoneNode(Bone bone, const Rigging& rigging) {
  std::string children = Markers(bone, rigging);
  for (size_t child = 0; child < BoneCount; ++child) {
    if (ParentOf(Bone(child)) == bone) Append(children, BoneNode(Bone(child), rigging));
  }
  return Node(NameOf(bone), LocalRest(bone), children);
}

}  // namespace

std::string NameOf(Bone bone) {
  const char* name = Joints[RightTwin(bone)].m_name;
  return bone < Shoulder ? Format("B_{0}", name) : Format("B_{0}_{1}", Word(SideOf(bone)), name);
}

std::string PathOf(Bone bone) { return bone == BoneCount ? "B_Root" : PathOf(ParentOf(bone)) + "/" + NameOf(bone); }

Bone ParentOf(Bone bone) { return Of(SideOf(bone), Joints[RightTwin(bone)].m_parent); }

Pose LocalRest(Bone bone) {
  const Joint& joint = Joints[RightTwin(bone)];
  const Side side = SideOf(bone);
  return {Of(side, joint.m_position),
          RightTwin(bone) == Foot ? FootAxes() : Quat::AngleAxis(joint.m_roll * float(side), Vec3::Forward)};
}

Pose Rest(Bone bone) { return bone == BoneCount ? Pose() : Rest(ParentOf(bone)) * LocalRest(bone); }

/// The game tips the toes up and down by rotating a foot about its y axis.
Quat FootAxes() { return Quat::AngleAxis(90, Vec3::Forward); }

Pose Grip(Side side) { return {Of(side, Vec3{-0.028f, -0.088f, 0}), Quat::AngleAxis(90, Vec3::Right)}; }

/// Half the size of a swipe plane is five times its scale. The scale's z is its width, x its height.
std::string SkeletonNode(const Rigging& rigging) {
  const Vec3 ahead = Vec3::Forward * 1.2f;
  const std::string pad = Node("SwipePadPivot", {{0, 1.36f, 0}},
                               Node("SwipePadPlane", {ahead, {}, {0.1f, 1, 0.14f}}) + ",\n" +
                                   Node("SwipePadPlaneExtend", {ahead, {}, {0.16f, 1, 0.22f}}));
  return Node("B_Root", {}, pad + ",\n" + BoneNode(Hips, rigging));
}

std::string Numbers(Vec3 v) { return Format("{0:0.###}, {1:0.###}, {2:0.###}", v.x, v.y, v.z); }

}  // namespace Generator
