// Lets nine equally good bots play matches with fixed seeds, and prints how the characters and the teams' bases
// perform. Fails if a character has less than half or more than twice the average number of kills, or if one base wins
// more than half of the matches.
#include "apps/common/Usage.h"
#include "shared/pawn/data/PawnUtils.h"
#include "tests/server/MatchFixture.h"

#include <iostream>
#include <numeric>

using namespace Zanter;

namespace {

struct Tally {
  std::map<WeaponClass, std::vector<int>> m_kills;  // kills of each bot in each match
  std::map<int, int> m_wins;                        // matches won by each team

  void Play(uint64_t seed) {
    MatchFixture match(seed);
    match.Begin();
    for (int second = 0; second < 300 && !match.m_match.HasWinner(); ++second) match.Run(1);
    const GameModeScoreboard& scores = match.m_match.Scores().m_token.m_Scoreboard;
    ++m_wins[scores.GetLeadingTeamId()];
    for (const Server::Skater& bot : match.Simulation().Skaters()) {
      m_kills[bot.Pawn().Descriptor().m_PawnWeaponClass].push_back(
          scores.GetPlayerScore(bot.Team(), bot.Id(), ScoreTypes::Kills));
    }
    std::cout << "seed " << seed << ": " << scores.ToText() << std::endl;
  }
};

float MeanOf(const std::vector<int>& values) {
  return float(std::accumulate(values.begin(), values.end(), 0)) / float(values.size());
}

}  // namespace

int main(int count, char** arguments) {
  const auto numbers = NumbersOrUsage(count, arguments, {40, 1}, "balance [MATCHES [FIRST_SEED]]   usually 40 matches");
  Tally tally;
  for (int i = 0; i < numbers[0]; ++i) tally.Play(uint64_t(numbers[1] + i));

  bool isFair = true;
  float mean = 0;
  for (const auto& [character, kills] : tally.m_kills) mean += MeanOf(kills) / float(tally.m_kills.size());
  for (const auto& [character, kills] : tally.m_kills) {
    std::cout << NameOf(character) << ": " << MeanOf(kills) << " kills a match\n";
    isFair &= MeanOf(kills) >= mean / 2 && MeanOf(kills) <= mean * 2;
  }
  for (const auto& [team, wins] : tally.m_wins) {
    std::cout << "team " << team << ": " << wins << " wins\n";
    isFair &= wins * 2 <= numbers[0];
  }
  return isFair ? 0 : 1;
}
