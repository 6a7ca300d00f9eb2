// A fight of nine skaters on both sides: a frame of a client, which applies a snapshot and predicts the player's own
// pawn but draws nothing, and a tick of a server with nine bots. The measured code must not allocate memory, except in
// the few moments when a zone is captured or a skater dies.
#include "bench/CountAllocations.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "engine/render/Camera.h"
#include "tests/scenarios/LocalMatch.h"
#include "tests/server/MatchFixture.h"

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
// The match is decided soon after these frames.
BENCHMARK(Match_Frame)->Unit(benchmark::kMicrosecond)->Iterations(90 * 60);

/// Draws all nine skaters in the middle of the yard, from the player's camera at 1280 × 720 and quality Low, with
/// effects and HUD. "work" is the processor time of all cores in milliseconds, which doesn't depend on how busy the
/// machine is.
void Match_DrawnFightAtLow(benchmark::State& state) {
  LocalMatch match({.m_draws = true});
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Difficulty = BotDifficulty::Hard, .m_GameDuration = 1e6});
  match.m_client.GetDevice().SetScreen({1280, 720}, false);
  Main::Instance->GraphicsOptionsManager()->SetQualityLevel(0);
  ClientFlow& flow = Main::Instance->ClientFlow();
  const auto isPlaying = [&] { return flow.IsInMatch() && LocalMatch::LocalPawn(); };
  if (!match.RunUntil([&] { return flow.IsIdle(); }) || !flow.LaunchStandardMatchmaking() ||
      !match.RunUntil(isPlaying)) {
    return state.SkipWithError("there is no match");
  }
  match.Run(15);
  Renderer& renderer = Renderer::Of(match.m_client.GetWorld());
  const Vec3 view = renderer.MainCamera()->GetNode().Forward();
  for (float angle = 0; Server::Skater & skater : match.m_server->GetMatch().GetSimulation()->Skaters()) {
    const bool isPlayer = skater.Pawn().NetworkID() == LocalMatch::LocalPawn()->NetworkID();
    skater.Teleport(Vec3::Up + (isPlayer ? view * -7 : Quat::AngleAxis(angle += 45, Vec3::Up) * Vec3::Forward * 2.5f));
  }
  match.Run(1);
  renderer.m_drawsOnDemand = false;
  renderer.m_settings.m_timing = true;  // makes each frame wait for the driver
  match.Run(0.3);                       // lets the driver compile its shaders first

  const std::clock_t begin = std::clock();
  for (auto _ : state) match.Frame();
  const double work = 1000.0 * double(std::clock() - begin) / CLOCKS_PER_SEC;
  state.counters["work"] = benchmark::Counter(work, benchmark::Counter::kAvgIterations);
}
BENCHMARK(Match_DrawnFightAtLow)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(90);

void Match_ServerTick(benchmark::State& state) {
  MatchFixture match(1, BotDifficulty::Hard);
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
