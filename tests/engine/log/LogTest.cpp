#include "engine/log/LogListener.h"
#include "engine/world/Inbox.h"
#include "tests/common/ErrorStreamCapture.h"

#include <gmock/gmock.h>

#include <atomic>
#include <exception>
#include <thread>
#include <vector>

using namespace Engine;

namespace {

[[gnu::noinline]] int ReachBeyond(const std::vector<int>& numbers) { return numbers.at(numbers.size()) + 1; }
[[gnu::noinline]] void LogAnError() { Log(LogKind::Error, "expected by this test"); }

/// Collects the log entries instead of printing them.
struct LogTest : testing::Test {
  LogTest() { AddLogListener(m_listener); }
  ~LogTest() override { RemoveLogListener(m_listener); }

  std::vector<LogEntry> m_entries;
  LogListener m_listener = Bind(this, [this](const LogEntry& entry) { m_entries.push_back(entry); });
  ErrorStreamCapture m_errorStream;
};

TEST_F(LogTest, ExceptionsContainTheStackOfTheThrow) {
  std::exception_ptr error;
  std::thread([&] {
    try {
      ReachBeyond({1, 2});
    } catch (...) { error = std::current_exception(); }
  }).join();
  try {
    throw std::runtime_error("another one in between");
  } catch (...) {}
  try {
    std::rethrow_exception(error);
  } catch (...) { LogCurrentException(); }

  ASSERT_EQ(m_entries.size(), 1u);
  EXPECT_EQ(m_entries[0].m_kind, LogKind::Exception);
  EXPECT_THAT(m_entries[0].m_text, testing::HasSubstr("vector::_M_range_check"));
  EXPECT_THAT(m_entries[0].m_stack.ToString(), testing::ContainsRegex("ReachBeyond\\(.*\\(at .*LogTest.cpp:[0-9]+\\)"));
}

TEST_F(LogTest, ErrorStacksBeginWithTheCaller) {
  const Object context;
  LogAnError();
  Log(LogKind::Warning, "careful", &context);
  ASSERT_EQ(m_entries.size(), 2u);
  EXPECT_THAT(m_entries[0].m_stack.ToString(), testing::MatchesRegex("[^\n]*LogAnError\\(\\) \\(at [^\n]*\n(.|\n)*"));
  EXPECT_TRUE(m_entries[1].m_stack.IsEmpty());
  EXPECT_EQ(m_entries[1].m_context, &context);
}

TEST_F(LogTest, RepeatedErrorsAreCounted) {
  for (int i = 0; i < 110; ++i) LogAnError();
  std::string lines = m_errorStream.Take();
  const size_t stack = lines.find("\n  "), end = lines.find("\nError");
  EXPECT_THAT(lines.substr(stack, end - stack), testing::HasSubstr("LogAnError"));
  lines.erase(stack, end - stack);
  std::string expected = "Error: expected by this test\n";
  for (const int count : {10, 100}) expected += "Error: expected by this test (" + std::to_string(count) + " times)\n";
  EXPECT_EQ(lines, expected);
}

TEST_F(LogTest, LogsOfListenersGoOnlyToTheErrorStream) {
  Inbox inbox;
  int calls = 0;
  const auto clumsy = Bind(&calls, [&](const LogEntry&) {
    ++calls;
    Log(LogKind::Message, "from inside");
    throw std::runtime_error("thrown inside");
  });
  AddLogListener(clumsy);
  AddLogListener(clumsy, inbox);
  Log(LogKind::Message, "one\nforged: two\x1b[2J");
  EXPECT_EQ(calls, 1);
  inbox.Deliver();
  inbox.Deliver();
  EXPECT_EQ(calls, 2);
  Log(LogKind::Message, "last");
  RemoveLogListener(clumsy);
  inbox.Deliver();  // entries that weren't delivered yet are dropped
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(m_entries.size(), 2u);
  const std::string written = m_errorStream.Take();
  EXPECT_THAT(written,
              testing::HasSubstr("Message: one\n  forged: two[2J\nMessage: from inside\nException: thrown inside"));
}

TEST_F(LogTest, ThreadsLogWhileListenersChange) {
  constexpr int threads = 8, lines = 50;
  Inbox inbox;
  std::atomic<int> atOnce = 0;
  std::vector<int> inOrder(threads, 0);
  const auto count = Bind(&atOnce, [&](const LogEntry&) { ++atOnce; });
  const auto follow = Bind(&inOrder, [&](const LogEntry& entry) {
    int& next = inOrder[size_t(entry.m_text[0] - '0')];
    EXPECT_EQ(entry.m_text.substr(2), std::to_string(next++));
  });
  RemoveLogListener(m_listener);
  AddLogListener(count);
  AddLogListener(follow, inbox);
  {
    std::vector<std::jthread> all;
    for (int t = 0; t < threads; ++t) {
      all.emplace_back([t] {
        for (int i = 0; i < lines; ++i) {
          Log(i % 10 ? LogKind::Message : LogKind::Error, std::to_string(t) + " " + std::to_string(i));
        }
      });
    }
    for (int i = 0; i < 200; ++i) {
      auto shortLived = std::make_unique<std::atomic<int>>(0);
      const auto listener = Bind(shortLived.get(), [n = shortLived.get()](const LogEntry&) { *n = 1; });
      AddLogListener(listener);
      inbox.Deliver();
      RemoveLogListener(listener);
    }
  }
  inbox.Deliver();
  RemoveLogListener(count);
  RemoveLogListener(follow);
  EXPECT_EQ(atOnce, threads * lines);
  EXPECT_EQ(inOrder, std::vector(threads, lines));
}

}  // namespace
