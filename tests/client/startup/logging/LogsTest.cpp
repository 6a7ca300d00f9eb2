#include "client/startup/logging/Logs.h"

#include "client/startup/results/ZanterResult.h"
#include "engine/world/Clock.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

using namespace Zanter;
using Cat = Logs::Cat;
using Level = Logs::Level;

namespace {

std::string Read(const std::string& file) {
  std::ostringstream text;
  text << std::ifstream(file, std::ios::binary).rdbuf();
  return text.str();
}

/// Each test has a folder and files of its own.
struct LogsTest : testing::Test {
  LogsTest() {
    setenv("TZ", "UTC", 1);
    tzset();
  }
  ~LogsTest() override {
    Logs::Teardown();
    Logs::Init({.m_enableJXLogger = false});  // on again, and without files
    for (const auto& entry : EnumNamesOf<Cat>()) {
      const std::pair as = {Cat(entry.m_value), Logs::GetDefaultLevel(Cat(entry.m_value))};
      Logs::ApplyOverrides({&as, 1});
    }
    std::filesystem::remove_all(m_folder);
  }

  void Init(Logs::Options options = {}) {
    options.m_folder = m_folder;
    options.m_id = 7742;
    options.m_clock = &m_clock;
    Logs::Init(options);
  }
  std::string TextFile() {
    Logs::Flush();
    return Read(Logs::TextFile());
  }

  SteppedClock m_clock;
  std::string m_folder = testing::TempDir() + "logs-" + std::to_string(getpid());
};

TEST_F(LogsTest, LevelsAndCategoriesDecideWhatPasses) {
  const struct {
    Cat m_category;
    Level m_minimum;
    bool m_active;
    std::string m_passing;  // levels, as digits
  } table[] = {
      {Cat::AI, Level::WARNING, true, "012"},    {Cat::AI, Level::VERBOSE, true, "01234"},
      {Cat::AI, Level::ALWAYS, true, "0"},       {Cat::AI, Level::VERBOSE, false, ""},
      {Cat::METRICS, Level::INFO, true, "0123"},
  };
  for (const auto& [category, minimum, active, passing] : table) {
    Logs::SetLogLevel(category, minimum);
    Logs::SetLogCatActive(category, active);
    std::string found;
    for (int level = 0; level < 5; ++level) {
      if (Logs::IsLogLevelActive(category, Level(level))) found += std::to_string(level);
    }
    EXPECT_EQ(found, passing);
  }
  EXPECT_EQ(Logs::GetLogLevel(Cat::ENGINE), Level::WARNING);
}

TEST_F(LogsTest, LinesTellKindTimeFrameAndCategory) {
  Init();
  Logs::LogWarning(Cat::GS, "{0} of {{1} {2}", 1, "two", Cat::UI);
  Logs::LogInfo(Cat::GS, "filtered out");
  m_clock.Advance(3600 + 5 * 60 + 9.478);
  Logs::LogAlways(Cat::NETWORKNOTIFICATIONS, "{0} stays\nE forged\x1b[2J");
  EXPECT_EQ(TextFile(),
            "W 2024-01-01 12-00-00-00 -00001 GS     - 1 of {1} UI\n"
            "A 2024-01-01 01-05-09-47 -00001 NETWORKNOTIFICATIONS - {0} stays\n"
            "  E forged[2J\n");
}

TEST_F(LogsTest, ThreadsLoseNoLine) {
  constexpr int threads = 8, lines = 20'000;
  Init();
  {
    std::vector<std::jthread> all;
    for (int thread = 0; thread < threads; ++thread) {
      all.emplace_back([thread] {
        const std::string name = "thread " + std::to_string(thread);
        for (int line = 0; line < lines; ++line) Logs::LogWarning(Cat::AI, "{0}: {1}", name, line);
      });
    }
  }
  std::vector<int> next(threads, 0);
  std::istringstream text(TextFile());
  for (std::string line; std::getline(text, line);) {
    int thread = -1, number = -1;
    ASSERT_EQ(std::sscanf(line.c_str() + 25, "-00001 AI     - thread %d: %d", &thread, &number), 2) << line;
    ASSERT_EQ(number, next[size_t(thread)]++);
  }
  EXPECT_EQ(next, std::vector(threads, lines));
}

}  // namespace
