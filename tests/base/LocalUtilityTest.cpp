#include "base/utils/LocalUtility.h"

#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

using namespace Zanter;
using testing::HasSubstr;

namespace LocalUtilityTests {

struct Profile {
  std::string PlayerName = "Ann";
  int Cash = 5;
  static void Describe(Schema<Profile>& s) { s.Fields<&Profile::PlayerName, &Profile::Cash>(); }
};

TEST(LocalUtilityTest, ReadsAndWritesFiles) {
  const std::string folder = std::filesystem::temp_directory_path() / ("local-" + std::to_string(getpid()));
  const Files files(folder);
  {
    const LogCapture log;
    EXPECT_EQ(LocalUtility::ReadFileData(files, "local/profile.json"), std::nullopt);
    EXPECT_EQ(log.Lines(), "");
    EXPECT_EQ(LocalUtility::ReadFileData(files, "local/profile.json", "{}"), "{}");
    EXPECT_THAT(log.Lines(), HasSubstr("Local file '" + folder +
                                       "/local/profile.json' is not found or unreadable. Using "
                                       "the default value: '{}'"));
  }
  EXPECT_TRUE(LocalUtility::WriteFileData(files, "local/profile.json", Profile()));
  EXPECT_EQ(LocalUtility::ReadFileData(files, "local/profile.json"), R"({"PlayerName":"Ann","Cash":5})");

  const LogCapture log;
  EXPECT_FALSE(LocalUtility::WriteFileData(files, "local/profile.json/x", Profile()));
  EXPECT_THAT(log.Lines(), HasSubstr("Failed to write file " + folder + "/local/profile.json/x - "));
  std::filesystem::remove_all(folder);
}

}  // namespace LocalUtilityTests
