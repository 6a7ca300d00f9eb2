// Getting and returning a 256-byte object: one at a time, and 64 taken before 64 are returned.
#include <benchmark/benchmark.h>
#include <boost/pool/pool.hpp>
#include <cstdlib>
#include <memory_resource>

namespace {

struct Effect {
  int id = 1;
  float at[3] = {};
  char rest[240];
};
static_assert(sizeof(Effect) == 256);

template <class Get, class Put> void run(benchmark::State& state, Get get, Put put) {
  Effect* live[64];
  const auto n = state.range(0);
  for (auto _ : state) {
    for (int64_t i = 0; i < n; ++i) benchmark::DoNotOptimize(live[i] = new (get()) Effect);
    for (int64_t i = 0; i < n; ++i) put(live[i]);
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * n);
}

void Malloc(benchmark::State& state) {
  run(
      state, [] { return std::malloc(sizeof(Effect)); }, [](Effect* e) { std::free(e); });
}
BENCHMARK(Malloc)->Arg(1)->Arg(64);

void NewDelete(benchmark::State& state) {
  run(
      state, [] { return ::operator new(sizeof(Effect)); }, [](Effect* e) { ::operator delete(e, sizeof(Effect)); });
}
BENCHMARK(NewDelete)->Arg(1)->Arg(64);

void PmrPool(benchmark::State& state) {
  std::pmr::unsynchronized_pool_resource pool;
  run(
      state, [&] { return pool.allocate(sizeof(Effect)); }, [&](Effect* e) { pool.deallocate(e, sizeof(Effect)); });
}
BENCHMARK(PmrPool)->Arg(1)->Arg(64);

void BoostPool(benchmark::State& state) {
  boost::pool<> pool(sizeof(Effect));
  run(
      state, [&] { return pool.malloc(); }, [&](Effect* e) { pool.free(e); });
}
BENCHMARK(BoostPool)->Arg(1)->Arg(64);

}  // namespace
