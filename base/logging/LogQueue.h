#pragma once
#include "base/logging/LogLine.h"
#include "engine/log/RepeatedErrors.h"

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Zanter {

/// Passes log lines to the files. The thread that logs only stores a copy of the arguments here. Shortly afterwards a
/// worker thread formats and writes the line, and then looks up the names of the functions in its stack. An error that
/// repeats quickly is counted, and written less and less often. If lines arrive faster than the worker can write them,
/// the threads that log help it. Thread-safe.
class LogQueue {
public:
  using Outputs = std::vector<std::unique_ptr<ILogOutput>>;
  static constexpr size_t MaxBytes = 1 << 20;  // limit for the lines that wait

  void Open(Outputs outputs);
  /// Adds a line. `line.m_text` is the format string for the arguments.
  void Add(const LogLine& line, std::span<const FormatArgument> arguments);
  /// Writes all lines that have been added so far to the files before it returns.
  void Flush();
  /// Like Flush, but for a thread that is crashing, possibly while it runs code of this class.
  void FlushAfterCrash();
  /// Waits until the last lines and their stacks are written. Lines that a slow disk doesn't accept in time are lost.
  void Close();

private:
  /// A sequence of lines in one block of memory, which is reused.
  class Batch {
  public:
    char* Add(size_t size);
    char* Next() { return m_memory.get() + m_taken; }
    void Take(size_t size) { m_taken += Aligned(size); }
    bool IsEmpty() const { return m_taken == m_size; }
    size_t Size() const { return m_size; }
    void Clear() { m_taken = m_size = 0; }

  private:
    static constexpr size_t Aligned(size_t size) { return (size + 15) & ~size_t(15); }

    std::unique_ptr<char[]> m_memory;
    size_t m_capacity = 0, m_size = 0, m_taken = 0;
  };
  struct Entry;

  void Work();
  void WriteBatch();
  void WriteLine();
  void WriteError(LogLine& line);
  void WriteFiles();
  void WaitForStacks(int milliseconds) const;

  std::mutex m_lock;  // protects the following members
  Batch m_adding;
  bool m_isOpen = false, m_isUrgent = false, m_isWorking = false;
  std::condition_variable m_wake, m_ended;

  std::mutex m_writingLock;  // protects the following members; locked before m_lock
  Batch m_writing;
  Outputs m_outputs;
  char m_text[4096];
  RepeatedErrors m_errors;
  std::string m_functions, m_counted;  // buffers for the line that is being written
  std::string m_failures;              // messages of the files, which can't be logged before the lock is released

  std::thread m_worker;
  std::atomic<bool> m_isLate = false, m_hasCrashed = false;
  std::atomic<int> m_unwrittenStacks = 0;
};

}  // namespace Zanter
