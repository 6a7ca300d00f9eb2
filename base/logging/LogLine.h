#pragma once
#include "base/logging/Logs.h"
#include "engine/log/StackTrace.h"

#include <chrono>

namespace Zanter {

/// A message that the log levels let through, on its way to the files.
struct LogLine {
  std::chrono::system_clock::time_point m_date;
  int32_t m_frame = -1;  // -1 for lines from other threads than the main thread
  Logs::Cat m_category = Logs::Cat::SYSTEM;
  Logs::Level m_level = Logs::Level::INFO;
  bool m_isException = false;
  bool m_toJXLogger = true, m_toJournal = true;
  bool m_hasCategory = true;
  bool m_isStackCaptured = false;  // the stack was captured when the line was logged, and not passed by the caller
  std::string_view m_text;
  std::string_view m_stack;  // one line for each function
  // The captured stack, whose names of functions are looked up later. Null for all other lines.
  const StackTrace* m_calls = nullptr;
};

/// The category's name, padded to six characters.
std::string_view PrefixOf(Logs::Cat category);

/// One of the log files. It is used by one thread at a time.
class ILogOutput {
public:
  virtual ~ILogOutput() = default;
  /// Adds a line. If it has `m_calls`, AddStack follows as soon as the names of the functions are known.
  virtual void Add(const LogLine& line) = 0;
  /// Adds the stack of the last line.
  virtual void AddStack(const LogLine& line) = 0;
  /// Writes the added lines. Returns an error message if that failed for the first time, and otherwise an empty string.
  virtual std::string Write() = 0;
};

}  // namespace Zanter
