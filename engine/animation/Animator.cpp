#include "engine/animation/Animator.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Constraints.h"
#include "engine/animation/FindBelow.h"
#include "engine/animation/GraphPlayer.h"
#include "engine/animation/TwoBoneIk.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

/// Returns the memory of a list that was moved away for iteration, so that adding new entries doesn't allocate.
template <class T> void ReuseMemory(std::vector<T>& taken, std::vector<T>& list) {
  taken.clear();
  if (list.empty()) list.swap(taken);
}

}  // namespace

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::WhenWoken() {
  if (m_graph && !m_player) SetGraph(m_graph);
}
void Animator::WhenEnabled() { GetWorld().At(FramePhase::Animation).Add(Bind<&Animator::EachAnimation>(this)); }
void Animator::WhenDisabled() { GetWorld().At(FramePhase::Animation).Remove(Bind<&Animator::EachAnimation>(this)); }

void Animator::EachAnimation() {
  if (!IsActive()) return;  // disabled by another animator in this frame
  const Time& time = GetWorld().GetTime();
  Step(m_usesRealTime ? time.RealDelta() : time.Delta());
}

void Animator::SetGraph(Ref<AnimationGraph> graph) {
  m_graph = graph;
  m_player = graph ? std::make_unique<GraphPlayer>(*graph) : nullptr;
  for (const auto& [name, value] : m_parameters) {
    Set(NameId(name), value);
    if (graph && !Has(NameId(name))) {
      Log(LogKind::Warning, Format("{0} has no parameter {1}", graph->Path(), name), this);
    }
  }
  m_layerWeights.clear();
  for (size_t i = 0; graph && i < graph->m_layers.size(); ++i) m_layerWeights.push_back(graph->m_layers[i].m_weight);
  Rebind();
}

void Animator::Rebind() {
  const std::vector<Bone> bones = std::exchange(m_bones, {});
  const std::vector<Field> fields = std::exchange(m_fields, {});
  for (const auto& [part, name] : m_body) m_bodyNodes[size_t(part)] = FindBelow(GetNode(), name);
  if (!m_graph) return;
  // Bones and fields that were already known keep their rest values, as they may be in the middle of an animation.
  for (const std::string& name : m_graph->Bones()) {
    const Ref<Node> node = FindBelow(GetNode(), name);
    const auto known = std::ranges::find(bones, node, &Bone::m_node);
    m_bones.push_back({node, Animated(!node                  ? Pose()
                                      : known == bones.end() ? node->LocalPose()
                                                             : known->m_pose.Rest())});
  }
  for (const std::string& name : m_graph->Fields()) {
    const FieldBinding binding(GetNode(), name);
    const auto known = std::ranges::find(fields, binding, &Field::m_binding);
    m_fields.push_back({binding, Animated(!binding                ? Vec4()
                                          : known == fields.end() ? binding.Read()
                                                                  : known->m_value.Rest())});
    if (!binding)
      Log(LogKind::Warning, Format("{0}: the animated field {1} wasn't found", GetNode().Path(), name), this);
  }
}

void Animator::Step(float seconds) {
  if (!m_player || !m_graph) return;
  m_player->Step(seconds * Max(m_speed, 0));
  RaiseChanges();
  Sample();
  MakeCalls();
  Write();
  SolveIk();
}

// Listeners and timed calls, which may start another state or set another graph

void Animator::RaiseChanges() {
  std::vector<GraphPlayer::Change> changes = std::exchange(m_player->m_changes, {});
  for (const auto& [isEntered, state] : changes) (isEntered ? m_entered : m_left).Raise(state);
  if (m_player) ReuseMemory(changes, m_player->m_changes);
}

void Animator::MakeCalls() {
  if (!m_player) return;
  std::vector<GraphPlayer::Call> calls = std::exchange(m_player->m_calls, {});
  for (const auto& [state, clip, index] : calls) {
    if (!clip) continue;
    m_calling = state;
    const AnimationClip::TimedCall& call = clip->m_calls[index];
    if (!call.Run(GetNode())) {
      Log(LogKind::Warning, Format("{0}: the timed call \"{2}\" found no function below {1}", clip->Path(),
                                   GetNode().Path(), call.m_call));
    }
  }
  if (m_player) ReuseMemory(calls, m_player->m_calls);
}

// Bones and fields

void Animator::Sample() {
  if (!m_player) return;
  for (Bone& bone : m_bones) bone.m_pose.Begin();
  for (Field& field : m_fields) field.m_value.Begin();
  for (size_t layer = 0; layer < m_layerWeights.size(); ++layer) {
    m_player->EachClip(layer, [this](size_t clip, float seconds, float weight) { Add(clip, seconds, weight); });
    for (Bone& bone : m_bones) bone.m_pose.EndLayer(m_layerWeights[layer]);
    for (Field& field : m_fields) field.m_value.EndLayer(m_layerWeights[layer]);
  }
}

