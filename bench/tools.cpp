// The cost of the developer tools for players. The metrics should take less than 20 microseconds per frame. The panel,
// the recorder and the profiler only check a flag while they are off. The measured code must not allocate memory.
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

/// The argument is 1 if the panel is open.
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
