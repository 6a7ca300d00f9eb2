#include "base/settings/Settings.h"
#include "engine/content/Files.h"
#include "tests/common/LogCapture.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>

using namespace Zanter;
using Quillon::JsonValue;

namespace {

TEST(SettingsTest, InvalidValuesKeepTheDefault) {
  const auto expectAll = [](auto example,
                            std::initializer_list<std::pair<JsonValue, std::optional<decltype(example)>>> table) {
    for (const auto& [value, expected] : table) EXPECT_EQ(ConvertTo<decltype(example)>(value), expected);
  };
  expectAll(int(), {{7, 7},
                    {1.5, 2},
                    {2.5, 2},
                    {"7", 7},
                    {"1.5", {}},
                    {"abc", {}},
                    {"", {}},
                    {true, {}},
                    {3e9, {}},
                    {JsonValue(), {}},
                    {JsonValue::Array(), {}}});
  expectAll(uint32_t(), {{4294967295, 4294967295}, {-1, {}}, {"-1", {}}});
  expectAll(float(), {{5, 5.f}, {"0.5", 0.5f}, {1e300, {}}, {"nan", {}}, {std::nan(""), {}}});
  expectAll(bool(), {{true, true}, {"False", false}, {1, {}}, {"1", {}}});
  expectAll(std::string(), {{"a", "a"}, {12, "12"}, {false, "False"}, {JsonValue::Object(), {}}});
}

TEST(SettingsTest, LocalFileOverridesDefaults) {
  const std::string folder = testing::TempDir() + "settings-" + std::to_string(getpid());
  const Files files(folder);
  files.WriteAtomically("local/configuration_client.json",
                        R"({"ArenaLoadingTimeout": 5, "Afk_MatchMaxInactiveSeconds": 120, "Key": "secret"})");
  {
    ConfigurationSource source;
    Logs::SetLogLevel(Logs::Cat::ONLINE, Logs::Level::INFO);
    const LogCapture log;
    EXPECT_TRUE(source.LoadLocalFile(files));
    EXPECT_EQ(log.Lines(),
              "ONLINE - Local configuration loaded: ArenaLoadingTimeout, Afk_MatchMaxInactiveSeconds, Key\n");
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
    source.SetRunning(true);
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 5);
    EXPECT_EQ(Settings::Afk::MatchMaxInactiveSeconds.Value(), 120);
    EXPECT_EQ(Settings::Client::ClientFlowErrorStateTimeout.Value(), 600);
    for (const int value : {700, 600}) {  // values that the program sets have the lowest priority
      ConfigurationSource::SetProgramValue("ClientFlowErrorStateTimeout", value);
      ConfigurationSource::SetProgramValue("ArenaLoadingTimeout", value / 10);
      EXPECT_EQ(Settings::Client::ClientFlowErrorStateTimeout.Value(), value);
      EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 5);
    }
    source.SetRunning(false);
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
    source.SetRunning(true);
  }
  EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
  Logs::SetLogLevel(Logs::Cat::ONLINE, Logs::Level::WARNING);

  files.WriteAtomically("local/configuration_client.json", "[1]");
  EXPECT_FALSE(ConfigurationSource().LoadLocalFile(files));
  std::filesystem::remove_all(folder);
  EXPECT_TRUE(ConfigurationSource().LoadLocalFile(files));
}

}  // namespace
