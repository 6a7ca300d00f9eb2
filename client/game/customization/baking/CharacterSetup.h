#pragma once
#include "engine/animation/Constraints.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Zanter::Customization {

using namespace Engine;

/// The constraints of one bone. They refer to other bones by name instead of by node.
struct BoneConstraintDefinition {
  using Targets = std::vector<std::pair<std::string, float>>;  // names of bones, and their weights

  std::string m_aimTargetName, m_upNodeName;
  Vec3 m_upAxis, m_aimTargetAxis;
  Vec3 m_positionOffset, m_rotationOffset;
  std::optional<Targets> m_positionTargets, m_rotationTargets;
  bool m_isActive = true;
};

/// Copies the constraints of one skeleton to another skeleton with the same bone names. If several bones have the same
/// name, only the first is used. Constraint targets that the new skeleton lacks are omitted.
class CharacterSetup {
public:
  void SetBoneDefinitionsFromHierarchy(Node& root);
  void ApplyConstraintsOnSceneObjects(Node* root);

  /// Converts "X", "-X", "Y" and so on to a unit vector. Returns zero for any other text.
  static Vec3 GetVector3FromString(std::string_view text);

  Ref<Node> m_templateRoot;  // this node itself isn't treated as a bone
  std::map<std::string, BoneConstraintDefinition> m_boneDefs;

private:
  void CollectSceneObjectsFromSelection(Node& selected);
  void Collect(Node& node);
  Ref<Node> FindCollected(const std::string& name) const;
  void GetBoneConstraintsFromCollectedSceneObjects();
  void SetupPositionConstraint(Node& bone, const BoneConstraintDefinition& definition) const;
  void SetupRotationConstraint(Node& bone, const BoneConstraintDefinition& definition) const;
  void SetupAimConstraint(Node& bone, const BoneConstraintDefinition& definition) const;
  void SetSources(Constraint& constraint, const BoneConstraintDefinition::Targets& targets) const;

  std::map<std::string, Ref<Node>> m_templateSceneObjects;
};

}  // namespace Zanter::Customization
