#include "engine/animation/GraphPlayer.h"

#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <limits>

namespace Engine {
namespace {

/// Maximum number of transitions in one step, as states that lead to each other immediately would otherwise never end.
constexpr int MaxChanges = 16;
/// Reserved size of the lists; more changes or calls in one step are rare.
constexpr size_t ReservedEvents = 8;
constexpr double Never = std::numeric_limits<double>::infinity();
/// Tolerance for rounding errors of times that are sums of many small steps.
constexpr double Tolerance = 1e-7;

}  // namespace

GraphPlayer::GraphPlayer(const AnimationGraph& graph) : m_graph(graph), m_layers(graph.m_layers.size()) {
  for (const AnimationGraph::Parameter& parameter : graph.m_parameters) m_parameters.push_back(parameter.m_value);
  m_changes.reserve(ReservedEvents);
  m_calls.reserve(ReservedEvents);
  for (size_t i = 0; i < m_layers.size(); ++i) {
    const auto& states = graph.m_layers[i].m_states;
    size_t maxClips = 0;
    for (const auto& [name, state] : states) maxClips = std::max(maxClips, state.m_blend.size());
    for (Playing* playing : {&m_layers[i].m_now, &m_layers[i].m_next}) playing->m_weights.reserve(maxClips);
    const auto start = states.find(graph.m_layers[i].m_start);
    if (!states.empty()) Enter(i, m_layers[i].m_now, (start == states.end() ? states.begin() : start)->second, 0);
  }
}

void GraphPlayer::Step(double seconds) {
  for (size_t i = 0; i < m_layers.size(); ++i) {
    if (m_layers[i].m_now.m_state) StepLayer(i, seconds);
  }
}

void GraphPlayer::StepLayer(size_t index, double seconds) {
  Layer& layer = m_layers[index];
  for (int changes = 0; changes < MaxChanges;) {
    UpdateWeights(layer.m_now);
    if (layer.m_next.m_state) UpdateWeights(layer.m_next);
    if (const Transition* due = FindDue(index)) {
      Play(index, *due->m_target, due->m_fade, 0);
      ++changes;
      continue;
    }
    const double span = std::min(seconds, SecondsToChange(index));
    Move(index, span);
    seconds -= span;
    if (seconds <= 0) return;
    ++changes;
  }
  Move(index, seconds);
}

/// Returns the transition that is due, and resets its triggers. Null if there is none, or during a cross-fade, which
/// can't be interrupted.
const GraphPlayer::Transition* GraphPlayer::FindDue(size_t index) {
  const Layer& layer = m_layers[index];
  if (layer.m_next.m_state) return nullptr;
  const auto isTrigger = [&](const auto& condition) {
    return m_graph.m_parameters[condition.m_parameter].m_kind == AnimationGraph::Kind::Trigger;
  };
  const auto isDue = [&](const Transition& transition) {
    const auto holds = [&](const auto& condition) { return condition.Holds(m_parameters[condition.m_parameter]); };
    return transition.m_target &&
           (!transition.m_exitTime || layer.m_now.m_time >= *transition.m_exitTime - Tolerance) &&
           std::ranges::all_of(transition.m_conditions, holds);
  };
  // A transition from any state must not restart its own target in every frame. Only a trigger restarts it.
  const auto isDueFromAny = [&](const Transition& transition) {
    return isDue(transition) &&
           (transition.m_target != layer.m_now.m_state || std::ranges::any_of(transition.m_conditions, isTrigger));
  };
  const auto find = [](const std::vector<Transition>& list, const auto& is) {
    const auto found = std::ranges::find_if(list, is);
    return found == list.end() ? nullptr : &*found;
  };
  const Transition* due = find(m_graph.m_layers[index].m_fromAny, isDueFromAny);
  if (!due) due = find(layer.m_now.m_state->m_to, isDue);
  if (!due) return nullptr;
  for (const auto& condition : due->m_conditions) {
    if (isTrigger(condition)) m_parameters[condition.m_parameter] = 0;
  }
  return due;
}

/// Returns the time until the cross-fade ends, or until a transition can become due.
double GraphPlayer::SecondsToChange(size_t index) const {
  const Layer& layer = m_layers[index];
  if (layer.m_next.m_state) return layer.m_fade - layer.m_faded;
  const Playing& now = layer.m_now;
  if (now.m_length <= 0 || now.m_state->m_speed <= 0) return Never;
  double nearest = Never;
  for (const auto* list : {&m_graph.m_layers[index].m_fromAny, &now.m_state->m_to}) {
    for (const Transition& transition : *list) {
      if (transition.m_exitTime && *transition.m_exitTime - Tolerance > now.m_time)
        nearest = std::min<double>(nearest, *transition.m_exitTime);
    }
  }
  return (nearest - now.m_time) * now.m_length / now.m_state->m_speed;
}

void GraphPlayer::Play(size_t index, const State& state, float fade, float at) {
  Layer& layer = m_layers[index];
  if (layer.m_next.m_state) EndFade(index);
  if (fade > 0) {
    layer.m_fade = fade;
    layer.m_faded = 0;
    return Enter(index, layer.m_next, state, at);
  }
  if (layer.m_now.m_state) m_changes.push_back({false, Now(index)});
  Enter(index, layer.m_now, state, at);
}

void GraphPlayer::Enter(size_t index, Playing& playing, const State& state, double at) {
  playing.m_state = &state;
  playing.m_time = at;
  playing.m_hasMoved = false;
  UpdateWeights(playing);
  if (playing.m_length <= 0) playing.m_time = 1;
  m_changes.push_back({true, StateOf(index, playing)});
}

void GraphPlayer::EndFade(size_t index) {
  Layer& layer = m_layers[index];
  m_changes.push_back({false, Now(index)});
  std::swap(layer.m_now, layer.m_next);
  layer.m_next.m_state = nullptr;
}

void GraphPlayer::Move(size_t index, double seconds) {
  Layer& layer = m_layers[index];
  const float fade = layer.NextWeight();
  Move(index, layer.m_now, seconds, 1 - fade);
  if (!layer.m_next.m_state) return;
  Move(index, layer.m_next, seconds, fade);
  layer.m_faded += seconds;
  if (layer.m_faded >= layer.m_fade - Tolerance) EndFade(index);
}

/// Advances a state, and lists the timed calls after the old time up to and including the new one. The first step also
/// includes calls at the start time.
void GraphPlayer::Move(size_t index, Playing& playing, double seconds, float weight) {
  if (seconds <= 0 || playing.m_state->m_speed <= 0) return;
  const bool hasLength = playing.m_length > 0, loops = playing.m_state->m_loops;
  const double from = playing.m_time + (playing.m_hasMoved ? Tolerance : -Tolerance);
  if (hasLength) playing.m_time += seconds * playing.m_state->m_speed / playing.m_length;
  const double to = playing.m_time + Tolerance;
  playing.m_hasMoved = true;
  for (size_t i = 0; i < playing.m_weights.size(); ++i) {
    const Ref<AnimationClip>& used = m_graph.Clips()[playing.m_state->m_clips[i]].m_clip;
    const AnimationClip& clip = *used;
    if (playing.m_weights[i] <= 0 || clip.m_calls.empty()) continue;
    for (double cycle = loops ? std::max(std::floor(from), 0.0) : 0; cycle <= (loops ? std::floor(to) : 0); ++cycle) {
      for (size_t call = 0; call < clip.m_calls.size(); ++call) {
        const double at = clip.m_length > 0 ? cycle + double(clip.m_calls[call].m_time / clip.m_length) : 1;
        if (at <= from || at > to) continue;
        AnimationState state = StateOf(index, playing);
        state.m_weight = weight * playing.m_weights[i];
        state.m_largestWeight *= weight;
        m_calls.push_back({state, used, call});
      }
    }
  }
}

void GraphPlayer::UpdateWeights(Playing& playing) const {
  playing.m_state->UpdateWeights(m_parameters, playing.m_weights);
  playing.m_length = 0;
  for (size_t i = 0; i < playing.m_weights.size(); ++i) {
    playing.m_length += playing.m_weights[i] * m_graph.Clips()[playing.m_state->m_clips[i]].m_clip->m_length;
  }
}

float GraphPlayer::SecondsIn(size_t clip, const Playing& playing) const {
  const double cycles = playing.m_state->m_loops ? std::floor(playing.m_time) : 0;
  return float(std::min(playing.m_time - cycles, 1.0)) * m_graph.Clips()[clip].m_clip->m_length;
}

AnimationState GraphPlayer::StateOf(size_t layer, const Playing& playing) const {
  if (!playing.m_state) return {.m_layer = int(layer)};
  AnimationState state{int(layer), playing.m_state->m_id, playing.m_length, playing.m_state->m_loops,
                       float(playing.m_time)};
  state.m_largestWeight = playing.m_weights.empty() ? 0 : std::ranges::max(playing.m_weights);
  return state;
}

std::optional<AnimationState> GraphPlayer::Next(size_t layer) const {
  const Playing& next = m_layers[layer].m_next;
  return next.m_state ? std::optional(StateOf(layer, next)) : std::nullopt;
}

}  // namespace Engine
