#include "engine/text/Strings.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "tests/common/LogCapture.h"
#include "tests/server/MatchFixture.h"

#include <gtest/gtest.h>

#include <set>

using namespace Zanter;
using namespace Zanter::Server;

namespace {

/// Plays until a team wins by score, for up to five minutes. Returns the duration in seconds.
int PlayToTheEnd(MatchFixture& match) {
  int seconds = 0;
  for (; seconds < 300 && !match.m_match.HasWinner(); ++seconds) match.Run(1);
  return seconds;
}

int32_t ScoreOf(MatchFixture& match, const Skater& skater, ScoreTypes type) {
  return match.m_match.Scores().m_token.m_Scoreboard.FindTeam(skater.Team())->FindPawn(skater.Id())->GetScore(type);
}

TEST(BotMatchTest, BotsHaveNamesAndEachTeamHasEachRole) {
  MatchFixture match, again;
  match.Begin();
  std::set<std::string> names;
  std::set<std::pair<int, TeamRole>> roles;
  for (const Skater& bot : match.Simulation().Skaters()) {
    EXPECT_FALSE(bot.Record().m_name.starts_with("Bot"));
    EXPECT_EQ(bot.Record().m_name, again.Record(bot.Index()).m_name);
    EXPECT_EQ(bot.Record().m_assignedSpawnPointID, "base" + std::to_string(bot.Team()));
    names.insert(bot.Record().m_name);
    roles.emplace(bot.Team(), bot.Pawn().Descriptor().m_PawnTeamRole);
  }
  EXPECT_EQ(names.size(), 9u);
  EXPECT_EQ(roles.size(), 9u);
}

TEST(BotMatchTest, NoBotHasTheNameOfAPlayer) {
  MatchFixture match;
  ClientAuthenticationMessageData player;
  player.m_playerName = ToLowerCase(match.Record(1).m_name);
  match.m_match.SetUp({{1, &player}});
  EXPECT_NE(ToLowerCase(match.Record(1).m_name), player.m_playerName);
}

/// Also prints the statistics that are used for balancing the characters. Each change plays out as other matches, so
/// most checks apply to the sum of all five.
TEST(BotMatchTest, FiveMatchesUseAllAbilitiesAndEndByScore) {
  std::map<std::string, int> uses;
  struct Sums {
    int m_bots = 0, m_kills = 0, m_deaths = 0;
  };
  std::map<WeaponClass, Sums> classes;
  int allSeconds = 0, allCaptures = 0;
  const LogCapture log;
  for (uint64_t seed = 2; seed <= 6; ++seed) {
    MatchFixture match(seed);
    match.Begin();
    for (const Skater& bot : match.Simulation().Skaters()) {
      for (const AbilityLaunchEntry& entry : bot.LaunchTable()->m_LaunchEntries) {
        if (entry.m_AIEnabled) uses[std::string(entry.m_AbilityData->Name())] += 0;
      }
      bot.Abilities().Events().m_AbilityUsed.Add(
          Bind(&uses, [&](const BaseAbilityData& data) { ++uses[std::string(data.Name())]; }));
    }
    const int seconds = PlayToTheEnd(match);
    EXPECT_LT(seconds, 300) << seed;
    int captures = 0, kills = 0;
    for (const Skater& bot : match.Simulation().Skaters()) {
      captures += ScoreOf(match, bot, ScoreTypes::Captures);
      kills += ScoreOf(match, bot, ScoreTypes::Kills);
      Sums& sums = classes[bot.Pawn().Descriptor().m_PawnWeaponClass];
      sums.m_kills += ScoreOf(match, bot, ScoreTypes::Kills);
      sums.m_deaths += ScoreOf(match, bot, ScoreTypes::Deaths);
      ++sums.m_bots;
    }
    allSeconds += seconds;
    allCaptures += captures;
    std::cout << match.m_match.Scores().ScoresAsText() << " after " << seconds << " s, " << kills << " kills, "
              << captures << " captures\n";
  }
  EXPECT_EQ(log.Lines(), "");
  EXPECT_GT(allSeconds, 5 * 100);
  EXPECT_GT(allCaptures, 5 * 6);
  for (const auto& [ability, count] : uses) EXPECT_GT(count, 0) << ability;

  ASSERT_EQ(classes.size(), 4u);
  float mean = 0;
  for (const auto& [character, sums] : classes) mean += float(sums.m_kills) / float(sums.m_bots) / 4;
  for (const auto& [character, sums] : classes) {
    const float kills = float(sums.m_kills) / float(sums.m_bots);
    std::cout << NameOf(character) << ": " << kills << " kills a match\n";
    EXPECT_TRUE(kills >= mean / 2 && kills <= mean * 2) << NameOf(character);
    EXPECT_GT(sums.m_deaths, 0) << NameOf(character);
  }
}

/// Bots could get stuck in corners, behind raised walls, or in front of a teammate.
TEST(BotMatchTest, NoBotGetsStuck) {
  for (uint64_t seed = 1; seed <= 4; ++seed) {
    MatchFixture match(seed);
    match.Begin();
    std::array<std::pair<Vec3, int>, 9> positions;  // position of each bot, and the time at which it got there
    for (int tenths = 0; tenths < 1500; ++tenths, match.Run(0.1f)) {
      for (size_t i = 0; i < positions.size(); ++i) {
        auto& [position, since] = positions[i];
        const bool isHeld = match[i].Pawn().IsDead() || match.Runs(i, "respawn") || match.Runs(i, "stun");
        if (isHeld || Distance(match[i].Position(), position) > 0.5f) positions[i] = {match[i].Position(), tenths};
        ASSERT_LT(tenths - since, 30) << "seed " << seed << ", bot " << i << " at " << position.x << ", " << position.z;
      }
    }
  }
}

/// The player stands still in front of three easy bots.
TEST(BotMatchTest, EasyBotsDontAttackImmediately) {
  for (uint64_t seed = 1; seed <= 3; ++seed) {
    MatchFixture match(seed);
    match.Record(0).m_isReplacementBot = false;
    match.Begin();
    ASSERT_NE(match[0].Team(), match[1].Team());
    const Pose& base = match[1].m_spawn;
    match.Place(0, base.m_position + base.m_rotation * Vec3::Forward * 2, base.m_position);
    match.Run(1.1f);
    EXPECT_EQ(match[0].HealthRatio(), 1) << seed;
    match.Run(2.5f);
    EXPECT_TRUE(match[0].HealthRatio() > 0 && match[0].HealthRatio() < 1) << seed << ": " << match[0].HealthRatio();
  }
}

TEST(BotMatchTest, NothingBlocksTheSpawnDoors) {
  MatchFixture match;
  match.Begin();
  constexpr LayerMask walls = 1 << 6;
  for (const Skater& skater : match.Simulation().Skaters()) {
    const Pose& start = skater.m_spawn;
    const Vec3 ahead = start.m_rotation * Vec3::Forward, outside = start.m_position + ahead * 4 + Vec3::Up * 1.5f;
    EXPECT_FALSE(
        match.Simulation().Collision().Sweep(Shape::OfSphere(0.35f), outside, {}, ahead * 8, {.m_layers = walls}))
        << "team " << int(skater.Team());
  }
}

TEST(BotMatchTest, AHardTeamBeatsTwoEasyOnes) {
  int wins = 0;
  for (uint64_t seed = 1; seed <= 15; ++seed) {
    MatchFixture match(seed);
    const auto hard = uint8_t(seed % 3);
    for (size_t i = 0; i < 9; ++i) {
      if (match.Record(i).m_team == hard) match.Record(i).m_botDifficulty = int32_t(BotDifficulty::Hard);
    }
    match.Begin();
    PlayToTheEnd(match);
    wins += match.m_match.Scores().m_token.m_Scoreboard.GetLeadingTeamId() == hard;
    std::cout << "Team " << int(hard) << " is hard: " << match.m_match.Scores().ScoresAsText() << "\n";
  }
  EXPECT_GE(wins, 9) << "by chance it would be 5";
}

}  // namespace
