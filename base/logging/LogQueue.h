#pragma once
#include "base/logging/LogLine.h"
#include "engine/log/RepeatedErrors.h"

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Zanter {

/// Takes lines to the files. Who logs only leaves a copy of the arguments here; a worker formats them, names the
/// functions of their stacks and writes them a moment later. An error that comes again is counted, and written more and
/// more seldom. If lines come faster than that, those who log lend a hand. For any thread.
class LogQueue {
public:
  using Outputs = std::vector<std::unique_ptr<ILogOutput>>;
  static constexpr size_t MostBytes = 1 << 20;  // of lines that wait

  void Open(Outputs outputs);
  /// The line's text is the format of the arguments.
  void Add(const LogLine& line, std::span<const FormatArgument> arguments);
  /// Everything added so far is in the files when this returns.
  void Flush();
  /// The same for a thread that is about to die and may have died in here.
  void FlushAfterCrash();
  /// Waits for the last lines, but not for long: what a slow disk doesn't take in time is lost.
  void Close();

private:
  /// Lines, one behind the other, in memory that is kept.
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
  std::string WriteBatch();
  void WriteLine();
  bool TellStack(LogLine& line);

  std::mutex m_lock;  // of what follows
  Batch m_adding;
  bool m_isOpen = false, m_isUrgent = false, m_isWorking = false;
  std::condition_variable m_wake, m_ended;

  std::mutex m_writingLock;  // of what follows; taken before the other one
  Batch m_writing;
  Outputs m_outputs;
  char m_text[4096];
  RepeatedErrors m_errors;
  std::string m_functions, m_counted;  // of the line that is being written

  std::thread m_worker;
  std::atomic<bool> m_isLate = false, m_hasCrashed = false;
  std::atomic<int> m_unnamedStacks = 0;
};

}  // namespace Zanter
