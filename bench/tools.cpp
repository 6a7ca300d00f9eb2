// What the developers' tools cost a player. The metrics should stay below 20 microseconds in a frame; the panel, the
// recorder and the profiler cost one test while they are off. Nothing here may allocate.
#include "base/debug/DebugPanel.h"
#include "bench/CountAllocations.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"
#include "engine/log/ProfileScope.h"
#include "shared/pawn/core/PawnScrutelData.h"
#include "tests/scenarios/Client.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

template <class F> void Measure(benchmark::State& state, F call) {
  call();
  const int64_t allocations = s_allocations;
  for (auto _ : state) {
    call();
    benchmark::ClobberMemory();
  }
  state.counters["allocations"] = double(s_allocations - allocations);
}

void Metrics_Frame(benchmark::State& state) {
  const Client client;
  PerformanceMetrics& metrics = Main::Instance->PerformanceMetrics();
  Measure(state, [&] {
    metrics.Update();
    metrics.RecordPing(42);
    metrics.RecordPredictionErrorPercent(3);
  });
}
BENCHMARK(Metrics_Frame);

/// Argument: whether it is open.
void DebugPanel_Log(benchmark::State& state) {
  if (state.range(0)) DebugPanel::ToggleLogging();
  Measure(state, [] { DebugPanel::LogInt("Ping", "Network", 42); });
  if (state.range(0)) DebugPanel::ToggleLogging();
}
BENCHMARK(DebugPanel_Log)->Arg(0)->Arg(1);

void Recorder_Off(benchmark::State& state) {
  const PawnProto::ScrutelData recording;
  Measure(state, [&] { recording.OnUpdate({}, {}); });
}
BENCHMARK(Recorder_Off);

void Profiler_Off(benchmark::State& state) {
  Measure(state, [] { const ProfileScope scope("Bench"); });
}
BENCHMARK(Profiler_Off);

}  // namespace

BENCHMARK_MAIN();
