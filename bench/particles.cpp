// A frame with 10,000 particles, which are created, moved, removed and turned into rectangles for one camera. The
// argument is 1 if each particle rotates.
#include "engine/particles/Particles.h"
#include "bench/CountAllocations.h"
#include "engine/app/TestApp.h"
#include "engine/render/DrawQueue.h"

#include <benchmark/benchmark.h>

using namespace Engine;

namespace {

/// Makes Draw public, because the benchmark takes the place of the renderer.
struct Seen : Particles {
  using Particles::Draw;
};

void Particles_Frame(benchmark::State& state) {
  TestApp app;
  app.GetWorld().AddScene("Scene", std::make_unique<Node>("Scene"));
  auto tree = std::make_unique<Node>("Fountain");
  Seen* fountain = tree->Add<Seen>();
  fountain->m_loops = true;
  fountain->m_rate = 5000;
  fountain->m_lifetime = {1.5f, 2.5f};
  fountain->m_maxCount = 15000;
  fountain->m_gravity = 1;
  fountain->m_colours = {Colour::White, {1, 0.5f, 0}, Colour::Transparent};
  fountain->m_widths = Curve::Line(0, 1, 1, 3);
  if (state.range(0)) fountain->m_spin = {-180, 180};
  app.GetWorld().Adopt(std::move(tree));

  const View view = View::From(Pose{{0, 2, -10}}, Mat4::Perspective(60, 16 / 9.0f, 0.1f, 300), {1280, 720});
  DrawQueue queue;
  const auto frame = [&] {
    app.Frame();
    queue.Begin(view, DrawQueue::Purpose::Picture);
    fountain->Draw(queue);
    queue.Finish();
  };
  for (int i = 0; i < 200; ++i) frame();
  const int64_t before = s_allocations;
  for (auto _ : state) frame();
  state.counters["particles"] = fountain->Count();
  state.counters["allocations"] = double(s_allocations - before) / double(state.iterations());
}
BENCHMARK(Particles_Frame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
