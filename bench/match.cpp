// A frame of a match on the client: nine skaters, a snapshot to apply, the player's own pawn predicted. The server's
// part isn't measured, and nothing is drawn. Nothing here may allocate, but for the few moments in which a zone is
// captured.
#include "bench/CountAllocations.h"
#include "client/match/root/GameManager.h"
#include "tests/scenarios/LocalMatch.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

void Match_Frame(benchmark::State& state) {
  LocalMatch match;
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_GameDuration = 1e6});
  match.Manager().Start();
  match.Run(20);
  if (!Main::Instance->GameManager() || !Main::Instance->GameManager()->LocalPawnProto()) {
    return state.SkipWithError("there is no match");
  }
  int64_t allocations = 0;
  for (auto _ : state) {
    const int64_t before = s_allocations;
    match.m_client.Frame();
    allocations += s_allocations - before;
    state.PauseTiming();
    match.m_server->Step();
    state.ResumeTiming();
  }
  state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Match_Frame)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
