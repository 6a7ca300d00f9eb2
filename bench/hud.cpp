// A client's frame during a fight of nine skaters, with the HUD (argument 1) and without it (argument 0). Both runs
// play the same match, so the difference is the cost of the HUD with events, binding and layout. "quiet" counts the
// allocations in frames in which no text of the HUD changed.
#include "bench/CountAllocations.h"
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/hud/BotMatch.h"

#include <benchmark/benchmark.h>

using namespace Zanter;

namespace {

size_t HashOfTexts(const std::vector<Ref<Label>>& labels) {
  size_t hash = 0;
  for (const Ref<Label>& label : labels) hash = hash * 31 + (label ? std::hash<std::string>()(label->Text()) : 0);
  return hash;
}

void Hud_Frame(benchmark::State& state) {
  BotMatch match;
  match.Order(800);
  if (!match.Enter() || !match.RunUntil(BotMatch::IsFight)) return state.SkipWithError("there is no match");
  std::vector<Ref<Label>> labels;
  for (const ScreenType type : {ScreenType::Hud, ScreenType::Scoreboard}) {
    std::ranges::copy(BotMatch::Screen(type)->FindAll<Label>(), std::back_inserter(labels));
    if (state.range(0) == 0) ScreenManager::Get()->CloseScreen(type);
  }
  match.Run(20);
  int64_t allocations = 0, quiet = 0;
  size_t texts = HashOfTexts(labels);
  for (auto _ : state) {
    const int64_t before = s_allocations;
    match.m_client.Frame();
    const int64_t made = s_allocations - before;
    state.PauseTiming();
    allocations += made;
    if (const size_t now = HashOfTexts(labels); std::exchange(texts, now) == now) quiet += made;
    match.m_server->Step();
    state.ResumeTiming();
  }
  state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
  state.counters["quiet"] = benchmark::Counter(double(quiet), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Hud_Frame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(40 * 60);

}  // namespace

BENCHMARK_MAIN();
