#include "base/logging/Logs.h"

#include "base/logging/JXLogger.h"
#include "base/results/ZanterResult.h"
#include "engine/log/LogListener.h"
#include "engine/world/Clock.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <iostream>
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

/// Each test has its own folder and files.
struct LogsTest : testing::Test {
  LogsTest() {
    setenv("TZ", "UTC", 1);
    tzset();
  }
  ~LogsTest() override {
    Logs::Teardown();
    Logs::Init({.m_enableJXLogger = false});  // logs again, without files
    for (const auto& entry : EnumNamesOf<Cat>()) {
      Logs::SetLogCatActive(Cat(entry.m_value), true);
      Logs::SetLogLevel(Cat(entry.m_value), Logs::GetDefaultLevel(Cat(entry.m_value)));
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

TEST_F(LogsTest, FiltersByLevelAndCategory) {
  const struct {
    Cat m_category;
    Level m_minimum;
    bool m_active;
    std::string m_passing;  // numbers of the levels that are logged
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

TEST_F(LogsTest, LinesContainKindTimeFrameAndCategory) {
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

TEST_F(LogsTest, LongTextsAreNotTruncated) {
  Init();
  const std::string texts[] = {std::string(900, 'a'), std::string(5000, 'b'), std::string(3 << 20, 'c')};
  std::string expected;
  for (const std::string& text : texts) {
    Logs::LogWarning(Cat::UI, "{0}{0}", text);
    expected += "W 2024-01-01 12-00-00-00 -00001 UI     - " + text + text + "\n";
  }
  EXPECT_TRUE(TextFile() == expected);
}

TEST_F(LogsTest, JournalHasOneRecordPerLine) {
  Init({.m_enableJXLogger = false, .m_enableJournal = true});
  Logs::LogWarning(Cat::UI, "\"{0}\"\n", "é");
  Logs::LogAlways(Cat::UI, "{0}");
  Logs::LogWarning(Cat::DEBUGONLY, "not for files");
  Logs::Flush();
  EXPECT_EQ(Read(m_folder + "/TamskLogGame_renderedcompactjson_7742.txt"),
            R"({"@t":"2024-01-01T12:00:00.0000000Z","@m":"UI     - \"é\"\n","@i":"5c1e0f57","@l":"Warning",)"
            R"("Category":"UI    ","Message":"\"é\"\n"})"
            "\n"
            R"({"@t":"2024-01-01T12:00:00.0000000Z","@m":"UI     - {0}","@i":"5c1e0f57",)"
            R"("Category":"UI    ","Message":"{0}"})"
            "\n");
}

TEST_F(LogsTest, ForwardsTheEngineLog) {
  Init({.m_enableJXLogger = false});
  Logs::InitializeEngineLogExclusions("noise\r\nmore noise");
  const LogCapture log;
  Engine::Log(LogKind::Error, "{0}");
  Engine::Log(LogKind::Assert, "a < b");
  Engine::Log(LogKind::Warning, "careful");
  Engine::Log(LogKind::Warning, "some noise here");
  Engine::Log(LogKind::Message, "below the level");
  try {
    throw std::runtime_error("noise");
  } catch (...) { LogCurrentException(); }
  Logs::LogWarning(Cat::DEBUGONLY, "once, though it goes through the engine's log");
  EXPECT_EQ(log.Lines(),
            "ENGINE - {0}\nENGINE - Assert: a < b\nENGINE - careful\nENGINE - noise\n"
            "DEBUGONLY - once, though it goes through the engine's log\n");
}

[[gnu::noinline]] void FailSomewhere() { Logs::LogError(Cat::AI, "failed {0}", 1); }

TEST_F(LogsTest, ErrorsContainTheStack) {
  Init();
  FailSomewhere();
  ZanterResult(ZanterResult::Code::NetworkFlow_ConnectionTimeout, 7, "{0}").LogError(Cat::GS, "Leaving {0}", "match");
  ZanterResult(ZanterResult::Code(2)).LogError(Cat::GS, "{0}");
  const std::string text = TextFile();
  EXPECT_THAT(text, testing::HasSubstr("AI     - failed 1\nS (anonymous namespace).FailSomewhere ("));
  EXPECT_THAT(text, testing::HasSubstr("GS     - Leaving match - Code: 611007, NetworkFlow_ConnectionTimeout \"{0}\"\n"
                                       "S Zanter::ZanterResult.NetworkFlow_ConnectionTimeout ("));
  EXPECT_THAT(text, testing::HasSubstr("GS     - {0} - Code: 2000, 2\nS Zanter::ZanterResult.UnknownResultCode ("));
}

TEST_F(LogsTest, TextFileAcceptsDirectLines) {
  Init();
  JXLogger::LOGVerbose("{0} of {1}", 1, 2);
  JXLogger::LOGItemAdvanced(JXLogger::MSGTYPE::EXCEPTION, "inner\r\n\nouter", "{0}");
  JXLogger::LOGError("here");
  EXPECT_THAT(TextFile(), testing::ContainsRegex("^V [-0-9 ]+ 1 of 2\nX [-0-9 ]+ \\{0\\}\nS inner\nS outer\nE [-0-9 ]+ "
                                                 "here\nS [^\n]*TestBody \\([0-9]+,0\\) - "));
}

TEST_F(LogsTest, ThreadsLoseNoLines) {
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

int Overflow(int depth) {
  volatile char room[4096];
  room[0] = char(depth);
  return depth < 0 ? 0 : Overflow(depth + 1) + room[0];
}

TEST_F(LogsTest, FlushesWhenTheProcessCrashes) {
  const std::pair<std::string, void (*)()> deaths[] = {
      {"abort", [] { std::abort(); }},
      {"fault", [] { *reinterpret_cast<volatile int*>(8) = 1; }},
      {"overflow", [] { Overflow(1); }},
      {"exit", [] { std::exit(1); }},
  };
  for (const auto& [name, die] : deaths) {
    const auto work = [&, die = die] {
      Init();
      for (int i = 0; i < 500; ++i) Logs::LogWarning(Cat::AI, "line {0}", i);
      die();
    };
    EXPECT_DEATH(work(), "") << name;
    const std::string text = Read(m_folder + "/TamskLogGame_7742.txt");
    EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), 500) << name;
    EXPECT_THAT(text, testing::EndsWith("line 499\n")) << name;
    std::filesystem::remove_all(m_folder);
  }
}

/// Looking up the first stack takes a third of a second, or much longer on a busy machine.
TEST_F(LogsTest, WritesStacksAndLaterLinesBeforeTheProcessExits) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // a new process, in which no other test has looked up a stack
  const auto work = [this] {
    Init();
    FailSomewhere();
    Logs::LogWarning(Cat::AI, "and ended");
    Logs::Teardown();
    std::cerr << Read(Logs::TextFile());
    std::filesystem::remove_all(m_folder);
    std::exit(0);
  };
  EXPECT_EXIT(work(), testing::ExitedWithCode(0), "failed 1\nS [^\n]*FailSomewhere.*AI     - and ended\n$");
}

/// Limits the size of the files that this process can write, which has the same effect as a full disk.
class FullDisk {
public:
  explicit FullDisk(rlim_t bytes) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &m_before);
    const rlimit limit = {bytes, m_before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_before); }

private:
  rlimit m_before;
};

TEST_F(LogsTest, FullDiskLosesOnlyLines) {
  Init();
  Logs::SetLogCatActive(Cat::ENGINE, false);  // the logs report the full disk in this category
  {
    const FullDisk disk(100);
    for (int i = 0; i < 20'000; ++i) Logs::LogWarning(Cat::AI, "too much: {0}", i);
    Logs::Flush();
  }
  Logs::LogWarning(Cat::AI, "room again");
  EXPECT_THAT(TextFile(), testing::MatchesRegex("W[^\n]*AI     - too much: 0\nW[^\n]*\nW[^\n]*AI     - room again\n"));
}

}  // namespace
