#include "base/settings/ConfigFileHelper.h"
#include "base/utils/IntVector2.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <sstream>

using namespace Zanter;
using namespace Tessaryn::Utilities;

namespace ConfigFileTests {

struct WindowConfig : ConfigINI {
  enum class Mode { Window, Full };
  WindowConfig() { InitPropertyMapping(*this); }
  static void Describe(Engine::Schema<WindowConfig>& schema) {
    using T = WindowConfig;
    schema.Fields<&T::m_Size, &T::m_Mode, &T::m_Rate>();
    schema.Annotate<&T::m_Size>(ConfigAttribute{"size", "640x480", "Screen"});
    schema.Annotate<&T::m_Mode>(ConfigAttribute{"mode", "Full", "Screen"});
    schema.Annotate<&T::m_Rate>(ConfigAttribute{.m_key = "rate", .m_description = "Hz"});
  }
  IntVector2 m_Size;
  Mode m_Mode = {};
  int32_t m_Rate = 60;
};

TEST(ConfigFileTest, ReadsAndWritesLines) {
  const std::tuple<std::string, bool, std::string> table[] = {
      {"", true, "Rate = 60; Hz\n\n[Screen]\nSize = 640x480\nMode = Full\n"},
      {"[x]\nRATE=30\r\n size = 8x6 ; small\nmode=nonsense", true,
       "Rate = 30; Hz\n\n[Screen]\nSize = 8x6\nMode = Window\n"},
      {"rate=fast\nsize=1x1=2\nmode=\nother=1", true, "Rate = 60; Hz\n\n[Screen]\nSize = 640x480\nMode = Full\n"},
      {"rate=1\nRate=2\nsize=1x1", false, "Rate = 1; Hz\n\n[Screen]\nSize = 640x480\nMode = Full\n"},
  };
  for (const auto& [text, isRead, written] : table) {
    WindowConfig config;
    std::istringstream in(text);
    std::ostringstream out;
    EXPECT_EQ(config.LoadFromIni(in), isRead) << text;
    config.SaveToIni(out);
    EXPECT_EQ(out.str(), written);
  }
}

TEST(ConfigFileTest, SavedFileCanBeLoaded) {
  const std::string file = testing::TempDir() + "config-" + std::to_string(getpid()) + ".ini";
  EXPECT_FALSE(ConfigFileHelper::Save(file));
  ConfigFileHelper::SetBaseConfig(std::make_unique<BaseConfig>());
  ConfigFileHelper::LoadCommandLineArguments(
      std::vector<std::string>{"--vrEnabled", "No", "-logFolder", "a b", "-logConfig"});
  EXPECT_TRUE(ConfigFileHelper::Save(file));
  ConfigFileHelper::SetBaseConfig(std::make_unique<BaseConfig>());
  ConfigFileHelper::LoadConfigFile(file, true);
  const BaseConfig& config = *ConfigFileHelper::BaseConfig();
  EXPECT_TRUE(config.m_TunnelEffectEnabled && !config.m_VREnabled);
  EXPECT_EQ(config.m_LogFolder, "a b");
  ConfigFileHelper::SetBaseConfig(nullptr);
  std::filesystem::remove(file);
}

}  // namespace ConfigFileTests
