#pragma once
#include "base/logging/LogFile.h"
#include "base/logging/LogLine.h"

namespace Zanter {

/// Writes the log as a journal for programs: one JSON object per line, with the keys that viewers of structured logs
/// expect. The file stops growing at 1 GiB.
class StructuredFileLogger : public ILogOutput {
public:
  StructuredFileLogger(const std::string& folder, int32_t id);

  /// A record contains the stack, so a line whose stack follows is added with it.
  void Add(const LogLine& line) override {
    if (!line.m_calls) AddRecord(line);
  }
  void AddStack(const LogLine& line) override { AddRecord(line); }
  std::string Write() override;

private:
  void AddRecord(const LogLine& line);

  LogFile m_file;
  std::string m_lines;
  std::string m_message;  // a member only so that its memory is reused
};

}  // namespace Zanter