void Animator::Add(size_t index, float seconds, float weight) {
  const auto& [clip, bones, fields] = m_graph->Clips()[index];
  for (size_t i = 0; i < bones.size(); ++i) {
    Bone& bone = m_bones[bones[i]];
    if (!bone.m_node) continue;
    Pose pose = bone.m_pose.Value();  // the result of the layers below, for properties without keys in this clip
    clip->m_bones[i].Apply(seconds, pose);
    bone.m_pose.Add(pose, weight);
  }
  for (size_t i = 0; i < fields.size(); ++i) {
    Field& field = m_fields[fields[i]];
    field.m_value.Add(clip->m_fields[i].At(seconds, field.m_binding.IsBool()), weight);
  }
}

void Animator::Write() {
  for (const Bone& bone : m_bones) {
    if (Node* node = bone.m_node.Get()) node->SetLocalPose(bone.m_pose.Value());
  }
  for (const Field& field : m_fields) {
    if (field.m_binding) field.m_binding.Write(field.m_value.Value());
  }
}

void Animator::SolveIk() {
  m_beforeIk.Raise();
  for (const BodyPart part : {BodyPart::LeftHand, BodyPart::RightHand, BodyPart::LeftFoot, BodyPart::RightFoot}) {
    const Goal& goal = m_goals[size_t(part)];
    if (goal.m_weight <= 0 && goal.m_rotationWeight <= 0) continue;
    const Ref<Node> end = Find(part);
    if (!end) continue;
    const bool isFoot = part == BodyPart::LeftFoot || part == BodyPart::RightFoot;
    const Quat rotation = Slerp(end->Rotation(), goal.m_rotation, goal.m_rotationWeight);
    if (goal.m_weight > 0) SolveTwoBoneIk(*end, Lerp(end->Position(), goal.m_position, goal.m_weight), isFoot ? -1 : 1);
    if (goal.m_rotationWeight > 0) end->SetRotation(rotation);
  }
}

// Parameters, states and body parts

bool Animator::Has(NameId parameter) const { return m_graph && m_graph->FindParameter(parameter); }

float Animator::Get(NameId parameter) const {
  const auto index = m_graph && m_player ? m_graph->FindParameter(parameter) : std::nullopt;
  return index ? m_player->m_parameters[*index] : 0;
}

void Animator::Set(NameId parameter, float value) {
  const auto index = m_graph && m_player ? m_graph->FindParameter(parameter) : std::nullopt;
  if (index) m_player->m_parameters[*index] = value;
}

bool Animator::Play(NameId id, float fade, float at, std::optional<int> layer) {
  for (int i = layer.value_or(0); i >= 0 && i < LayerCount() && i <= layer.value_or(i); ++i) {
    if (const AnimationGraph::State* state = m_graph->m_layers[size_t(i)].Find(id)) {
      m_player->Play(size_t(i), *state, fade, at);
      return true;
    }
  }
  return false;
}

int Animator::LayerCount() const { return m_graph ? int(m_layerWeights.size()) : 0; }

AnimationState Animator::Now(int layer) const {
  return layer >= 0 && layer < LayerCount() ? m_player->Now(size_t(layer)) : AnimationState{.m_layer = layer};
}
std::optional<AnimationState> Animator::Next(int layer) const {
  return layer >= 0 && layer < LayerCount() ? m_player->Next(size_t(layer)) : std::nullopt;
}

void Animator::SetLayerWeight(int layer, float weight) {
  if (layer >= 0 && layer < LayerCount()) m_layerWeights[size_t(layer)] = Clamp01(weight);
}

Ref<Node> Animator::Find(BodyPart part) const {
  if (m_bodyNodes[size_t(part)]) return m_bodyNodes[size_t(part)];
  const auto name = m_body.find(part);
  return name == m_body.end() ? nullptr : FindBelow(GetNode(), name->second);
}

void Animator::Describe(Schema<Animator>& s) {
  s.Fields<&Animator::m_graph, &Animator::m_parameters, &Animator::m_body, &Animator::m_speed,
           &Animator::m_usesRealTime>();
}

void AddAnimationTypes(Types& types) {
  types.Module("Animation")
      .Add<AnimationClip, AnimationGraph, Animator, Constraint, PositionConstraint, RotationConstraint,
           AimConstraint>();
}

}  // namespace Engine
