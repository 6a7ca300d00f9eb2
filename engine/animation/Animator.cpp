#include "engine/animation/Animator.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/FindBelow.h"
#include "engine/animation/GraphPlayer.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"
#include "engine/world/World.h"

namespace Engine {
namespace {

Pose Mix(const Pose& a, const Pose& b, float fraction) {
  if (fraction >= 1) return b;
  return {Lerp(a.m_position, b.m_position, fraction), Slerp(a.m_rotation, b.m_rotation, fraction),
          Lerp(a.m_scale, b.m_scale, fraction)};
}

Quat Sum(Quat a, Quat b, float weight) {
  if (Dot(a, b) < 0) weight = -weight;  // the same turn, seen from the other side
  return {a.x + b.x * weight, a.y + b.y * weight, a.z + b.z * weight, a.w + b.w * weight};
}

}  // namespace

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::WhenWoken() {
  if (m_graph && !m_player) SetGraph(m_graph);
}
void Animator::WhenEnabled() { GetWorld().At(Moment::Animation).Add(Bind<&Animator::EachAnimation>(this)); }
void Animator::WhenDisabled() { GetWorld().At(Moment::Animation).Remove(Bind<&Animator::EachAnimation>(this)); }

void Animator::EachAnimation() {
  if (!IsActive()) return;  // switched off by another one
  const Time& time = GetWorld().GetTime();
  Step(m_usesRealTime ? time.RealDelta() : time.Delta());
}

void Animator::SetGraph(Ref<AnimationGraph> graph) {
  m_graph = graph;
  m_player = graph ? std::make_unique<GraphPlayer>(*graph) : nullptr;
  for (const auto& [name, value] : m_parameters) Set(NameId(name), value);
  m_layerWeights.clear();
  for (size_t i = 0; graph && i < graph->m_layers.size(); ++i) m_layerWeights.push_back(graph->m_layers[i].m_weight);
  Rebind();
}

void Animator::Rebind() {
  const std::vector<Bone> before = std::move(m_bones);
  m_bones.clear();
  if (!m_graph) return;
  for (const std::string& name : m_graph->Bones()) {
    Bone& bone = m_bones.emplace_back();
    bone.m_node = FindBelow(GetNode(), name);
    if (!bone.m_node) continue;
    bone.m_rest = bone.m_pose = bone.m_node->LocalPose();
    for (const Bone& known : before) {
      if (known.m_node == bone.m_node) bone.m_rest = known.m_rest;  // it may be in the middle of a movement
    }
  }
}

void Animator::Step(float seconds) {
  if (!m_player || !m_graph) return;
  m_player->Step(seconds * Max(m_speed, 0));
  TellChanges();
  Sample();
  MakeCalls();
  for (const Bone& bone : m_bones) {
    if (Node* node = bone.m_node.Get()) node->SetLocalPose(bone.m_pose);
  }
}

// What happens on the way: listeners may play something else, or another graph ---------------------------------------

void Animator::TellChanges() {
  const std::vector<GraphPlayer::Change> changes = std::exchange(m_player->m_changes, {});
  for (const auto& [isEntered, state] : changes) (isEntered ? m_entered : m_left).Raise(state);
}

void Animator::MakeCalls() {
  if (!m_player) return;
  const std::vector<GraphPlayer::Call> calls = std::exchange(m_player->m_calls, {});
  for (const auto& [state, clip, index] : calls) {
    if (!clip) continue;
    m_calling = state;
    const AnimationClip::TimedCall& call = clip->m_calls[index];
    if (!call.Run(GetNode())) {
      Log(LogKind::Warning,
          Format("{0}: below {1} there is nothing to call at \"{2}\"", clip->Path(), GetNode().Path(), call.m_call));
    }
  }
}

// Bones --------------------------------------------------------------------------------------------------------------

void Animator::Sample() {
  if (!m_player) return;
  for (Bone& bone : m_bones) bone.m_pose = bone.m_rest;
  for (size_t layer = 0; layer < m_layerWeights.size(); ++layer) {
    if (m_layerWeights[layer] <= 0) continue;
    m_player->EachClip(layer, [this](size_t clip, float seconds, float weight) { Add(clip, seconds, weight); });
    for (Bone& bone : m_bones) {
      if (bone.m_weight <= 0) continue;
      const Pose mean{bone.m_sum.m_position / bone.m_weight, bone.m_sum.m_rotation.Normalized(),
                      bone.m_sum.m_scale / bone.m_weight};
      bone.m_pose = Mix(bone.m_pose, mean, bone.m_weight * m_layerWeights[layer]);
      bone.m_weight = 0;
    }
  }
}

void Animator::Add(size_t index, float seconds, float weight) {
  const AnimationGraph::UsedClip& used = m_graph->Clips()[index];
  for (size_t i = 0; i < used.m_bones.size(); ++i) {
    Bone& bone = m_bones[used.m_bones[i]];
    if (!bone.m_node) continue;
    Pose pose = bone.m_pose;
    used.m_clip->m_bones[i].Apply(seconds, pose);
    if (bone.m_weight == 0) bone.m_sum = {{}, {0, 0, 0, 0}, {}};
    bone.m_sum.m_position += pose.m_position * weight;
    bone.m_sum.m_rotation = Sum(bone.m_sum.m_rotation, pose.m_rotation, weight);
    bone.m_sum.m_scale += pose.m_scale * weight;
    bone.m_weight += weight;
  }
}

// Parameters, states, body -------------------------------------------------------------------------------------------

bool Animator::Has(NameId parameter) const { return m_graph && m_graph->FindParameter(parameter); }

float Animator::Get(NameId parameter) const {
  const auto place = m_graph && m_player ? m_graph->FindParameter(parameter) : std::nullopt;
  return place ? m_player->m_parameters[*place] : 0;
}

void Animator::Set(NameId parameter, float value) {
  const auto place = m_graph && m_player ? m_graph->FindParameter(parameter) : std::nullopt;
  if (place) m_player->m_parameters[*place] = value;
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
  const auto name = m_body.find(part);
  return name == m_body.end() ? nullptr : FindBelow(GetNode(), name->second);
}

void Animator::Describe(Schema<Animator>& s) {
  s.Fields<&Animator::m_graph, &Animator::m_parameters, &Animator::m_body, &Animator::m_speed,
           &Animator::m_usesRealTime>();
}

void AddAnimationTypes(Types& types) { types.Module("Animation").Add<AnimationClip, AnimationGraph, Animator>(); }

}  // namespace Engine
