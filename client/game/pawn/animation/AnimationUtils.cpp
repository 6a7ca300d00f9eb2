#include "client/game/pawn/animation/AnimationUtils.h"

#include "base/utils/TransformDeepChildExtension.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"

#include <map>

namespace Zanter {
namespace {

/// Visits parents before their children.
template <class F> void VisitBones(Node& bone, const F& visit) {
  visit(bone);
  for (const auto& child : bone.Children()) VisitBones(*child, visit);
}

}  // namespace

std::optional<std::vector<AnimationUtils::TransformPair>> AnimationUtils::CacheHierarchyTransforms(
    const Ref<Node>& actor1, const Ref<Node>& actor2) {
  const auto rootOf = [](const Ref<Node>& actor) {
    return actor ? TransformDeepChildExtension::FindDeepChild(*actor, "B_Root") : nullptr;
  };
  Node *const root1 = rootOf(actor1), *const root2 = rootOf(actor2);
  if (!root1 || !root2) return {};
  std::map<std::string_view, Node*> twins;
  VisitBones(*root2, [&](Node& bone) { twins[bone.Name()] = &bone; });
  std::vector<TransformPair> pairs;
  VisitBones(*root1, [&](Node& bone) {
    const auto twin = twins.find(bone.Name());
    pairs.push_back({&bone, twin == twins.end() ? &bone : twin->second});
  });
  return pairs;
}

void AnimationUtils::SyncHierarchyTransforms(std::span<const TransformPair> pairs, bool isFirstToSecond) {
  for (const auto& [first, second] : pairs) {
    if (!first || !second) continue;
    const Node& from = isFirstToSecond ? *first : *second;
    Node& to = isFirstToSecond ? *second : *first;
    to.SetLocalPose(from.LocalPose());
    to.SetPosition(from.Position());
    to.SetRotation(from.Rotation());
  }
}

void AnimationUtils::SynchAnimators(const Node& source, const Node& destination) {
  const Ref<Animator> from = source.Find<Animator>(), to = destination.Find<Animator>();
  if (!from || !to) return;
  if (const Ref<AnimationGraph> graph = from->Graph()) {
    for (const AnimationGraph::Parameter& parameter : graph->m_parameters) {
      const NameId name(parameter.m_name);
      if (parameter.m_kind != AnimationGraph::Kind::Trigger) to->Set(name, from->Get(name));
    }
  }
  to->GetNode().SetPosition(source.Position());
  to->GetNode().SetRotation(source.Rotation());
}

}  // namespace Zanter
