// The longest frames that a player meets, in processor time of the main thread and without drawing: in the menus, and
// in a whole match with each class. Every play has a new client, so what that loads or makes at its first use counts.
#include "apps/common/RandomPlayer.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "tests/scenarios/onboarding/Player.h"

#include <benchmark/benchmark.h>

#include <ctime>

namespace {

using Times = std::vector<double>;  // of frames, in seconds

/// Times the client's frames for as long as it lives, from the end of one to the end of the next.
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
    m_match.m_server->Step();  // off the clock; its step after the frame then finds nothing to do
    m_begin = Now();
  }

  LocalMatch& m_match;
  Times& m_times;
  double m_begin = Now();
};

/// Plays the same three times from the main menu. Each frame counts with its best time, as the machine adds
/// milliseconds to one here and there; "once" is the longest frame of the first play as it was, in milliseconds.
template <class F> void MeasureLongestFrame(benchmark::State& state, F play) {
  Times best;
  for (int round = 0; round < 3; ++round) {
    Player player(Player::Hand::Mouse, {"-skiponboarding"});
    if (!player.Sees(ScreenType::MainMenu, 20)) return state.SkipWithError("there is no menu");
    PlayerStatsTracker& tracker = Main::Instance->PlayerStatsTracker();
    tracker.AddTrophyPoints(100'000);  // every class
    for (const UnlockData* unlock; tracker.UnlockTracker().TryGetNextUnlockData(unlock);) {}
    player.m_match.Run(2);

    Times times;
    if (!play(player, times)) return state.SkipWithError("the player got stuck");
    if (round == 0) state.counters["once"] = 1000 * std::ranges::max(best = times);
    if (times.size() != best.size()) return state.SkipWithError("the plays differ");
    std::ranges::transform(best, times, best.begin(), std::ranges::min);
  }
  for (auto _ : state) state.SetIterationTime(std::ranges::max(best));
}

void LongestFrame_Menus(benchmark::State& state) {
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

/// From Ready into a short match, and from its end over the podium to the main menu: here scenes are loaded.
void LongestFrame_AroundAMatch(benchmark::State& state) {
  MeasureLongestFrame(state, [](Player& player, Times& times) {
    using enum ScreenType;
    FrameTimer timer(player.m_match, times);
    return player.Presses(MainMenu, "btnPlay") && player.Presses(CharacterSelection, "btnReady") &&
           player.Sees(PostMatchPodium, 60) && player.Presses(PostMatchPodium, "btnContinue") &&
           player.Presses(PostMatchScoreboard, "btnContinue") && player.Presses(PostMatchResults, "btnContinue") &&
           (!player.Sees(PostMatchLobby, 1) || player.Presses(PostMatchLobby, "btnContinue")) && player.Sees(MainMenu);
  });
}

/// From when the player has his skater until the server ends the match.
void LongestFrame_Match(benchmark::State& state, const char* card) {
  MeasureLongestFrame(state, [card](Player& player, Times& times) {
    LocalMatch& match = player.m_match;
    match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Difficulty = BotDifficulty::Hard});
    if (!player.Presses(ScreenType::MainMenu, "btnPlay") || !player.Presses(ScreenType::CharacterSelection, card) ||
        !player.Presses(ScreenType::CharacterSelection, "btnReady") || !match.RunUntil(LocalMatch::Own)) {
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
BENCHMARK(LongestFrame_Menus)->Apply(Once);
BENCHMARK(LongestFrame_AroundAMatch)->Apply(Once);
BENCHMARK_CAPTURE(LongestFrame_Match, Sword, "cardSword")->Apply(Once);
BENCHMARK_CAPTURE(LongestFrame_Match, Archer, "cardArcher")->Apply(Once);
BENCHMARK_CAPTURE(LongestFrame_Match, LongSword, "cardLongSword")->Apply(Once);
BENCHMARK_CAPTURE(LongestFrame_Match, Alchemist, "cardAlchemist")->Apply(Once);

}  // namespace

BENCHMARK_MAIN();
