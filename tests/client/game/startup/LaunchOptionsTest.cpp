#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/game/startup/config/MaskCredentials.h"
#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "tests/common/ErrorStreamCapture.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::Pair;

namespace {

using Words = std::vector<std::string>;

Words Split(std::string_view text) {
  const auto words = LaunchCommandLineParams::SplitCommandLineArgs(text);
  return {words.begin(), words.end()};
}

struct Parsed : LaunchCommandLineParams {
  explicit Parsed(std::string text) {
    SetArgs(std::move(text));
    const LogCapture log;
    ParseCommandLineArgs();
    m_errors = log.Lines();
  }
  std::string m_errors;
};

TEST(LaunchOptionsTest, WordsAreSeparatedBySpacesAndQuotes) {
  EXPECT_THAT(Split(""), ElementsAre());
  EXPECT_THAT(Split("  -a  b\tc "), ElementsAre("-a", "b\tc"));
  EXPECT_THAT(Split("-a \"b c\" d"), ElementsAre("-a", "b c", "d"));
  EXPECT_THAT(Split("\"a b\" \"c d\""), ElementsAre("a b", " ", "c d"));
  EXPECT_THAT(Split("-a \"\""), ElementsAre("-a", ""));
  EXPECT_THAT(Split("-a \"b c"), ElementsAre("-a", "b", "c"));
}

TEST(LaunchOptionsTest, ProgramArgumentsArePreserved) {
  const Words table[] = {
      {},
      {"-local", "-afk", "x"},
      {"-username", "Ann B", "-afk"},
      {"Ann B", "-afk"},
      {"-username", "Ann B", "-userpassword", "-my secret", "", "-key", " ", "-local", "-log", "off"},
      {"", ""},
      {"a b", "", "", "c"},
  };
  for (const Words& arguments : table) {
    const std::string text = LaunchCommandLineParams::JoinCommandLineArgs(arguments);
    EXPECT_EQ(Split(text), arguments) << text;
  }
  EXPECT_EQ(Split(LaunchCommandLineParams::JoinCommandLineArgs(Words{"-userpassword", "a\"-b c"})),
            (Words{"-userpassword", "a-b c"}));
}

TEST(LaunchOptionsTest, WithoutOptionsEverythingHasItsDefault) {
  const Parsed none("");
  EXPECT_TRUE(none.m_EnableGameLog && none.m_EnableJXLogger && none.m_EnableMovementInterpolation);
  EXPECT_FALSE(none.m_EnableJournal);
  EXPECT_EQ(none.m_LocalTeam, 255);
  EXPECT_EQ(none.m_ProfilerAuto, -1);
  EXPECT_FALSE(none.m_LocalPlayerName);
  EXPECT_FALSE(Parsed("-profilerauto -5 -localTeam -packetLoss").m_SimulatedPacketLossPercent);
}

TEST(LaunchOptionsTest, EachOptionSetsItsValue) {
  const Parsed p(
      "lost -clientautostartmatch -LOCAL -log off -jxlogger ON -journal on -localTeam 1 -localTeam 2 -localPlayerName "
      "-localServerPort 7000 -packetLoss 0.999 -localPlayersCount 50 -username Ann -userpassword \"my secret\"");
  EXPECT_TRUE(p.m_ClientAutoStartMatch && p.m_Local && p.m_EnableJXLogger && p.m_EnableJournal);
  EXPECT_FALSE(p.m_EnableGameLog);
  EXPECT_EQ(p.m_LocalTeam, 2);
  EXPECT_EQ(p.m_LocalPlayerName, "");
  EXPECT_EQ(p.m_LocalServerPort, 7000);
  EXPECT_EQ(p.m_SimulatedPacketLossPercent, 0.999f);
  EXPECT_EQ(p.m_LocalPlayersCount, 9);
  EXPECT_EQ(p.m_UserName, "Ann");
  EXPECT_EQ(p.m_Userpassword, "my secret");
  EXPECT_EQ(p.m_errors, "");

  EXPECT_FALSE(Parsed("-clientautostartmatch").m_ClientAutoStartMatch);
  EXPECT_EQ(Parsed("-localPlayersCount 0").m_LocalPlayersCount, 1);
  EXPECT_TRUE(Parsed("-enableEngineLogExclusion -disableEngineLogExclusion").m_EnableEngineLogExclusion);
  EXPECT_THAT(Parsed("-disablemodules NewsModule Zanter.Online.StatsModule Nothing").m_DisabledModules,
              ElementsAre("NewsModule", "StatsModule"));

  const Parsed online("-redirection ours -qc -redirection_live -key local -location eu");
  EXPECT_EQ(online.m_RedirectionOverride, "ours");
  EXPECT_EQ(online.m_Key, "local");
  EXPECT_EQ(online.m_LocationOverride, "eu");
  EXPECT_EQ(Parsed("-redirection_staging -redirection_ap").m_RedirectionOverride, "staging");
}

TEST(LaunchOptionsTest, OnlyPlaylistsInDevelopmentSetTheMatch) {
  const Parsed dev("-playlist dev_5 RANKED tutorial fillteams Map_Yard Map_Other");
  EXPECT_EQ(dev.m_PlaylistId, "dev_5");
  EXPECT_EQ(dev.m_PlaylistGameType, GameType::Ranked);
  EXPECT_EQ(dev.m_PlaylistGameMode, GameModeType::Tutorial);
  EXPECT_EQ(dev.m_PlaylistBotMode, BotSpawnMode::FillTeams);
  EXPECT_EQ(dev.m_PlaylistMap, "Map_Yard");
  EXPECT_EQ(Parsed("-playlist dev_5 Map_Yard").m_PlaylistGameMode, GameModeType::Domination);
  const Parsed other("-playlist main ranked");
  EXPECT_EQ(other.m_PlaylistId, "main");
  EXPECT_EQ(other.m_PlaylistGameType, GameType::None);
}

TEST(LaunchOptionsTest, LogLevelsAreGivenForAllCategoriesOrInPairs) {
  using enum Logs::Level;
  const Parsed all("-loglevel verbose");
  EXPECT_EQ(all.m_LogLevelOverrides.size(), 28u);
  EXPECT_THAT(all.m_LogLevelOverrides, testing::Each(Pair(testing::Ne(Logs::Cat::METRICS), VERBOSE)));
  const Parsed pairs("-loglevel NETWORK 3 wrong info 99 info UI 99 ai error");
  EXPECT_THAT(pairs.m_LogLevelOverrides, ElementsAre(Pair(Logs::Cat::NETWORK, INFO), Pair(Logs::Cat::AI, ERROR)));
}

TEST(LaunchOptionsTest, WrongValuesGiveAnErrorLineAndChangeNothing) {
  const struct {
    std::string m_text, m_error;
  } table[] = {
      {"-localServerPort 70000", "-localServerPort: Invalid value 70000\n"},
      {"-localTeam 256", "-localTeam: Invalid value 256 (Must be a byte)\n"},
      {"-localPlayersCount 1.5", "-localPlayersCount: Invalid value 1.5 (Must be between 1 and 7)\n"},
      {"-simulatedLatency x", "-simulatedLatency: Invalid value x (Must be a positive integer)\n"},
      {"-packetloss 1", "-packetLoss: Invalid value 1 (Must be a float between 0 and 1)\n"},
      {"-packetLoss nan", "-packetLoss: Invalid value nan (Must be a float between 0 and 1)\n"},
      {"-proxyport {0}", "-proxyport: Invalid value {0}\n"},
      {"-loglevel loud", "Unable to convert (loud) to a log level.\n"},
      {"-loglevel SOUP info", "Unable to convert (SOUP) to a log category.\n"},
      {"-loglevel a b c",
       "-loglevel expects a single argument (log level) OR an even number of arguments in the form of <Category> "
       "<Level>\n"},
      {"-profilerauto x -additionalintrotime x -log ON -disablemodules x -botspawnmode -unknown x", ""},
  };
  for (const auto& [text, error] : table) {
    const Parsed wrong(text);
    EXPECT_THAT(wrong.m_errors, testing::EndsWith(error)) << text;
    EXPECT_EQ(wrong.m_errors.empty(), error.empty()) << text;
    EXPECT_TRUE(wrong.m_EnableGameLog && wrong.m_LogLevelOverrides.empty()) << text;
    EXPECT_EQ(wrong.m_LocalServerPort + wrong.m_LocalTeam + wrong.m_ProxyPort + wrong.m_ProfilerAuto, 254) << text;
    EXPECT_FALSE(wrong.m_LocalPlayersCount || wrong.m_SimulatedLatency || wrong.m_SimulatedPacketLossPercent) << text;
  }
}

TEST(LaunchOptionsTest, TheTerminalShowsMistypedOptionsButNoPasswords) {
  const auto terminal = [](const char* options) {
    ErrorStreamCapture output;
    const Parsed parsed(options);
    return output.Take();
  };
  // The unknown word isn't reported, because it could be part of the password.
  EXPECT_EQ(terminal("-local -userpassword -my -secret -skiponbording"), "");
  EXPECT_EQ(terminal("-skiponbording -userpassword -my -secret"),
            "Warning: There is no launch option -skiponbording; --help lists them.\n");
}

TEST(LaunchOptionsTest, PasswordsAreMaskedWhateverTheTextLooksLike) {
  const struct {
    std::string m_text, m_masked;
  } table[] = {
      {"-local -log on", "-local -log on"},
      {"-userpassword secret -local", "-userpassword *** -local"},
      {"-UserPassword secret -PROXYPASSWORD secret", "-UserPassword *** -PROXYPASSWORD ***"},
      {"-userpassword secret -afk -userpassword secret", "-userpassword *** -afk -userpassword ***"},
      {"-userpassword \"the secret\" -local", "-userpassword *** -local"},
      {"-userpassword the secret -local", "-userpassword *** -local"},
      {"-userpassword -secret -local", "-userpassword *** -local"},
      {"-userpassword -local -the -secret -afk", "-userpassword *** -afk"},
      {"-userpassword -userpassword -local", "-userpassword ***"},
      {"-userpassword \"\" secret", "-userpassword ***"},
      {"-userpassword \"secret", "-userpassword ***"},
      {"-userpassword sec\"-ret\"", "-userpassword ***"},
      {"-userpassword\tsecret", "-userpassword ***"},
      {"-userpassword=secret -local", "-userpassword ***"},
      {"--user-password secret", "--user-password ***"},
      {"\"-userpassword\"secret\"", "\"-userpassword ***"},
      {"-username \"Ann B\" -userpassword \"secret\" -local", "-username \"Ann B\" -userpassword *** -local"},
      {"\"-userpassword secret\" -local", "\"-userpassword ***"},
      {"-user\"password\" secret", "-user\"password ***"},
  };
  for (const auto& [text, masked] : table) EXPECT_EQ(MaskCredentials(text), masked);
}

TEST(LaunchOptionsTest, NoOutputContainsThePassword) {
  // Because of the misplaced quotes, the password is read as a value of -loglevel.
  Parsed p("-loglevel \"x\" -userpassword \"secret\" more");
  EXPECT_THAT(p.m_errors, testing::Not(testing::HasSubstr("secret")));
  EXPECT_NE(p.m_errors, "");

  p.SetMobileCommandLineParams("  -userpassword secret ");
  p.InitCommandLineArgs();
  Quenridge::ReportAdditions report;
  Quenridge::QuenridgeEngineClient::OnReportSent.Raise(report);
  EXPECT_THAT(report.m_customData, ElementsAre(Pair("CommandLine", "-userpassword ***")));
}

}  // namespace
