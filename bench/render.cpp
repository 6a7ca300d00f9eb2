// Draws a frame of an arena with 500 boxes at 1280 × 720 in software. The argument is the quality, from 0 (low) to 3.
//
// The counters are the processor time of all cores in milliseconds, for each step of the drawing, because the machine
// may be busy with other tasks. With idle cores, the frame takes this time divided by their number.
#include "bench/CountAllocations.h"
#include "bench/peers/arena.h"
#include "engine/app/TestApp.h"
#include "engine/geometry/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

void Render_Arena(benchmark::State& state) {
  TestApp app({.m_draws = true});
  World& world = app.GetWorld();
  world.AddScene("Arena", std::make_unique<Node>("Arena"));
  const auto put = [&](Vec3 at, Vec3 turn, Vec3 size = Vec3::One) {
    return world.Create("Prop", {.m_pose = Pose{at, Quat::FromEuler(turn), size}});
  };
  const Ref<Mesh> mesh = app.GetContent().Load<Mesh>("Meshes/box");
  const Ref<Material> material = app.GetContent().Load<Material>("Materials/concrete");
  for (const Box& box : arena(true)) {
    Model* model =
        put({box.x, box.y, box.z}, {0, box.yaw * DegreesPerRadian, 0}, Vec3{box.hx, box.hy, box.hz} * 2)->Add<Model>();
    model->SetMesh(mesh);
    model->SetMaterial(material);
    model->m_castsShadow = box.hx < 40;  // the floor casts no shadow
  }
  put({0, 4, -10}, {15, 0, 0})->Add<Camera>();
  Light* sun = put({}, {50, 30, 0})->Add<Light>();
  sun->m_kind = Light::Kind::Sun;

  Renderer& renderer = Renderer::Of(world);
  renderer.m_settings = RenderSettings::Of(Quality(state.range(0)));
  renderer.m_settings.m_timing = true;
  app.RunFrames(3);
  std::map<std::string, double> work;
  int64_t allocations = 0;
  for (auto _ : state) {
    const int64_t before = s_allocations;
    app.Frame();
    allocations += s_allocations - before;
    for (const Renderer::Timing& timing : renderer.Timings()) {
      work[timing.m_step] += timing.m_processorSeconds * 1000;
      work["all"] += timing.m_processorSeconds * 1000;
    }
  }
  state.counters["allocations"] = double(allocations) / double(state.iterations());
  for (const auto& [step, sum] : work) state.counters[step] = sum / double(state.iterations());
}
BENCHMARK(Render_Arena)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
