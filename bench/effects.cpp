// A frame in which 50 pooled effects play, of the kinds that a fight uses. Effects that end are replaced immediately.
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "bench/CountAllocations.h"
#include "client/game/vfx/effects/GameFXPooler.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "client/root/ClientTypes.h"
#include "engine/app/TestApp.h"
#include "engine/particles/Particles.h"
#include "engine/type/Types.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

void Effects_Frame(benchmark::State& state) {
  constexpr int Playing = 50;
  TestApp app;
  AddClientTypes(g_types);
  app.GetWorld().AddScene("Scene", std::make_unique<Node>("Scene"));
  const Ref<Node> owner = app.GetWorld().Create("Effects");
  owner->Add<ZanterBehaviourManagerWrapper>();
  GameFXPooler pooler;
  pooler.Initialize(owner);
  std::vector<Ref<ZanterFXBase>> kinds;
  for (const char* name : {"Hit", "CriticalHit", "Block", "Dust", "Heal", "Bash", "FireFlash"}) {
    kinds.push_back(app.GetContent().Load<Node>(std::string("Templates/Effects/") + name)->Find<ZanterFXBase>());
    pooler.CreateFXPool(kinds.back(), Playing, false);
  }
  const std::vector<Ref<Particles>> all = owner->FindAll<Particles>();

  size_t next = 0;
  const auto frame = [&] {
    for (int lent = pooler.LentCount(); lent < Playing; ++lent) {
      pooler.TriggerZanterFX(kinds[next++ % kinds.size()], owner.Get(), nullptr, nullptr);
    }
    app.Frame();
    for (const Ref<Particles>& particles : all) {  // asks for the particles' positions, as a camera does
      if (particles->IsActive()) benchmark::DoNotOptimize(particles->CountShown());
    }
  };
  for (int i = 0; i < 1200; ++i) frame();
  const int64_t before = s_allocations;
  for (auto _ : state) frame();
  state.counters["allocations"] = double(s_allocations - before) / double(state.iterations());
}
BENCHMARK(Effects_Frame)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
