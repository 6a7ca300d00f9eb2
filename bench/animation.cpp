// Nine skaters with 60 bones each, in the middle of a cross-fade, while layer 1 plays an action of the upper body.
#include "bench/CountAllocations.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/object/Node.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

constexpr int Bones = 60, Skaters = 9;

std::string NameOf(int bone) { return "Bone" + std::to_string(bone); }

/// Adds rotations for all bones from `firstBone` on, with one key per frame for one second.
void Fill(AnimationClip& clip, int firstBone) {
  clip.m_length = 1;
  for (int i = firstBone; i < Bones; ++i) {
    AnimationClip::Bone& bone = clip.m_bones.emplace_back();
    bone.m_bone = NameOf(i);
    for (int key = 0; key <= 30; ++key) bone.m_rotations.push_back({float(key) / 30, float(key), float(i), 0});
  }
  clip.WhenLoaded();
}

void Animation_NineSkaters(benchmark::State& state) {
  AnimationClip skate, turn, swing;
  Fill(skate, 0);
  Fill(turn, 0);
  Fill(swing, Bones / 2);
  AnimationGraph graph;
  graph.m_layers.resize(2);
  graph.m_layers[0].m_states["Skate"].m_clip = &skate;
  graph.m_layers[0].m_states["Turn"].m_clip = &turn;
  graph.m_layers[1].m_states["Swing"].m_clip = &swing;
  for (AnimationGraph::Layer& layer : graph.m_layers) {
    for (auto& [name, each] : layer.m_states) each.m_loops = true;
  }
  graph.WhenLoaded();

  SteppedClock clock;
  World world(clock);
  for (int i = 0; i < Skaters; ++i) {
    const Ref<Node> skater = world.Create("Skater");
    std::vector<Node*> bones{skater.Get()};
    // Builds a spine with limbs: the parent of each bone is a few bones before it.
    for (int bone = 0; bone < Bones; ++bone) bones.push_back(bones[size_t(bone * 3 / 4)]->AddChild(NameOf(bone)));
    Animator* animator = skater->Add<Animator>();
    animator->SetGraph(&graph);
    animator->Play("Turn", 1e9f);
  }
  world.Frame();
  world.Frame();
  int64_t allocations = 0;
  for (auto _ : state) {
    clock.Advance(1.0 / 60);
    const int64_t before = s_allocations;
    world.Frame();
    allocations += s_allocations - before;
  }
  state.counters["allocations"] = double(allocations) / double(state.iterations());
}
BENCHMARK(Animation_NineSkaters)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
