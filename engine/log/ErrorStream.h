#pragma once
#include "engine/log/LogListener.h"
#include "engine/log/RepeatedErrors.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>

namespace Engine {

/// Writes log entries to the error stream, in their order. Naming the functions of a stack takes long the first time,
/// so an entry with a stack is left to a worker, with all that follow until it is written. For any thread.
class ErrorStream {
public:
  /// Never destroyed, as others may log while the process ends.
  static ErrorStream& Get();

  void Write(const LogEntry& entry);
  /// Writes what waits, unless another thread is busy with that for longer.
  void Flush(std::chrono::seconds longest = std::chrono::seconds(10));

private:
  ErrorStream();
  void StartWorker();
  void Work();
  void Print(const LogEntry& entry);

  std::mutex m_lock;  // of what follows
  std::condition_variable m_wake;
  std::deque<LogEntry> m_waiting;  // the first one may be being written
  bool m_isWriting = false;        // one thread at a time writes them
  std::condition_variable m_written;
  std::atomic<bool> m_hasWorker = false;

  RepeatedErrors m_errors;  // only for the thread that writes
};

}  // namespace Engine
