#include "base/logging/ClientLogLevels.h"

#include "tests/common/LogCapture.h"

#include <gtest/gtest.h>

using namespace Zanter;
using Cat = Logs::Cat;
using Level = Logs::Level;

namespace {

struct LevelSettings {
  bool m_active;
  int m_level;
  bool operator==(const LevelSettings&) const = default;
};

TEST(ClientLogLevelsTest, AppliesValidEntriesAndLogsThemOnce) {
  const struct {
    Cat m_category;
    LevelSettings m_before;
    std::string m_key;
    Quillon::JsonValue m_value;
    LevelSettings m_after;
  } table[] = {
      {Cat::AI, {false, 2}, "AI", "verbose", {true, 4}},
      {Cat::AI, {true, 2}, "AI", "3", {true, 3}},
      {Cat::AI, {true, 2}, "AI", "-1", {true, -1}},
      {Cat::AI, {true, 3}, "AI", "OFF", {false, 3}},
      {Cat::METRICS, {false, 0}, "METRICS", "Default", {true, 3}},
      {Cat::AI, {false, 3}, "AI", "default", {true, 2}},
      {Cat::GS, {true, 2}, "GS", "verbose", {true, 1}},  // launch options override the other settings
      // These change nothing.
      {Cat::AI, {false, 3}, "AI", "off", {false, 3}},
      {Cat::AI, {true, 2}, "AI", "default", {true, 2}},
      {Cat::AI, {true, 2}, "ai", "verbose", {true, 2}},
      {Cat::AI, {true, 2}, "AI", 3, {true, 2}},
      {Cat::AI, {true, 2}, "AI", "loud", {true, 2}},
  };
  const std::pair<Cat, Level> launch[] = {{Cat::GS, Level::ERROR}};
  for (const auto& [category, before, key, value, after] : table) {
    Logs::SetLogCatActive(category, before.m_active);
    Logs::SetLogLevel(category, Level(before.m_level));
    Quillon::JsonValue group;
    group[key] = value;
    const LogCapture log;
    ClientLogLevels::Apply(group, launch);
    const LevelSettings now = {Logs::IsLogCatActive(category), int(Logs::GetLogLevel(category))};
    EXPECT_EQ(now, after) << key;
    EXPECT_EQ(log.Lines().empty(), now == before) << key;
    Logs::ApplyOverrides(std::array{std::pair(category, Logs::GetDefaultLevel(category))});
  }
}

}  // namespace
