// The skater's body: a skeleton, and what hangs on it, made of simple shapes.
#pragma once
#include "engine/geometry/Shapes.h"
#include "engine/text/Format.h"

namespace MadeSkater {

using namespace Engine;

/// The left side also stands for the right one.
struct Bone {
  std::string m_name, m_parent;
  Vec3 m_place;  // within the parent
};
const Bone LeftHalf[] = {
    {"B_Root", "", {}},
    {"SwipePadPivot", "B_Root", {0, 1.48f, 0.6f}},
    {"SwipePadPlane", "SwipePadPivot", {}},
    {"SwipePadPlaneExtend", "SwipePadPlane", {}},
    {"B_Hips", "B_Root", {0, 0.98f, 0}},
    {"B_Spine", "B_Hips", {0, 0.1f, 0}},
    {"B_Spine1", "B_Spine", {0, 0.13f, 0}},
    {"B_Spine2", "B_Spine1", {0, 0.13f, 0}},
    {"B_Head", "B_Spine2", {0, 0.2f, 0.01f}},
    {"LA_Eyes", "B_Head", {0, 0.1f, 0.11f}},
    {"B_Chain_Placement", "B_Spine2", {0, 0.05f, 0.14f}},
    {"B_Left_Shoulder", "B_Spine2", {-0.06f, 0.12f, 0}},
    {"B_Left_Arm", "B_Left_Shoulder", {-0.13f, 0, 0}},
    {"B_Left_ForeArm", "B_Left_Arm", {0, -0.28f, 0}},
    {"B_Left_Hand", "B_Left_ForeArm", {0, -0.25f, 0}},
    {"LeftAnchor", "B_Left_Hand", {0, -0.08f, 0}},
    {"LeftWeapon", "LeftAnchor", {}},
    {"RightWeaponProxy", "RightAnchor", {}},
    {"B_Left_UpLeg", "B_Hips", {-0.1f, -0.04f, 0}},
    {"B_Left_Leg", "B_Left_UpLeg", {0, -0.42f, 0}},
    {"B_Left_Foot", "B_Left_Leg", {0, -0.42f, 0}},
};

enum class Piece { Head, Arms, Helmet, Top, Bottom, Glove, KneePad, Skates };
enum class Stuff { Cloth, Skin, Steel };
constexpr const char* Materials[] = {"Materials/cloth", "Materials/skin", "Materials/steel"};

/// A capsule from one point of a bone to another. Its thickness goes sideways and forward.
struct Flesh {
  std::string m_bone;
  Piece m_piece;
  Stuff m_stuff;
  Vec3 m_from, m_to;
  float m_width, m_depth;
};
using enum Piece;
using enum Stuff;
const Flesh LeftFlesh[] = {
    {"B_Hips", Bottom, Cloth, {0, 0.1f, 0}, {0, -0.14f, 0}, 0.32f, 0.22f},
    {"B_Spine", Top, Cloth, {0, 0.18f, 0}, {0, -0.06f, 0}, 0.28f, 0.2f},
    {"B_Spine1", Top, Cloth, {0, 0.2f, 0}, {0, -0.08f, 0}, 0.32f, 0.22f},
    {"B_Spine2", Top, Cloth, {0, 0.19f, 0}, {0, -0.12f, 0}, 0.37f, 0.24f},
    {"B_Spine2", Head, Skin, {0, 0.3f, 0.01f}, {0, 0.1f, 0}, 0.11f, 0.11f},
    {"B_Head", Head, Skin, {0, 0.22f, 0.02f}, {0, -0.02f, 0.03f}, 0.17f, 0.19f},
    {"B_Head", Helmet, Steel, {0, 0.26f, -0.01f}, {0, 0.06f, -0.01f}, 0.21f, 0.24f},
    {"B_Left_Shoulder", Top, Cloth, {-0.18f, 0.01f, 0}, {0.02f, 0.01f, 0}, 0.14f, 0.14f},
    {"B_Left_Arm", Top, Cloth, {0, 0.06f, 0}, {0, -0.31f, 0}, 0.115f, 0.115f},
    {"B_Left_ForeArm", Arms, Skin, {0, 0.04f, 0}, {0, -0.27f, 0}, 0.09f, 0.09f},
    {"B_Left_ForeArm", KneePad, Steel, {0, 0.06f, -0.01f}, {0, -0.06f, -0.01f}, 0.12f, 0.12f},
    {"B_Left_Hand", Glove, Cloth, {0, 0.03f, 0}, {0, -0.13f, 0.01f}, 0.08f, 0.1f},
    {"B_Left_UpLeg", Bottom, Cloth, {0, 0.08f, 0}, {0, -0.46f, 0}, 0.18f, 0.18f},
    {"B_Left_Leg", Bottom, Cloth, {0, 0.06f, 0}, {0, -0.42f, 0}, 0.13f, 0.14f},
    {"B_Left_Leg", KneePad, Steel, {0, 0.07f, 0.02f}, {0, -0.09f, 0.02f}, 0.15f, 0.16f},
    {"B_Left_Foot", Skates, Cloth, {0, 0.14f, -0.01f}, {0, -0.05f, -0.01f}, 0.13f, 0.14f},
    {"B_Left_Foot", Skates, Cloth, {0, -0.01f, -0.08f}, {0, -0.01f, 0.2f}, 0.11f, 0.1f},
    {"B_Left_Foot", Skates, Steel, {0, -0.08f, 0.18f}, {0, -0.08f, 0.1f}, 0.03f, 0.08f},
    {"B_Left_Foot", Skates, Steel, {0, -0.08f, 0.1f}, {0, -0.08f, 0.02f}, 0.03f, 0.08f},
    {"B_Left_Foot", Skates, Steel, {0, -0.08f, 0.02f}, {0, -0.08f, -0.06f}, 0.03f, 0.08f},
};

/// Pieces that are drawn as one. Skins and team colours find them by their names.
struct Group {
  std::string m_name;
  std::vector<Piece> m_pieces;
  bool m_onlyArms = false;
};
const std::vector<Group> WholeBody = {
    {"Head", {Head, Helmet}},
    {"Body", {Arms, Bottom, Glove, KneePad, Skates}},
    {"Team", {Top}},
};
/// What a skater sees of himself.
const std::vector<Group> OwnArms = {{"Body", {Arms, Glove, KneePad}, true}, {"Team", {Top}, true}};
inline bool IsOfArm(const std::string& bone) { return bone.ends_with("Arm") || bone.ends_with("Hand"); }

inline std::string Right(std::string name) {
  const size_t at = name.find("Left");
  return at == name.npos ? name : name.replace(at, 4, "Right");
}
inline Vec3 Right(Vec3 place) { return {-place.x, place.y, place.z}; }

/// In any order.
inline std::vector<Bone> Skeleton() {
  std::vector<Bone> bones(std::begin(LeftHalf), std::end(LeftHalf));
  for (const Bone& left : LeftHalf) {
    if (Right(left.m_name) != left.m_name)
      bones.push_back({Right(left.m_name), Right(left.m_parent), Right(left.m_place)});
  }
  return bones;
}

inline const Bone* Find(const std::vector<Bone>& bones, std::string_view name) {
  const auto found = std::ranges::find(bones, name, &Bone::m_name);
  return found == bones.end() ? nullptr : &*found;
}
/// From the root of the body.
inline Vec3 PlaceOf(const std::vector<Bone>& bones, std::string_view name) {
  const Bone* bone = Find(bones, name);
  return bone ? PlaceOf(bones, bone->m_parent) + bone->m_place : Vec3();
}
inline std::string PathOf(const std::vector<Bone>& bones, std::string_view name) {
  const Bone& bone = *Find(bones, name);
  return bone.m_parent.empty() ? bone.m_name : PathOf(bones, bone.m_parent) + "/" + bone.m_name;
}

/// Of both halves.
inline std::vector<Flesh> FleshOf(const Group& group) {
  std::vector<Flesh> all;
  for (const Flesh& left : LeftFlesh) {
    if (std::ranges::find(group.m_pieces, left.m_piece) == group.m_pieces.end()) continue;
    if (group.m_onlyArms && !IsOfArm(left.m_bone)) continue;
    all.push_back(left);
    const auto& [bone, piece, stuff, from, to, width, depth] = left;
    if (Right(bone) != bone) all.push_back({Right(bone), piece, stuff, Right(from), Right(to), width, depth});
  }
  return all;
}

/// A mesh with the bones that it hangs on, and what its parts are made of.
struct Sewn {
  MeshData m_mesh;
  std::vector<std::string> m_bones, m_materials;
};
inline Sewn Sew(const Group& group) {
  const std::vector<Bone> bones = Skeleton();
  const std::vector<Flesh> all = FleshOf(group);
  Sewn sewn;
  MeshData& mesh = sewn.m_mesh;
  const auto placeOfBone = [&](const std::string& name) {
    const auto found = std::ranges::find(sewn.m_bones, name);
    if (found != sewn.m_bones.end()) return uint32_t(found - sewn.m_bones.begin());
    sewn.m_bones.push_back(name);
    mesh.m_bindPoses.push_back(Mat4::FromPose(-PlaceOf(bones, name), {}));
    return uint32_t(sewn.m_bones.size() - 1);
  };
  for (const Stuff stuff : {Cloth, Skin, Steel}) {
    const auto first = uint32_t(mesh.m_indices.size());
    for (const Flesh& flesh : all) {
      if (flesh.m_stuff != stuff) continue;
      const Vec3 way = flesh.m_to - flesh.m_from;
      const float width = flesh.m_width, length = way.Length();
      const Pose pose{PlaceOf(bones, flesh.m_bone) + (flesh.m_from + flesh.m_to) / 2,
                      Quat::FromTo(Vec3::Up, way),
                      {1, 1, flesh.m_depth / width}};
      Shapes::Join(mesh, Shapes::Capsule(width / 2, Max(length, width)), pose);
      BoneWeights weights;
      weights.m_bones[0] = placeOfBone(flesh.m_bone);
      mesh.m_weights.resize(mesh.m_points.size(), weights);
    }
    const auto count = uint32_t(mesh.m_indices.size()) - first;
    if (count == 0) continue;
    mesh.m_parts.push_back({first, count});
    sewn.m_materials.push_back(Materials[size_t(stuff)]);
  }
  return sewn;
}

inline std::string NodesBelow(const std::vector<Bone>& bones, std::string_view parent) {
  std::string nodes;
  for (const Bone& bone : bones) {
    if (bone.m_parent != parent) continue;
    const std::string children = NodesBelow(bones, bone.m_name);
    nodes += Format("{0}{{ \"name\": \"{1}\", \"position\": [{2}, {3}, {4}]{5} }}", nodes.empty() ? "\n" : ",\n",
                    bone.m_name, bone.m_place.x, bone.m_place.y, bone.m_place.z,
                    children.empty() ? "" : ", \"children\": [" + children + "]");
  }
  return nodes;
}

inline std::string Quoted(const std::vector<std::string>& texts) {
  std::string list;
  for (const std::string& text : texts) list += Format("{0}\"{1}\"", list.empty() ? "" : ", ", text);
  return list;
}

/// A node beside the skeleton that shows a mesh of `Meshes/`.
inline std::string ModelNode(const std::string& name, const std::string& mesh, const Sewn& sewn) {
  const std::vector<Bone> bones = Skeleton();
  std::vector<std::string> paths;
  for (const std::string& bone : sewn.m_bones) paths.push_back("../" + PathOf(bones, bone));
  return Format(R"({{ "name": "{0}", "components": [ {{ "type": "SkinnedModel", "mesh": "Meshes/{1}",
  "materials": [{2}], "bones": [{3}] }} ] }})",
                name, mesh, Quoted(sewn.m_materials), Quoted(paths));
}

/// Something to wear, as the wardrobe has it: with a skeleton of its own.
inline std::string MakePart(const std::string& name, const std::string& model) {
  return Format(R"({{ "name": "{0}", "children": [{1},
{2}] }}
)",
                name, NodesBelow(Skeleton(), ""), model);
}

/// The skeleton with models and an animator.
inline std::string MakeTemplate(const std::string& models, const std::string& graph) {
  return Format(R"({{ "components": [
  {{ "type": "Animator", "graph": "Animations/Skater/{2}",
    "body": {{ "Hips": "B_Hips", "LeftHand": "B_Left_Hand", "RightHand": "B_Right_Hand",
              "LeftFoot": "B_Left_Foot", "RightFoot": "B_Right_Foot" }} }},
  {{ "type": "SoundEmitter", "isDynamic": true }}, {{ "type": "CharacterSoundComponent" }}, {{ "type": "SkateSounds" }} ],
  "children": [{0},
{1}] }}
)",
                NodesBelow(Skeleton(), ""), models, graph);
}

}  // namespace MadeSkater
