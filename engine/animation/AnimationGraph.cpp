#include "engine/animation/AnimationGraph.h"

#include "engine/animation/AnimationClip.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

#include <algorithm>
#include <sstream>

namespace Engine {
namespace {

using Condition = AnimationGraph::Transition::Condition;

constexpr std::pair<std::string_view, Condition::Is> Comparisons[] = {
    {"=", Condition::Is::Equal},   {"!=", Condition::Is::NotEqual},       {"<", Condition::Is::Less},
    {">", Condition::Is::Greater}, {">=", Condition::Is::GreaterOrEqual}, {"<=", Condition::Is::LessOrEqual},
};

/// Returns the index of a name, which is added if it is new.
size_t IndexIn(std::vector<std::string>& names, const std::string& name) {
  const auto at = std::ranges::find(names, name);
  const auto index = size_t(at - names.begin());
  if (at == names.end()) names.push_back(name);
  return index;
}

}  // namespace

bool Condition::Holds(float parameter) const {
  switch (m_is) {
    case Is::Equal: return parameter == m_value;
    case Is::NotEqual: return parameter != m_value;
    case Is::Less: return parameter < m_value;
    case Is::Greater: return parameter > m_value;
    case Is::GreaterOrEqual: return parameter >= m_value;
    case Is::LessOrEqual: return parameter <= m_value;
  }
  return false;
}

/// Gradient band interpolation: the weight of each clip decreases linearly from its own point towards the point of each
/// other clip.
void AnimationGraph::State::UpdateWeights(const std::vector<float>& parameters, std::vector<float>& weights) const {
  weights.assign(m_blend.size(), 1);
  if (m_blend.size() < 2) return;
  const Vec2 position{m_byX ? parameters[*m_byX] : 0, m_byY ? parameters[*m_byY] : 0};
  float sum = 0;
  for (size_t i = 0; i < m_blend.size(); ++i) {
    for (const Point& other : m_blend) {
      const Vec2 offset = other.m_position - m_blend[i].m_position;
      const float squared = offset.SquaredLength();
      if (squared > 0)
        weights[i] = Min(weights[i], Clamp01(1 - Dot(position - m_blend[i].m_position, offset) / squared));
    }
    sum += weights[i];
  }
  for (float& weight : weights) weight = sum > 0 ? weight / sum : 1 / float(m_blend.size());
}

const AnimationGraph::State* AnimationGraph::Layer::Find(NameId state) const {
  const auto found = std::ranges::find_if(m_states, [&](const auto& entry) { return entry.second.m_id == state; });
  return found == m_states.end() ? nullptr : &found->second;
}

std::optional<size_t> AnimationGraph::FindParameter(NameId name) const {
  const auto found = std::ranges::find_if(m_parameters, [&](const Parameter& p) { return NameId(p.m_name) == name; });
  return found == m_parameters.end() ? std::nullopt : std::optional(size_t(found - m_parameters.begin()));
}

// Resolving names

void AnimationGraph::Report(std::string_view problem) const {
  Log(LogKind::Warning, Format("{0}: {1}", Path(), problem));
}

std::optional<size_t> AnimationGraph::Find(const std::string& parameter, std::string_view user) {
  if (parameter.empty()) return {};
  const std::optional<size_t> found = FindParameter(NameId(parameter));
  if (!found) Report(Format("{0} uses the unknown parameter {1}", user, parameter));
  return found;
}

size_t AnimationGraph::Use(const Ref<AnimationClip>& clip) {
  const auto known = std::ranges::find_if(m_clips, [&](const UsedClip& used) { return used.m_clip == clip; });
  if (known != m_clips.end()) return size_t(known - m_clips.begin());
  UsedClip& used = m_clips.emplace_back();
  used.m_clip = clip;
  for (const AnimationClip::Bone& bone : clip->m_bones) used.m_bones.push_back(IndexIn(m_bones, bone.m_bone));
  for (const AnimationClip::Field& field : clip->m_fields) used.m_fields.push_back(IndexIn(m_fields, field.m_field));
  return m_clips.size() - 1;
}

void AnimationGraph::WhenLoaded() {
  m_clips.clear();
  m_bones.clear();
  m_fields.clear();
  for (Layer& layer : m_layers) Prepare(layer);
}

void AnimationGraph::Prepare(Layer& layer) {
  for (auto& [name, state] : layer.m_states) {
    state.m_id = NameId(name);
    if (state.m_clip) state.m_blend = {{state.m_clip, {}}};
    std::erase_if(state.m_blend, [](const Point& point) { return !point.m_clip; });
    state.m_clips.clear();
    for (const Point& point : state.m_blend) state.m_clips.push_back(Use(point.m_clip));
    state.m_byX = Find(state.m_x, name);
    state.m_byY = Find(state.m_y, name);
    for (Transition& transition : state.m_to) Prepare(transition, layer);
  }
  for (Transition& transition : layer.m_fromAny) Prepare(transition, layer);
  if (!layer.m_start.empty() && !layer.m_states.contains(layer.m_start)) {
    Report(Format("{0} has no initial state {1}", layer.m_name, layer.m_start));
  }
}

void AnimationGraph::Prepare(Transition& transition, const Layer& layer) {
  const auto target = layer.m_states.find(transition.m_state);
  transition.m_target = target == layer.m_states.end() ? nullptr : &target->second;
  if (!transition.m_target) Report(Format("{0} has no state {1}", layer.m_name, transition.m_state));

  transition.m_conditions.clear();
  std::istringstream words(transition.m_if);
  const auto fail = [&] {
    Report(Format("\"{0}\" isn't a valid condition", transition.m_if));
    transition.m_target = nullptr;
  };
  for (std::string word; words >> word;) {
    Condition condition;
    const bool isNegated = word == "not";
    if (isNegated) {
      words >> word;
      condition.m_is = Condition::Is::Equal;
    }
    const std::optional<size_t> parameter = Find(word, transition.m_if);
    if (!parameter) return fail();
    condition.m_parameter = *parameter;
    if (words >> word && word != "and") {
      const auto comparison = std::ranges::find(Comparisons, word, &std::pair<std::string_view, Condition::Is>::first);
      if (isNegated || comparison == std::end(Comparisons) || !(words >> condition.m_value)) return fail();
      condition.m_is = comparison->second;
      if (words >> word && word != "and") return fail();
    }
    transition.m_conditions.push_back(condition);
  }
}

// Fields of content files

void AnimationGraph::Parameter::Describe(Schema<Parameter>& s) {
  s.Fields<&Parameter::m_name, &Parameter::m_kind, &Parameter::m_value>();
}
void AnimationGraph::Transition::Describe(Schema<Transition>& s) {
  s.Fields<&Transition::m_state, &Transition::m_if, &Transition::m_exitTime, &Transition::m_fade>();
}
void AnimationGraph::Point::Describe(Schema<Point>& s) { s.Fields<&Point::m_clip, &Point::m_position>(); }
void AnimationGraph::State::Describe(Schema<State>& s) {
  s.Optional<&State::m_clip>();
  s.Fields<&State::m_blend, &State::m_x, &State::m_y, &State::m_loops, &State::m_speed, &State::m_to>();
}
void AnimationGraph::Layer::Describe(Schema<Layer>& s) {
  s.Fields<&Layer::m_name, &Layer::m_start, &Layer::m_weight, &Layer::m_states, &Layer::m_fromAny>();
}
void AnimationGraph::Describe(Schema<AnimationGraph>& s) {
  s.Fields<&AnimationGraph::m_parameters, &AnimationGraph::m_layers>();
}

}  // namespace Engine
