#include "client/game/customization/baking/CharacterSetup.h"

#include "engine/object/Node.h"

namespace Zanter::Customization {
namespace {

BoneConstraintDefinition::Targets TargetsOf(const Constraint& constraint) {
  BoneConstraintDefinition::Targets targets;
  for (const Constraint::Source& source : constraint.m_sources) {
    if (source.m_node) targets.emplace_back(source.m_node->Name(), source.m_weight);
  }
  return targets;
}

void GetAimConstraintFromObject(const AimConstraint& aim, BoneConstraintDefinition& definition) {
  if (const auto targets = TargetsOf(aim); !targets.empty()) definition.m_aimTargetName = targets.front().first;
  if (aim.m_upNode) definition.m_upNodeName = aim.m_upNode->Name();
  definition.m_aimTargetAxis = aim.m_axis;
  definition.m_upAxis = aim.m_up;
  definition.m_rotationOffset = aim.m_offset;
}

void GetPositionConstraintFromObject(const PositionConstraint& constraint, BoneConstraintDefinition& definition) {
  definition.m_positionTargets = TargetsOf(constraint);
  definition.m_positionOffset = constraint.m_offset;
}

void GetRotationConstraintFromObject(const RotationConstraint& constraint, BoneConstraintDefinition& definition) {
  definition.m_rotationTargets = TargetsOf(constraint);
  definition.m_rotationOffset = constraint.m_offset;
}

/// Returns the bone's existing constraint or a new one, with full weight.
template <class T> T& ConstraintOf(Node& bone, Vec3 offset) {
  const Ref<T> present = bone.Find<T>();
  T& constraint = present ? *present : *bone.Add<T>();
  if (offset != Vec3()) constraint.m_offset = offset;
  constraint.m_weight = 1;
  return constraint;
}

}  // namespace

void CharacterSetup::SetBoneDefinitionsFromHierarchy(Node& root) {
  CollectSceneObjectsFromSelection(root);
  GetBoneConstraintsFromCollectedSceneObjects();
}

void CharacterSetup::CollectSceneObjectsFromSelection(Node& selected) {
  m_templateSceneObjects.clear();
  Collect(selected);
}

void CharacterSetup::Collect(Node& node) {
  if (m_templateRoot != &node) m_templateSceneObjects.try_emplace(node.Name(), &node);
  for (const auto& child : node.Children()) Collect(*child);
}

Ref<Node> CharacterSetup::FindCollected(const std::string& name) const {
  const auto found = m_templateSceneObjects.find(name);
  return found == m_templateSceneObjects.end() ? nullptr : found->second;
}

void CharacterSetup::GetBoneConstraintsFromCollectedSceneObjects() {
  if (m_templateSceneObjects.empty()) return;
  m_boneDefs.clear();
  for (const auto& [name, bone] : m_templateSceneObjects) {
    if (const auto aim = bone->Find<AimConstraint>()) GetAimConstraintFromObject(*aim, m_boneDefs[name]);
    if (const auto position = bone->Find<PositionConstraint>())
      GetPositionConstraintFromObject(*position, m_boneDefs[name]);
    if (const auto rotation = bone->Find<RotationConstraint>())
      GetRotationConstraintFromObject(*rotation, m_boneDefs[name]);
  }
}

void CharacterSetup::ApplyConstraintsOnSceneObjects(Node* root) {
  if (!root || m_boneDefs.empty()) return;
  CollectSceneObjectsFromSelection(*root);
  // Goes from the root down, because constraints run in the order of their creation and children must follow their
  // parents.
  const auto apply = [this](Node& bone, auto& again) -> void {
    const auto found = m_boneDefs.find(bone.Name());
    if (found != m_boneDefs.end() && found->second.m_isActive && FindCollected(bone.Name()) == &bone) {
      SetupPositionConstraint(bone, found->second);
      SetupRotationConstraint(bone, found->second);
      SetupAimConstraint(bone, found->second);
    }
    for (const auto& child : bone.Children()) again(*child, again);
  };
  apply(*root, apply);
}

void CharacterSetup::SetSources(Constraint& constraint, const BoneConstraintDefinition::Targets& targets) const {
  constraint.m_sources.clear();
  for (const auto& [name, weight] : targets) {
    if (const Ref<Node> source = FindCollected(name)) constraint.m_sources.push_back({source, weight});
  }
}

void CharacterSetup::SetupPositionConstraint(Node& bone, const BoneConstraintDefinition& definition) const {
  if (!definition.m_positionTargets) return;
  SetSources(ConstraintOf<PositionConstraint>(bone, definition.m_positionOffset), *definition.m_positionTargets);
}

void CharacterSetup::SetupRotationConstraint(Node& bone, const BoneConstraintDefinition& definition) const {
  if (!definition.m_rotationTargets) return;
  auto& constraint = ConstraintOf<RotationConstraint>(bone, definition.m_rotationOffset);
  SetSources(constraint, *definition.m_rotationTargets);
  constraint.SetEnabled(true);
}

void CharacterSetup::SetupAimConstraint(Node& bone, const BoneConstraintDefinition& definition) const {
  if (definition.m_upNodeName.empty() || definition.m_aimTargetName.empty()) return;
  auto& aim = ConstraintOf<AimConstraint>(bone, definition.m_rotationOffset);
  if (const Ref<Node> target = FindCollected(definition.m_aimTargetName)) {
    aim.m_sources = {{target, 1}};
    aim.m_axis = definition.m_aimTargetAxis;
  }
  if (const Ref<Node> up = FindCollected(definition.m_upNodeName)) {
    aim.m_upNode = up;
    aim.m_up = definition.m_upAxis;
  }
  aim.SetEnabled(true);
}

Vec3 CharacterSetup::GetVector3FromString(std::string_view text) {
  const bool isNegative = text.starts_with('-');
  const std::string_view axis = text.substr(isNegative);
  return Vec3{float(axis == "X"), float(axis == "Y"), float(axis == "Z")} * (isNegative ? -1.0f : 1.0f);
}

}  // namespace Zanter::Customization
