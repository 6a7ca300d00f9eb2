// Firing one event to 8 listeners, each of which adds to a counter.
#include <benchmark/benchmark.h>
#include <boost/signals2.hpp>
#include <functional>
#include <vector>

namespace {

struct Goal {
  int team, player;
  float speed;
};
struct Listener {
  long sum = 0;
  void on(const Goal& g) { sum += g.player; }
};

void finish(benchmark::State& state, Listener (&all)[8]) {
  for (auto& l : all)
    if (l.sum == 0) state.SkipWithError("a listener was not called");
}

void StdFunctionVector_8(benchmark::State& state) {
  Listener all[8];
  std::vector<std::function<void(const Goal&)>> slots;
  for (auto& l : all) slots.emplace_back([&l](const Goal& g) { l.on(g); });
  Goal goal{1, 7, 30.5f};
  for (auto _ : state) {
    benchmark::DoNotOptimize(goal);
    for (auto& s : slots) s(goal);
    benchmark::ClobberMemory();
  }
  finish(state, all);
}
BENCHMARK(StdFunctionVector_8);

template <class Signal> void signal8(benchmark::State& state) {
  Listener all[8];
  Signal signal;
  for (auto& l : all) signal.connect([&l](const Goal& g) { l.on(g); });
  Goal goal{1, 7, 30.5f};
  for (auto _ : state) {
    benchmark::DoNotOptimize(goal);
    signal(goal);
    benchmark::ClobberMemory();
  }
  finish(state, all);
}
namespace bs = boost::signals2;
BENCHMARK(signal8<bs::signal<void(const Goal&)>>)->Name("Signals2_8");
BENCHMARK(signal8<bs::signal_type<void(const Goal&), bs::keywords::mutex_type<bs::dummy_mutex>>::type>)
    ->Name("Signals2_8_NoMutex");

// Connects to and disconnects from a signal that already has 8 listeners, which happens when a screen opens and closes.
void Signals2_ConnectDisconnect(benchmark::State& state) {
  Listener all[9];
  bs::signal<void(const Goal&)> signal;
  for (int i = 0; i < 8; ++i) signal.connect([&l = all[i]](const Goal& g) { l.on(g); });
  for (auto _ : state) {
    bs::scoped_connection c = signal.connect([&l = all[8]](const Goal& g) { l.on(g); });
    benchmark::DoNotOptimize(&c);
  }
}
BENCHMARK(Signals2_ConnectDisconnect);

}  // namespace
