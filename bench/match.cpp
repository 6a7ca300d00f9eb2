// A nine-skater fight, on both ends: a client's frame, with a snapshot to apply and the player's own pawn predicted,
// but nothing drawn; and a server's tick with nine bots. Nothing here may allocate, but for the few moments in which a
// zone is captured or somebody dies.
#include "bench/CountAllocations.h"
#include "client/match/root/GameManager.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/ContestFixture.h"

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
BENCHMARK(Match_Frame)->Unit(benchmark::kMicrosecond)->Iterations(90 * 60);  // a match has its winner soon after that

void Match_ServerTick(benchmark::State& state) {
  ContestFixture match(1, BotDifficulty::Hard);
  match.Begin();
  match.Run(20);
  const int64_t before = s_allocations;
  for (auto _ : state) match.Tick();
  state.counters["allocations"] =
      benchmark::Counter(double(s_allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Match_ServerTick)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
