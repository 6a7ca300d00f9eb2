// The client's most frequent operations compared with those of the standard library: the update loop, the event hub and
// the object pool.
#include "base/core/ZanterBehaviourManager.h"
#include "base/events/HubEvent.h"
#include "base/pools/IndexedObjectPool.h"
#include "base/pools/ObjectPool.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <benchmark/benchmark.h>

#include <functional>

using namespace Zanter;

namespace {

// One update of 10,000 behaviours.
struct Ticker : ZanterBehaviour {
  long m_ticks = 0;
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float) override { ++m_ticks; }
};

void UpdateLoop_10000(benchmark::State& state) {
  SteppedClock clock;
  World world(clock);
  ZanterBehaviourManager manager;
  manager.Initialize();
  std::vector<Ref<Ticker>> all;
  for (int i = 0; i < 10000; ++i) all.push_back(world.Create("Ticker")->Add<Ticker>());
  for (auto _ : state) manager.OnUpdate(0.01f);
  if (all.back()->m_ticks != long(state.iterations())) state.SkipWithError("a behaviour was not called");
  world.Quit();
  manager.Teardown();
}
BENCHMARK(UpdateLoop_10000);

// One event with 8 listeners, each of which adds to a counter.
struct Goal {
  int team, player;
  float speed;
};
struct Listener : HubSubscriber {
  long m_sum = 0;
  void On(const Goal& goal) { m_sum += goal.player; }
};

void HubEvent_8(benchmark::State& state) {
  Listener all[8];
  HubEvent<const Goal&> event;
  for (Listener& listener : all) event.Subscribe<&Listener::On>(&listener);
  Goal goal{1, 7, 30.5f};
  for (auto _ : state) {
    benchmark::DoNotOptimize(goal);
    event.Fire(goal);
    benchmark::ClobberMemory();
  }
  for (Listener& listener : all) {
    if (listener.m_sum == 0) state.SkipWithError("a listener was not called");
    event.Unsubscribe<&Listener::On>(&listener);
  }
}
BENCHMARK(HubEvent_8);

void HubEvent_SubscribeUnsubscribe(benchmark::State& state) {
  Listener all[9];
  HubEvent<const Goal&> event;
  for (int i = 0; i < 8; ++i) event.Subscribe<&Listener::On>(&all[i]);
  for (auto _ : state) {
    event.Subscribe<&Listener::On>(&all[8]);
    event.Unsubscribe<&Listener::On>(&all[8]);
  }
  for (int i = 0; i < 8; ++i) event.Unsubscribe<&Listener::On>(&all[i]);
}
BENCHMARK(HubEvent_SubscribeUnsubscribe);

// An object of 256 bytes, which the pool resets to its initial state each time, as `new` would.
struct Effect {
  int m_id = 1;
  float m_at[3] = {};
  char m_rest[240];
};

void ObjectPool_GetReturn(benchmark::State& state) {
  ObjectPool<Effect> pool("Bench", 100);
  std::unique_ptr<Effect> live[64];
  const auto count = state.range(0);
  for (auto _ : state) {
    for (int64_t i = 0; i < count; ++i) {
      live[i] = pool.GetFromPool();
      live[i]->m_id = 1;
      for (float& at : live[i]->m_at) at = 0;
      benchmark::DoNotOptimize(live[i].get());
    }
    for (int64_t i = 0; i < count; ++i) pool.ReturnToPool(std::move(live[i]));
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK(ObjectPool_GetReturn)->Arg(1)->Arg(64);

// Gets and returns objects by id, as abilities and projectiles do, and looks the object up in between.
void IndexedObjectPool_CreateGetReturn(benchmark::State& state) {
  IndexedObjectPool<Effect> pool(
      100, [](int) { return std::make_unique<Effect>(); }, [](Effect& effect) { effect.m_id = 1; });
  for (auto _ : state) {
    Effect* effect = nullptr;
    const int id = pool.CreateElement(effect);
    benchmark::DoNotOptimize(pool.GetElement(id));
    pool.ReturnToPool(id);
  }
}
BENCHMARK(IndexedObjectPool_CreateGetReturn);

}  // namespace

BENCHMARK_MAIN();
