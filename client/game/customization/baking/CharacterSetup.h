#pragma once
#include "engine/animation/Constraints.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Zanter::Customization {

using namespace Engine;

/// The constraints of one bone, with names in the place of nodes.
struct BoneConstraintDefinition {
  using Targets = std::vector<std::pair<std::string, float>>;  // bones and their weights

  std::string m_aimTargetName, m_upNodeName;
  Vec3 m_upAxis, m_aimTargetAxis;
  Vec3 m_positionOffset, m_rotationOffset;
  std::optional<Targets> m_positionTargets, m_rotationTargets;
  bool m_isActive = true;
};

/// Carries the constraints of a skeleton over to another one whose bones have the same names. Of two bones with one
/// name the first counts; a source that the new skeleton lacks is left out.
class CharacterSetup {
public:
  void SetBoneDefinitionsFromHierarchy(Node& root);
  void ApplyConstraintsOnSceneObjects(Node* root);

  /// "X", "-X" and so on; zero for any other text.
  static Vec3 GetVector3FromString(std::string_view text);

  Ref<Node> m_templateRoot;  // is left out of the skeletons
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
