#pragma once
#include "base/logging/Logs.h"
#include "engine/log/Stack.h"

#include <chrono>

namespace Zanter {

/// A message that was let through, on its way to the files.
struct LogLine {
  std::chrono::system_clock::time_point m_date;
  int32_t m_frame = -1;  // -1 away from the main thread
  Logs::Cat m_category = Logs::Cat::SYSTEM;
  Logs::Level m_level = Logs::Level::INFO;
  bool m_isException = false;
  bool m_toJXLogger = true, m_toJournal = true;
  bool m_hasCategory = true;
  bool m_isStackTaken = false;  // where the line was logged, and not given with it
  std::string_view m_text;
  std::string_view m_stack;        // a line for each function
  const Stack* m_calls = nullptr;  // the same before the queue has named the functions; null for other lines
};

/// The category's name, padded to six characters.
std::string_view PrefixOf(Logs::Cat category);

/// One of the files. Only one thread at a time comes here.
class ILogOutput {
public:
  virtual ~ILogOutput() = default;
  virtual void Add(const LogLine& line) = 0;
  /// Writes what was added. Answers what went wrong, but only the first time.
  virtual std::string Write() = 0;
};

}  // namespace Zanter
