// Plays one match after the other over bad connections, with a player who presses random keys. Every match must end
// with the same scores on client and server, no error may be logged, and memory use must not grow.
#include "apps/common/RandomPlayer.h"
#include "apps/common/UnattendedGame.h"
#include "apps/common/Usage.h"
#include "base/logging/Logs.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/startup/boot/DataManager.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "server/GameServer.h"

#include <malloc.h>

#include <iostream>
#include <random>

using namespace Engine;
using namespace Zanter;

namespace {

struct BadLine {
  const char* m_name;
  LinkConditions m_conditions;  // applied in each direction
};
constexpr BadLine Lines[] = {
    {"80 ms, 5 % lost", {.m_latency = 0.08, .m_loss = 0.05}},
    {"250 +- 100 ms, 10 % lost", {.m_latency = 0.15, .m_jitter = 0.2, .m_loss = 0.1}},
    {"1 s, 25 % lost, 25 % doubled", {.m_latency = 1, .m_loss = 0.25, .m_duplicated = 0.25}},
};

constexpr double LongestMatch = 600;  // seconds, including the start and the end of the match
constexpr int WarmUpMatches = 3;      // matches until all characters are loaded and all pools have their full size
constexpr ptrdiff_t AllowedGrowth = 256 << 10;  // bytes per match after the warm-up, including the allocator's caches

ptrdiff_t BytesInUse() { return ptrdiff_t(mallinfo2().uordblks + mallinfo2().hblkhd); }

class Soak {
public:
  Soak(const BadLine& line, uint64_t seed)
      : m_game({.m_seed = seed, .m_step = 1.0 / 30}),
        m_random(seed),
        m_outrunsPrediction(line.m_conditions.m_latency >= 1) {
    m_game.Servers().Network().SetQuality(line.m_conditions);
    Logs::OnLogMessage.Add(Bind<&Soak::OnLogMessage>(this));
  }
  ~Soak() { Logs::OnLogMessage.Remove(Bind<&Soak::OnLogMessage>(this)); }

  /// Returns false if an error was found.
  bool Run(double minutes) {
    ptrdiff_t bytes = 0;
    int matches = 0;
    for (const double end = Now() + minutes * 60; Now() < end && m_faults == 0;) {
      PlayMatch();
      if (++matches != WarmUpMatches) continue;
      m_game.Mark();
      bytes = BytesInUse();
    }
    std::cout << "  " << matches << " matches";
    if (matches > WarmUpMatches) {
      const ptrdiff_t growth = (BytesInUse() - bytes) / (matches - WarmUpMatches);
      std::cout << ", " << growth / 1024 << " KiB more with each";
      if (growth > AllowedGrowth) Fault("memory grows");
      if (const std::string more = m_game.Growth(); !more.empty()) Fault(more);
    }
    std::cout << "\n";
    return m_faults == 0;
  }

private:
  double Now() { return m_game.GetClock().Now(); }
  static ClientFlow& Flow() { return Main::Instance->ClientFlow(); }

  /// Plays until the arena and the server of the match are gone.
  void PlayMatch() {
    if (!m_game.RunUntil([&] { return m_game.Match(); }, 120)) return Fault("no match begins");
    InputScript player(RandomPlayer(m_random, int(LongestMatch)));
    m_game.GetInput().AddSource(player);
    std::string counted;
    const bool hasEnded = m_game.RunUntil(
        [&] {
          if (const Server::GameServer* server = m_game.Servers().Server()) counted = server->Scores().ScoresAsText();
          return Flow().IsAfterMatch();
        },
        LongestMatch);
    m_game.GetInput().RemoveSource(player);
    if (!hasEnded) return Fault("the match doesn't end");

    std::string shown;
    for (const int32_t score : Main::Instance->DataManager().m_LastEndMatchResults.m_ListOfScores) {
      shown += (shown.empty() ? "" : " : ") + std::to_string(score);
    }
    if (shown != counted) Fault("the client has " + shown + ", the server " + counted);
    if (!m_game.RunUntil([] { return Flow().IsIdle(); }, 60)) Fault("the match isn't left");
    m_game.RunFrames(10);
  }

  void OnLogMessage(Logs::Cat, Logs::Level level, const std::string& line, bool) {
    const bool isCutShort =
        line.find("Tried to resimulate") != line.npos || line.find("Tried to simulate") != line.npos;
    if (level == Logs::Level::ERROR && !(isCutShort && m_outrunsPrediction)) Fault(line);
  }
  void Fault(const std::string& what) {
    if (++m_faults <= 10) std::cout << "  FAULT: " << what << std::endl;
  }

  UnattendedGame m_game;
  Random m_random;
  /// True if the round trip takes two seconds. The client can't predict that many ticks ahead, and logs an error each
  /// time, which this test ignores.
  const bool m_outrunsPrediction;
  std::atomic<int> m_faults = 0;
};

}  // namespace

int main(int count, char** arguments) {
  constexpr int EachLine = std::size(Lines);
  const auto numbers =
      NumbersOrUsage(count, arguments, {60, int(std::random_device()() >> 1), EachLine},
                     "soak [MINUTES [SEED [LINE]]]   simulated minutes on each bad line, or on 0, 1 or 2");
  const int minutes = numbers[0];
  const uint64_t seed = uint64_t(numbers[1]);
  bool isSound = true;
  for (const BadLine& line : Lines) {
    if (numbers[2] != EachLine && &line - Lines != numbers[2]) continue;
    std::cout << minutes << " minutes at " << line.m_name << ", seed " << seed << std::endl;
    const std::clock_t start = std::clock();
    isSound &= Soak(line, seed).Run(minutes);
    std::cout << "  in " << (std::clock() - start) / CLOCKS_PER_SEC << " s of processor time" << std::endl;
  }
  return isSound ? 0 : 1;
}
