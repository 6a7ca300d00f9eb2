#pragma once
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/AnimationState.h"

namespace Engine {

/// Runs the state machine of a graph. It only computes states and times; Animator applies them to nodes. A long step is
/// divided at each change of state, so that states and timed calls don't depend on the frame rate.
class GraphPlayer {
public:
  explicit GraphPlayer(const AnimationGraph& graph);

  std::vector<float> m_parameters;

  void Step(double seconds);
  /// Starts a state, as a transition would.
  void Play(size_t layer, const AnimationGraph::State& state, float fade, float at);

  AnimationState Now(size_t layer) const { return StateOf(layer, m_layers[layer].m_now); }
  /// Returns the state to which the layer is cross-fading. Nullopt outside a cross-fade.
  std::optional<AnimationState> Next(size_t layer) const;

  /// Changes of states and timed calls that happened, in order. The animator removes them and notifies its listeners.
  struct Change {
    bool m_isEntered;  // false: the state was left
    AnimationState m_state;
  };
  struct Call {
    AnimationState m_state;
    Ref<AnimationClip> m_clip;
    size_t m_call;  // index in the clip's list
  };
  std::vector<Change> m_changes;
  std::vector<Call> m_calls;

  /// Calls `visit(usedClip, seconds, weight)` for each clip that is playing, where `usedClip` is an index in
  /// AnimationGraph::Clips. The weights of a layer add up to 1, or less if a state without clips is playing.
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
    double m_time = 0;  // multiple of m_length
    bool m_hasMoved = false;
    float m_length = 0;            // mean length of its clips, by their weights, in seconds
    std::vector<float> m_weights;  // one for each of its clips
  };
  struct Layer {
    Playing m_now, m_next;
    double m_fade = 0, m_faded = 0;  // duration of the cross-fade, and how much of it has passed, in seconds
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
  void Enter(size_t layer, Playing& playing, const State& state, double at);
  void EndFade(size_t layer);
  void UpdateWeights(Playing& playing) const;

  const AnimationGraph& m_graph;
  std::vector<Layer> m_layers;
};

}  // namespace Engine
