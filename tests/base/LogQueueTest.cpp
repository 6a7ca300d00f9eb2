#include "base/logging/LogQueue.h"

#include <gtest/gtest.h>

#include <latch>

using namespace Zanter;

namespace {

/// An output that blocks in the middle of a line, like a disk that doesn't respond.
struct StuckFile : ILogOutput {
  StuckFile(std::latch& reached, std::latch& resume) : m_reached(reached), m_resume(resume) {}
  void Add(const LogLine&) override {
    m_reached.count_down();
    m_resume.wait();
    ++s_lines;
  }
  void AddStack(const LogLine&) override {}
  std::string Write() override { return {}; }

  std::latch &m_reached, &m_resume;
  static inline std::atomic<int> s_lines = 0;
};

TEST(LogQueueTest, BlockedDiskDoesNotBlockClose) {
  static auto& queue = *new LogQueue;  // never destroyed, because its thread may run longer than this test
  static std::latch reached(1), resume(1);
  LogQueue::Outputs outputs;
  outputs.push_back(std::make_unique<StuckFile>(reached, resume));
  queue.Open(std::move(outputs));
  for (int i = 0; i < 3; ++i) queue.Add({.m_level = Logs::Level::ERROR, .m_text = "line"}, {});
  reached.wait();
  queue.Close();
  EXPECT_EQ(StuckFile::s_lines, 0);
  resume.count_down();
  queue.Flush();  // waits for the queue's thread
  EXPECT_EQ(StuckFile::s_lines, 1);
}

/// An output that has no memory for one of the lines.
struct NarrowFile : ILogOutput {
  explicit NarrowFile(std::string& lines) : m_lines(lines) {}
  void Add(const LogLine& line) override {
    if (line.m_text == "large ") throw std::bad_alloc();
    m_lines += line.m_text;
  }
  void AddStack(const LogLine&) override { m_lines += "stack "; }
  std::string Write() override { return {}; }

  std::string& m_lines;
};

TEST(LogQueueTest, AllocationFailureLosesOnlyOneLine) {
  std::string lines;
  LogQueue queue;
  LogQueue::Outputs outputs;
  outputs.push_back(std::make_unique<NarrowFile>(lines));
  queue.Open(std::move(outputs));
  for (const char* text : {"first ", "large ", "last"}) queue.Add({.m_text = text}, {});
  queue.Close();
  EXPECT_EQ(lines, "first last");
}

TEST(LogQueueTest, ErrorsThatRepeatSlowlyAreAllWritten) {
  std::string lines;
  LogQueue queue;
  LogQueue::Outputs outputs;
  outputs.push_back(std::make_unique<NarrowFile>(lines));
  queue.Open(std::move(outputs));
  const StackTrace stack;
  std::chrono::system_clock::time_point date;
  for (const int milliseconds : {0, 900, 1100}) {
    date += std::chrono::milliseconds(milliseconds);
    queue.Add({.m_date = date, .m_text = "error ", .m_calls = &stack}, {});
  }
  queue.Close();
  EXPECT_EQ(lines, "error stack error ");
}

}  // namespace
