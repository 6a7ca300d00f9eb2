#pragma once
#include "engine/log/LogListener.h"
#include "engine/log/RepeatedErrors.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>

namespace Engine {

/// Writes log entries to the standard error stream, in their order. Looking up the function names of a stack is slow
/// the first time. So a worker thread writes each entry with a stack, and the entries that are logged meanwhile.
/// Thread-safe.
class ErrorStream {
public:
  /// Returns the single instance. It is never destroyed, as other threads can log until the process ends.
  static ErrorStream& Get();

  void Write(const LogEntry& entry);
  /// Writes all waiting entries. Returns early if another thread is still writing them after this time.
  void Flush(std::chrono::seconds timeout = std::chrono::seconds(10));

private:
  ErrorStream();
  void StartWorker();
  void Work();
  struct Waiting {
    LogEntry m_entry;
    RepeatedErrors::Date m_date;
  };
  void Print(const Waiting& waiting);

  std::mutex m_lock;  // protects the following members
  std::condition_variable m_wake;
  std::deque<Waiting> m_waiting;  // the first one may be in the process of being written
  bool m_isWriting = false;       // only one thread at a time writes entries
  std::condition_variable m_written;
  std::atomic<bool> m_hasWorker = false;

  RepeatedErrors m_errors;  // used only by the thread that writes
};

}  // namespace Engine
