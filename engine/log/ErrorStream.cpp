#include "engine/log/ErrorStream.h"

#include "engine/text/Format.h"

#include <cstdio>
#include <cstdlib>
#include <thread>

namespace Engine {
namespace {

/// Appends a text with all lines after the first indented, and without control characters. So no text can be mistaken
/// for another log entry.
void AppendIndented(std::string& to, std::string_view text) {
  while (text.ends_with('\n')) text.remove_suffix(1);
  for (const char c : text) {
    if (c == '\n') {
      to += "\n  ";
    } else if (uint8_t(c) >= ' ' || c == '\t') {
      to += c;
    }
  }
}

void PrintLines(LogKind kind, std::string_view text, std::string_view stack) {
  static constexpr std::string_view names[] = {"Error", "Assert", "Warning", "Message", "Exception"};
  std::string lines(names[size_t(kind)]);
  lines += ": ";
  AppendIndented(lines, text);
  if (!stack.empty()) AppendIndented(lines += "\n  ", stack);
  lines += '\n';
  std::fwrite(lines.data(), 1, lines.size(), stderr);  // in one call, so that lines of different threads don't mix
}

}  // namespace

ErrorStream::ErrorStream() {
  std::atexit([] { Get().Flush(std::chrono::seconds(1)); });
}

ErrorStream& ErrorStream::Get() {
  static ErrorStream& stream = *new ErrorStream;
  return stream;
}

void ErrorStream::Write(const LogEntry& entry) {
  std::unique_lock lock(m_lock);
  if (entry.m_stack.IsEmpty() && m_waiting.empty()) return PrintLines(entry.m_kind, entry.m_text, "");
  m_waiting.push_back({{entry.m_kind, entry.m_text, entry.m_stack, nullptr}, std::chrono::system_clock::now()});
  if (!m_hasWorker) StartWorker();
  m_wake.notify_one();
  lock.unlock();
  if (!m_hasWorker) Flush();
}

void ErrorStream::StartWorker() {
  try {
    std::thread(&ErrorStream::Work, this).detach();
    m_hasWorker = true;
  } catch (const std::system_error&) {}  // the system allows no more threads
}

void ErrorStream::Work() {
  for (;;) {
    {
      std::unique_lock lock(m_lock);
      m_wake.wait(lock, [this] { return !m_waiting.empty(); });
    }
    Flush();
  }
}

void ErrorStream::Flush(std::chrono::seconds timeout) {
  std::unique_lock lock(m_lock);
  if (!m_written.wait_for(lock, timeout, [this] { return !m_isWriting; })) return;
  m_isWriting = true;
  while (!m_waiting.empty()) {
    const Waiting& first = m_waiting.front();  // the reference stays valid while entries are appended
    lock.unlock();
    try {
      Print(first);
    } catch (const std::bad_alloc&) {}  // without memory, this entry is missing
    lock.lock();
    m_waiting.pop_front();
  }
  m_isWriting = false;
  m_written.notify_one();
}

void ErrorStream::Print(const Waiting& waiting) {
  const LogEntry& entry = waiting.m_entry;
  if (entry.m_stack.IsEmpty()) return PrintLines(entry.m_kind, entry.m_text, "");
  const auto [count, isNew] = m_errors.Count(entry.m_text, entry.m_stack, waiting.m_date);
  if (count == 1) return PrintLines(entry.m_kind, entry.m_text, isNew ? entry.m_stack.ToString() : "");
  if (count > 1) PrintLines(entry.m_kind, Format("{0} ({1} times)", entry.m_text, count), "");
}

}  // namespace Engine
