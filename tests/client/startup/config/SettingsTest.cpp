#include "client/startup/config/Settings.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(SettingsTest, ValuesOfTheSourceReplaceDefaultsWhenTheyMakeSense) {
  const auto read = [](const auto& setting, ConfigurationValue any) {
    ConfigurationSource source;
    source.SetValue(std::string(setting.Name()), any);
    source.SetRunning(true);
    return setting.Value();
  };
  const auto& size = Settings::Client::PredictionBufferSize;
  EXPECT_EQ(read(size, int64_t(7)), 7);
  EXPECT_EQ(read(size, 1.5), 2);
  EXPECT_EQ(read(size, 2.5), 2);
  EXPECT_EQ(read(size, "7"), 7);
  for (const ConfigurationValue& wrong : std::vector<ConfigurationValue>{"abc", "1.5", "", true, 3e9, std::nan("")}) {
    EXPECT_EQ(read(size, wrong), 60);
  }
  const auto& fixedPart = Settings::NetworkFlow::CypherBlockIVFixedPart;
  EXPECT_EQ(read(fixedPart, int64_t(4294967295)), 4294967295);
  EXPECT_EQ(read(fixedPart, int64_t(-1)), 0x3c8d5a26u);
  const auto& seconds = Settings::AnalyticsHeartbeat::TechSeconds;
  EXPECT_EQ(read(seconds, int64_t(5)), 5.f);
  EXPECT_EQ(read(seconds, "0.5"), 0.5f);
  EXPECT_EQ(read(seconds, 1e300), 15.f);
  EXPECT_EQ(read(seconds, "nan"), 15.f);
  EXPECT_TRUE(read(Settings::Feature::Encryption, true));
  EXPECT_TRUE(read(Settings::Feature::Encryption, "True"));
  EXPECT_FALSE(read(Settings::Feature::Encryption, int64_t(1)));
  EXPECT_EQ(read(Settings::Online::SupportUrl, int64_t(12)), "12");
}

TEST(SettingsTest, WithoutASourceThatRunsEverythingHasItsDefault) {
  {
    ConfigurationSource source;
    source.SetValue("ArenaLoadingTimeout", int64_t(5));
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
    source.SetRunning(true);
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 5);
    EXPECT_EQ(Settings::Client::ClientFlowErrorStateTimeout.Value(), 600);
    source.SetRunning(false);
    EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
    source.SetRunning(true);
  }
  EXPECT_EQ(Settings::Client::ArenaLoadingTimeout.Value(), 60);
  EXPECT_EQ(Settings::NetworkFlow::DHValidatorPublicKey.Value(), "");
}

}  // namespace
