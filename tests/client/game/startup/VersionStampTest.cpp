#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/type/Schema.h"
#include "shared/assets/VersionWatermarked.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The template of a build, with fields as in a content file.
struct Stamp {
  explicit Stamp(const std::map<std::string, std::string>& texts) {
    void* component = m_node.Add<VersionWatermarked>();
    for (const auto& [field, text] : texts) {
      *static_cast<std::string*>(DescriptionOf<VersionWatermarked>().FindField(field)->In(component)) = text;
    }
  }
  Node m_node;
};

TEST(VersionStampTest, TheNetworkVersionConsistsOfTheBranchAndTheStartOfTheBuildVersion) {
  const struct {
    std::string m_buildVersion, m_networkVersion;
  } table[] = {
      {"CL123456_B42abc", "MainCL123456_B42abc"}, {"CL_77_Bx9", "MainCL_77_Bx9"}, {"CL0_B?", "MainCL0_B?"},
      {"game-CL12_BCL34-arm", "MainCL12_BCL34"},  {"1.2.3", "MainCL0_B?"},
  };
  const LaunchCommandLineParams none;
  for (const auto& [buildVersion, networkVersion] : table) {
    Stamp stamp({{"BuildVersionText", buildVersion}});
    VersionStampData data(none);
    data.Initialize(&stamp.m_node);
    EXPECT_EQ(data.BuildVersion(), buildVersion);
    EXPECT_EQ(data.NetworkVersion(), networkVersion);
  }
}

TEST(VersionStampTest, LaunchOptionsOverrideTheStamp) {
  LaunchCommandLineParams launchOptions;
  VersionStampData data(launchOptions);
  EXPECT_EQ(data.BuildId(), "0.0");
  EXPECT_EQ(data.NetworkVersion(), "UNSET NETWORK VERSION");
  Stamp stamp({{"BuildIdText", "7.1"}, {"BranchNameText", "Beta"}, {"WaterMarkText", "Tamsk_Wxx"}});
  data.Initialize(&stamp.m_node);
  EXPECT_EQ(data.BuildId(), "7.1");
  EXPECT_EQ(data.BranchName(), "Beta");
  EXPECT_TRUE(data.NeedVisualWatermark());

  launchOptions.SetArgs("-buildid 1.2 -uat -branch Mine -buildversion CL5_B6");
  launchOptions.ParseCommandLineArgs();
  EXPECT_EQ(data.BuildId(), "1.2.uat");
  EXPECT_EQ(data.BranchName(), "Mine");
  EXPECT_EQ(data.BuildVersion(), "CL5_B6");
  EXPECT_EQ(data.NetworkVersion(), "BetaCL0_B?");
  data.Initialize(&stamp.m_node);
  EXPECT_EQ(data.NetworkVersion(), "MineCL5_B6");

  data.Initialize({});
  EXPECT_FALSE(data.NeedVisualWatermark());
  EXPECT_EQ(data.BuildVersion(), "CL5_B6");
}

TEST(VersionStampTest, TheSeventhCharacterRequestsAWatermark) {
  const std::pair<std::string, bool> table[] = {
      {"Tamsk_Str", false}, {"Tamsk_", false}, {"Tamsk_W", true}, {"", false}};
  for (const auto& [text, isWatermarked] : table) {
    Stamp stamp({{"WaterMarkText", text}});
    EXPECT_EQ(stamp.m_node.Find<VersionWatermarked>()->IsWatermarked(), isWatermarked) << text;
  }
}

}  // namespace
