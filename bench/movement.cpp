// Moves a capsule through the arena of bench/peers/sweep.cpp. The argument is 0 for axis-aligned boxes and 1 for
// rotated ones.
#include "bench/CountAllocations.h"
#include "bench/peers/arena.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

void Build(CollisionWorld& world, bool turned) {
  for (const Box& box : arena(turned)) {
    world.Add({.m_shape = Shape::OfBox(Vec3{box.hx, box.hy, box.hz} * 2),
               .m_position = {box.x, box.y, box.z},
               .m_rotation = Quat::FromEuler(0, box.yaw * DegreesPerRadian, 0)});
  }
}

/// One tick of a skater, which moves sideways, over steps and down to the floor.
void Engine_SkaterTick(benchmark::State& state) {
  CollisionWorld world;
  Build(world, state.range(0) != 0);
  const CharacterCapsule skater{.m_radius = capsuleRadius, .m_height = capsuleHeight, .m_stepHeight = 0.35f};
  Walk walk;
  Vec3 at;
  double metres = 0;
  const int64_t allocations = s_allocations;
  for (auto _ : state) {
    float x, z;
    if (walk.step(x, z)) at = {};
    const Vec3 next = Move(world, skater, at, {x, -0.1f, z}).m_position;
    metres += Distance(at, next);
    at = next;
  }
  state.counters["allocations"] = double(s_allocations - allocations);
  state.counters["m_per_tick"] = metres / double(state.iterations());
  state.counters["y"] = at.y;
}
BENCHMARK(Engine_SkaterTick)->Arg(0)->Arg(1);

/// The same movement through the component, which also moves the node and its own collider.
void Engine_CharacterControllerTick(benchmark::State& state) {
  SteppedClock clock;
  World world(clock);
  Build(Physics::Of(world), state.range(0) != 0);
  CharacterController& walker = *world.Create("Skater")->Add<CharacterController>();
  Walk walk;
  for (auto _ : state) {
    float x, z;
    if (walk.step(x, z)) walker.GetNode().SetPosition({});
    walker.Move({x, -0.1f, z});
  }
}
BENCHMARK(Engine_CharacterControllerTick)->Arg(0)->Arg(1);

/// One sweep until the first hit. After a hit, the capsule continues at another position.
void Engine_Sweep(benchmark::State& state) {
  CollisionWorld world;
  Build(world, state.range(0) != 0);
  const Shape capsule = Shape::OfCapsule(capsuleRadius, capsuleHeight);
  const Vec3 start{0, 0.95f, 0};
  Vec3 at = start;
  Walk walk;
  int64_t hits = 0, lap = 0;
  for (auto _ : state) {
    Vec3 displacement;
    if (walk.step(displacement.x, displacement.z)) at = start, lap = 0;
    if (world.Sweep(capsule, at, {}, displacement)) {
      ++hits, ++lap;
      at = {float(lap * 37 % 76) - 38, 0.95f, float(lap * 61 % 76) - 38};
    } else {
      at += displacement;
    }
  }
  state.counters["hit"] = double(hits) / double(state.iterations());
}
BENCHMARK(Engine_Sweep)->Arg(0)->Arg(1);

}  // namespace

BENCHMARK_MAIN();
