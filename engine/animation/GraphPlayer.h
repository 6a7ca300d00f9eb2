#pragma once
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/AnimationState.h"

namespace Engine {

/// Plays a graph without showing anything: what it knows are states and times. A long step goes from one change to the
/// next, so that states and calls are the same at any frame rate.
class GraphPlayer {
public:
  explicit GraphPlayer(const AnimationGraph& graph);

  std::vector<float> m_parameters;

  void Step(double seconds);
  /// Goes to a state, as a transition would.
  void Play(size_t layer, const AnimationGraph::State& state, float fade, float at);

  AnimationState Now(size_t layer) const { return StateOf(layer, m_layers[layer].m_now); }
  /// The state into which the layer fades at present.
  std::optional<AnimationState> Next(size_t layer) const;

  /// What has happened, in order. Who has told it takes it out.
  struct Change {
    bool m_isEntered;  // else it was left
    AnimationState m_state;
  };
  struct Call {
    AnimationState m_state;
    Ref<AnimationClip> m_clip;
    size_t m_call;  // in the clip's list
  };
  std::vector<Change> m_changes;
  std::vector<Call> m_calls;

  /// Tells each clip that plays: `visit(usedClip, seconds, weight)`. The weights of a layer make 1, less what shows
  /// nothing.
  template <class F> void EachClip(size_t layer, F visit) const {
    const Layer& playing = m_layers[layer];
    const float fade = playing.NextWeight();
    Visit(playing.m_now, 1 - fade, visit);
    if (playing.m_next.m_state) Visit(playing.m_next, fade, visit);
  }

private:
  using State = AnimationGraph::State;
  using Transition = AnimationGraph::Transition;

  struct Playing {
    const State* m_state = nullptr;
    double m_time = 0;  // in lengths
    bool m_hasMoved = false;
    float m_length = 0;
    std::vector<float> m_weights;  // of its clips
  };
  struct Layer {
    Playing m_now, m_next;
    double m_fade = 0, m_faded = 0;
    float NextWeight() const { return m_next.m_state ? float(m_faded / m_fade) : 0; }
  };

  template <class F> void Visit(const Playing& playing, float weight, F& visit) const {
    for (size_t i = 0; playing.m_state && i < playing.m_weights.size(); ++i) {
      if (weight * playing.m_weights[i] <= 0) continue;
      const size_t clip = playing.m_state->m_clips[i];
      visit(clip, SecondsIn(clip, playing), weight * playing.m_weights[i]);
    }
  }
  float SecondsIn(size_t clip, const Playing& playing) const;
  AnimationState StateOf(size_t layer, const Playing& playing) const;

  void StepLayer(size_t layer, double seconds);
  const Transition* FindDue(size_t layer);
  double SecondsToChange(size_t layer) const;
  void Move(size_t layer, double seconds);
  void Move(size_t layer, Playing& playing, double seconds, float weight);
  void Enter(size_t layer, Playing& place, const State& state, double at);
  void EndFade(size_t layer);
  void Weigh(Playing& playing) const;

  const AnimationGraph& m_graph;
  std::vector<Layer> m_layers;
};

}  // namespace Engine
