// The longest frames in the menus and in a whole match with each class. The unit is processor time of the main thread,
// without drawing. Each run uses a new process, so the time for loading and creating things on first use is included.
#include "apps/common/RandomPlayer.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Player.h"

#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>

namespace {

using Times = std::vector<double>;  // times of frames, in seconds

/// Measures the client's frames during its lifetime, from the end of one frame to the end of the next.
class FrameTimer {
public:
  FrameTimer(LocalMatch& match, Times& to) : m_match(match), m_times(to) {
    FrameEnd().Add(Bind<&FrameTimer::Take>(this));
  }
  ~FrameTimer() { FrameEnd().RemoveAllOf(this); }

private:
  static double Now() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
  }
  Event<>& FrameEnd() { return m_match.m_client.GetWorld().At(FramePhase::End); }
  void Take() {
    m_times.push_back(Now() - m_begin);
    // The server's step isn't measured; its regular step after the frame then has nothing to do.
    m_match.m_server->Step();
    m_begin = Now();
  }

  LocalMatch& m_match;
  Times& m_times;
  double m_begin = Now();
};

/// Starts in the main menu. Returns no times if the player gets stuck.
template <class F> Times Play(F play) {
  Player player(Player::Hand::Mouse, {.m_arguments = {"-skiponboarding"}});
  if (!player.Sees(ScreenType::MainMenu, 20)) return {};
  PlayerStatsTracker& tracker = Main::Instance->PlayerStatsTracker();
  tracker.AddTrophyPoints(100'000);  // unlocks every class
  for (const UnlockData* unlock; tracker.UnlockTracker().TryGetNextUnlockData(unlock);) {}
  player.m_match.Run(2);
  Times times;
  times.reserve(60 * 700);
  return play(player, times) ? times : Times();
}

/// Runs the test in a copy of this process, in which no client has run before. So page faults and one-time
/// initialization are included.
template <class F> Times PlayInNewProcess(F play) {
  const std::unique_ptr<FILE, int (*)(FILE*)> file(std::tmpfile(), std::fclose);
  const pid_t child = file ? fork() : -1;
  if (child == 0) {
    const Times times = Play(play);
    std::fwrite(times.data(), sizeof(double), times.size(), file.get());
    _exit(std::fflush(file.get()) != 0);
  }
  if (int status = 0; child < 0 || waitpid(child, &status, 0) != child || status != 0) return {};
  std::rewind(file.get());
  Times times;
  for (double time; std::fread(&time, sizeof time, 1, file.get()) == 1;) times.push_back(time);
  return times;
}

/// Reports the longest frame of the first run as the time. On a busy machine, some frames are milliseconds longer, so
/// the same match is played two more times. The counter "best" takes the shortest time of each frame, and is the
/// longest of these, in milliseconds.
template <class F> void MeasureLongestFrame(benchmark::State& state, F play) {
  const Times first = PlayInNewProcess(play);
  if (first.empty()) return state.SkipWithError("the player got stuck");
  Times best = first;
  for (int round = 1; round < 3; ++round) {
    const Times times = PlayInNewProcess(play);
    if (times.size() != best.size()) return state.SkipWithError("the plays differ");
    std::ranges::transform(best, times, best.begin(), std::ranges::min);
  }
  for (auto _ : state) state.SetIterationTime(std::ranges::max(first));
  state.counters["best"] = 1000 * std::ranges::max(best);
}

void MaxFrameTime_Menus(benchmark::State& state) {
  MeasureLongestFrame(state, [](Player& player, Times& times) {
    FrameTimer timer(player.m_match, times);
    for (const char* button : {"btnPlay", "btnWardrobe", "btnProgression", "btnOptions"}) {
      if (!player.Presses(ScreenType::MainMenu, button)) return false;
      player.Does("+2 Escape tap");
      player.m_match.Run(1);
    }
    return true;
  });
}

/// From pressing Ready until the start of a short match, and from its end over the podium to the main menu. Scenes are
/// loaded at both times.
void MaxFrameTime_AroundAMatch(benchmark::State& state) {
  MeasureLongestFrame(state, [](Player& player, Times& times) {
    using enum ScreenType;
    FrameTimer timer(player.m_match, times);
    return player.Presses(MainMenu, "btnPlay") && player.Presses(CharacterSelection, "btnReady") &&
           player.Sees(PostMatchPodium, 60) && player.Presses(PostMatchPodium, "btnContinue") &&
           player.Presses(PostMatchScoreboard, "btnContinue") && player.Presses(PostMatchResults, "btnContinue") &&
           (!player.Sees(PostMatchLobby, 1) || player.Presses(PostMatchLobby, "btnContinue")) && player.Sees(MainMenu);
  });
}

/// From the moment the player gets their skater until the server ends the match.
void MaxFrameTime_Match(benchmark::State& state, const char* card) {
  MeasureLongestFrame(state, [card](Player& player, Times& times) {
    LocalMatch& match = player.m_match;
    match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Difficulty = BotDifficulty::Hard});
    if (!player.Presses(ScreenType::MainMenu, "btnPlay") || !player.Presses(ScreenType::CharacterSelection, card) ||
        !player.Presses(ScreenType::CharacterSelection, "btnReady") || !match.RunUntil(LocalMatch::LocalPawn)) {
      return false;
    }
    Random random(1);
    InputScript keys(RandomPlayer(random, 600));
    match.m_client.GetInput().AddSource(keys);
    FrameTimer timer(match, times);
    const bool hasEnded = match.RunUntil([&] { return match.Manager().HasReachEndOfMatch(); }, 600);
    match.m_client.GetInput().RemoveSource(keys);
    return hasEnded;
  });
}

void Once(benchmark::internal::Benchmark* it) { it->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1); }
BENCHMARK(MaxFrameTime_Menus)->Apply(Once);
BENCHMARK(MaxFrameTime_AroundAMatch)->Apply(Once);
BENCHMARK_CAPTURE(MaxFrameTime_Match, Sword, "cardSword")->Apply(Once);
BENCHMARK_CAPTURE(MaxFrameTime_Match, Archer, "cardArcher")->Apply(Once);
BENCHMARK_CAPTURE(MaxFrameTime_Match, LongSword, "cardLongSword")->Apply(Once);
BENCHMARK_CAPTURE(MaxFrameTime_Match, Alchemist, "cardAlchemist")->Apply(Once);

}  // namespace

BENCHMARK_MAIN();
